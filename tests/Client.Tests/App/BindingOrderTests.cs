/*
 * Checks the start order of services against rules, each naming a service, one that must start
 * later, and the reason. There is a list of rules for each of three scopes: the application, the
 * player and the user interface. The test starts the client, collects the bindings of each scope
 * in their order and compares positions. A broken rule fails with its reason in the message.
 */
using Game;
using Game.Analytics;
using Game.Core;
using Game.Net;
using Game.Shop;
using Game.Social;
using Game.UI;
using Game.UI.Views;

namespace Client.Tests.App;

/// <summary>Services start in the order of their lists. Most don't care; here stand those that need another one before them, and why.</summary>
public class BindingOrderTests : ClientTest
{
    /// <summary>
    /// Only pairs that matter are listed; services without a rule may be moved freely. When one
    /// service comes to need another during its start, add a pair here, with a reason that reads
    /// well after a colon.
    /// </summary>
    static readonly (Type First, Type Then, string Because)[] application =
    [
        (typeof(RpcController), typeof(TimerController), "the signals of the connection are made when the network starts"),
        (typeof(RpcController), typeof(MarketingAnalyticsController), "it listens to answers, which the started network gives out"),
        (typeof(RpcController), typeof(ABConfigurationController), "it listens to answers"),
        (typeof(RpcController), typeof(ServerAuthorizationController), "its start sends the first request"),
        (typeof(RpcController), typeof(FirstStartController), "its start asks whether there is a connection"),
        (typeof(RpcController), typeof(AssetsBundleCachingController), "its start asks whether there is a connection"),
        (typeof(PreloaderController), typeof(KalvoDescriptionsLoaderController), "its start opens the loading screen, which must be there"),
        (typeof(PreloaderController), typeof(GameSettingsLoader), "its start opens the loading screen"),
        (typeof(PreloaderController), typeof(AssetsBundleCachingController), "its start opens the loading screen"),
    ];

    /// <summary>
    /// These are checked within the player's scope, so both services of a pair must be bound there;
    /// a pair across two scopes would fail as missing.
    /// </summary>
    static readonly (Type First, Type Then, string Because)[] player =
    [
        (typeof(UserModel), typeof(UserEquipmentController), "it watches the gold, which is read from the device when the model is prepared"),
        (typeof(UserClanController), typeof(ClanBuddyController), "it follows the clan's signals while it is prepared itself"),
        (typeof(UserProfileController), typeof(BankOffersController),
            "this start must be counted before the bank asks whether there were enough for a special offer"),
    ];

    static readonly (Type First, Type Then, string Because)[] ui =
    [
        (typeof(LateGoodsAnnouncer), typeof(UIViewQueueController), "what was paid for shows before all other popups"),
    ];

    [Fact]
    public void Services_start_after_those_that_they_need()
    {
        // The player's and the interface's scopes are asked for only after the start, since the
        // checks below rely on both being there.
        Start();
        Check(Program, application);
        Check(Program.UserContext!, player);
        Check(Ui.Resolve<UIContext.Internal.Bindings>()!, ui);
    }

    static void Check(IControllersCollection scope, (Type First, Type Then, string Because)[] rules)
    {
        // Compares the types of the implementations, so the rules name concrete classes even where
        // a service is bound by an interface.
        var order = ControllersInitializer.CollectBindings(scope).ConvertAll(binding => binding.Implementation.GetType());
        // IndexOf gives -1 for a type that isn't bound. A missing first service would therefore
        // seem to come before all others, hence the separate test for it; a missing second one
        // fails the comparison by itself.
        foreach (var (first, then, because) in rules)
            Assert.True(order.IndexOf(first) >= 0 && order.IndexOf(first) < order.IndexOf(then), $"{first.Name} must start before {then.Name}: {because}.");
    }
}
