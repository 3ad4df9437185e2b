using System.Diagnostics;
using Game;
using Game.Controllers.States;
using Game.Core;
using Game.Net;
using Platform;
using Server;
using Server.Tests;
using Shared.Protocol;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;
using Shared.Protocol.Lobby.Base;

namespace Client.Tests.Net;

/// <summary>The client's whole network against the real server, without any window.</summary>
public abstract class NetworkTrial : Trial
{
    readonly ServerFolder folder = new();
    GameServer server;

    protected NetworkTrial(string afterHost = "")
    {
        var pack = folder.GoldPack;
        (pack.Cost, Purchase) = (1, new() { OfferDescriptorId = pack.Id });
        server = Task.Run(() => folder.Start(ServerFolder.SparePort())).Result;

        Preferences.Plain.Set("DEBUG_FILTER_IS_OFF", 1);
        File.WriteAllText(Path.Combine(Folders.Persistent, "settings.json"), $$"""{"Host":"{{server.Address}}{{afterHost}}"}""");
        Preferences.Plain.Set(PrivacyPolicyController.AgreedKey, 1);
        GameClient.Register();
        Scene.Load("Game");
        Frames(2);
        Until(() => Run.IsReady);

        // Only the test shall call: the player's scope ends, and outside the menu the server is not polled.
        Run.UserContext!.Lifetime.Terminate();
        Resolve<IStateManager>().SetState(GameState.Comics);
        Wait(Resolve<RpcController>().Rpc.Request(new PingRequest()));

        (Rpc, Authorization, Model) = (Resolve<RpcController>(), Resolve<ServerAuthorizationController>(), Resolve<ServerAuthorizationModel>());
        Run.Injector.ToValue<IInventoryUpdates>(Updates);
        Run.Injector.Inject(Resolve<InventoryUpdateHandler>());
    }

    protected static global::Game.Game Run => global::Game.Game.Context;

    /// <summary>The popup that tells of a lost connection; null when there is none.</summary>
    protected static ServicePopupComponent? Popup =>
        Scene.Roots.Select(root => root.Get<ServicePopupComponent>(Find.Children)).FirstOrDefault(popup => popup != null);

    protected RpcController Rpc { get; }
    protected ServerAuthorizationController Authorization { get; }
    protected ServerAuthorizationModel Model { get; }

    /// <summary>Costs one crystal.</summary>
    protected MarketOfferPurchaseRequest Purchase { get; }

    /// <summary>The paths of all calls since the sign-in, in the order in which they went out.</summary>
    protected IEnumerable<string> Sent => Rpc.Logs.Collection.Where(log => log.Io == PacketLogIO.Call).Select(log => log.Key.Split("/v1")[1]);

    Inventory Updates { get; } = new();

    public override void Dispose()
    {
        Run.Unload();
        StopServer();
        folder.Dispose();
        base.Dispose();
    }

    protected static T Resolve<T>() => Run.Resolve<T>()!;

    /// <summary>Runs frames until it is so.</summary>
    protected static void Until(Func<bool> condition)
    {
        var watch = Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(watch.Elapsed.TotalMinutes < 1, "It took too long.");
            Thread.Sleep(1);
            FrameLoop.Step(1 / 60.0);
        }
    }

    protected static RequestResult<T> Wait<T>(IAsyncResponse<T> answer)
    {
        Until(() => answer.Resolved);
        return answer.Result!;
    }

    protected IAsyncResponse<T> Send<T>(IRequest<T> request) => Rpc.Rpc.Request(request);

    protected RequestResult<T> Ask<T>(IRequest<T> request) => Wait(Send(request));

    protected void SignIn(bool keepLog = false)
    {
        var account = Ask(new RegistrationRequest { DeviceId = "a device" }).Result!;
        (Model.AccountId.Current, Model.Secret.Current) = (account.AccountId, account.Secret);
        Assert.True(Wait(Authorization.GuestAuthorization()).IsSuccess);
        if (!keepLog) Rpc.Logs.Clear();
    }

    protected void Switch(string json) => folder.Switch(json);

    /// <summary>Something goes wrong with the next purchase, as the keys of a fault say.</summary>
    protected void Disturb(string fault) => Switch($$"""{"Faults":[{"Path":"*/offer/purchase",{{fault}}}]}""");

    /// <summary>The server has taken the price so often, and the player's inventory has heard of it as often.</summary>
    protected void AssertPurchases(int count)
    {
        var paid = folder.Settings.Constants.InitialCrystal - Ask(new ProfileRequest()).Result!.Character.Inventory.Crystal;
        Assert.Equal((count, count), (paid, -Updates.Crystals));
    }

    protected void StopServer() => Task.Run(() => server.DisposeAsync().AsTask()).Wait();

    protected void StartServerAgain() => server = Task.Run(() => folder.Start(new Uri(server.Address).Port)).Result;

    sealed class Inventory : IInventoryUpdates
    {
        public int Crystals { get; private set; }

        public void RegistrateInventoryUpdate(InventoryUpdatedResponse response) => Crystals += response.InventoryDelta!.Crystal;
    }
}
