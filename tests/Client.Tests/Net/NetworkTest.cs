using Game;
using Game.Controllers.States;
using Game.Core;
using Game.Net;
using Journeys;
using Newtonsoft.Json.Linq;
using Platform;
using Settings.Game.Entity;
using Shared.Protocol;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;
using Shared.Protocol.Lobby.Base;

namespace Client.Tests.Net;

/// <summary>A client in which only the test makes calls, with a purchase that can be repeated and counted.</summary>
public abstract class NetworkTest : ClientTest
{
    readonly Inventory updates = new();

    protected NetworkTest(string afterHost = "") : base(player =>
    {
        GoldPack(player.Server).Cost = 1;

        // Their countdowns in the lobby would ask the server when a test moves the clock on.
        player.Server.Settings.PvpDescriptors.Clear();
        player.Server.Settings.LadderDescriptors.Clear();
        player.CallsTimeOut = true;
        player.ClientSettings["Host"] = player.Server.Address + afterHost;
    })
    {
        Scene.Load("Game");
        Player.WaitUntilLoaded();

        // The player's scope ends with its timers, and outside the menu the server is not polled.
        Program.UserContext!.Lifetime.Terminate();
        Service<IStateManager>().SetState(GameState.Comics);
        Frames(60);
        foreach (var kind in Enum.GetValues<TimerKind>())
            Service<TimerController>().ClearAllTimers(kind);
        Ask(new PingRequest());

        // A test that moves the clock on must not wake the features.
        foreach (var kind in Enum.GetValues<TimerKind>())
            Service<TimerController>().ClearAllTimers(kind);

        Purchase = new() { OfferDescriptorId = GoldPack(Server).Id };
        Program.Injector.ToValue<IInventoryUpdates>(updates);
        Program.Injector.Inject(Service<InventoryUpdateHandler>());
    }

    /// <summary>The popup that tells of a lost connection; null when there is none.</summary>
    protected static ServicePopupComponent? Popup => All<ServicePopupComponent>().FirstOrDefault();

    protected static RpcController Rpc => Service<RpcController>();
    protected static ServerAuthorizationController Authorization => Service<ServerAuthorizationController>();
    protected static ServerAuthorizationModel Model => Service<ServerAuthorizationModel>();

    /// <summary>The paths of all calls since the sign-in, in the order in which they went out.</summary>
    protected static IEnumerable<string> Sent => Rpc.Logs.Collection.Where(log => log.Io == PacketLogIO.Call).Select(log => log.Key.Split("/v1")[1]);

    /// <summary>Costs one crystal.</summary>
    protected MarketOfferPurchaseRequest Purchase { get; }

    protected static IAsyncResponse<T> Send<T>(IRequest<T> request) => Rpc.Rpc.Request(request);

    protected RequestResult<T> Wait<T>(IAsyncResponse<T> answer)
    {
        Player.Until(() => answer.Resolved);
        return answer.Result!;
    }

    protected RequestResult<T> Ask<T>(IRequest<T> request) => Wait(Send(request));

    protected void SignIn(bool keepLog = false)
    {
        var account = Ask(new RegistrationRequest { DeviceId = "a device" }).Result!;
        Model.AccountId.Current = account.AccountId;
        Model.Secret.Current = account.Secret;
        Assert.True(Wait(Authorization.GuestAuthorization()).IsSuccess);
        if (!keepLog)
            Rpc.Logs.Clear();
    }

    /// <summary>Makes the next purchase go wrong, as the keys of the fault say.</summary>
    protected void Disturb(string fault) => Server.SetFaults(JObject.Parse($$"""{"Path":"*/offer/purchase",{{fault}}}"""));

    /// <summary>Checks how often the server has taken the price, and that the player's inventory was told as often.</summary>
    protected void AssertPurchases(int count)
    {
        var paid = Server.Settings.Constants.InitialCrystal - Ask(new ProfileRequest()).Result!.Character.Inventory.Crystal;
        Assert.Equal((count, count), (paid, -updates.Crystals));
    }

    static MarketOfferDescriptor GoldPack(TestServer server) =>
        server.Settings.Offers.OfType<MarketOfferDescriptor>().Where(row => row.PaymentType == PaymentType.Crystals).MinBy(row => row.Cost)!;

    sealed class Inventory : IInventoryUpdates
    {
        public int Crystals { get; private set; }

        public void RegistrateInventoryUpdate(InventoryUpdatedResponse response) => Crystals += response.InventoryDelta!.Crystal;
    }
}
