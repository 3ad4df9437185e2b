using System.Diagnostics;
using Game;
using Game.Core;
using Game.Net;
using Platform;
using Server.Tests;
using Shared.Protocol.Identity;

namespace Client.Tests.Net;

/// <summary>The client's whole network against the real server, without any window.</summary>
public abstract class NetworkTrial : Trial
{
    readonly ServerFolder folder = new();

    protected NetworkTrial()
    {
        Server = folder.Start().GetAwaiter().GetResult();
        Directory.CreateDirectory(Folders.Persistent);
        File.WriteAllText(Path.Combine(Folders.Persistent, "settings.json"), $$"""{"Host":"{{Server.Address}}"}""");
        GameClient.Register();
        Scene.Load("Game");
        Frames(2);
        Build(global::Game.Game.Context);
    }

    internal Server.GameServer Server { get; private set; }
    protected RpcController Rpc { get; private set; } = null!;
    protected ServerAuthorizationController Authorization { get; private set; } = null!;
    protected ServerAuthorizationModel Model { get; private set; } = null!;

    /// <summary>The popup that tells of a lost connection; null when there is none.</summary>
    protected static ServicePopupComponent? Popup => Scene.Roots.Select(root => root.Get<ServicePopupComponent>(Find.Children)).FirstOrDefault(popup => popup != null);
    private protected Inventory Updates { get; } = new();

    /// <summary>The paths of all calls that went out, in their order.</summary>
    protected IEnumerable<string> Sent => Rpc.Logs.Collection.Where(log => log.Io == PacketLogIO.Call).Select(log => log.Key.Split("/v1")[1]);

    /// <summary>Runs frames until it is so.</summary>
    protected static void Until(Func<bool> condition, double seconds = 10)
    {
        var watch = Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(watch.Elapsed.TotalSeconds < seconds, "It took too long.");
            Thread.Sleep(1);
            FrameLoop.Step(1 / 60.0);
        }
    }

    protected static RequestResult<T> Wait<T>(IAsyncResponse<T> answer, double seconds = 10)
    {
        Until(() => answer.Resolved, seconds);
        return answer.Result!;
    }

    protected void SignIn()
    {
        var account = Wait(Rpc.Rpc.Request(new RegistrationRequest { DeviceId = "a device" })).Result!;
        (Model.AccountId.Current, Model.Secret.Current) = (account.AccountId, account.Secret);
        Assert.True(Wait(Authorization.GuestAuthorization()).IsSuccess);
    }

    protected void Switch(string json)
    {
        folder.Switch(json);
        Thread.Sleep(60);
    }

    protected static void EndRun() => global::Game.Game.Context.Unload();

    public override void Dispose()
    {
        EndRun();
        Server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        folder.Dispose();
        base.Dispose();
    }

    void Build(global::Game.Game game)
    {
        (Rpc, Authorization, Model) = (game.Resolve<RpcController>()!, game.Resolve<ServerAuthorizationController>()!, game.Resolve<ServerAuthorizationModel>()!);
        game.Injector.ToValue<IInventoryUpdates>(Updates);
        game.Injector.Inject(game.Resolve<InventoryUpdateHandler>()!);
    }

    private protected sealed class Inventory : IInventoryUpdates
    {
        public int Gold { get; private set; }
        public int Calls { get; private set; }

        public void RegistrateInventoryUpdate(Shared.Protocol.Lobby.Base.InventoryUpdatedResponse response)
        {
            Gold += response.InventoryDelta!.Gold;
            Calls++;
        }
    }
}
