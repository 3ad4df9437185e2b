using Game.Net;
using Platform;

namespace Game;

/// <summary>On a device's very first start, holds the first screen back until the sign-in has succeeded.</summary>
public sealed class FirstStartController : Controller
{
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly ServerAuthorizationController authorization = null!;
    [Inject] readonly ServicePopupController popups = null!;
    [Inject] readonly PersistenceController persistence = null!;
    [Inject] readonly AssetsBundleCachingController caching = null!;
    [Inject] readonly Game game = null!;

    ReadySignal ready = null!;
    Lifetime.Definition? firstAuthorization;

    /// <summary>Runs the action when the check is done; at once when it is done already.</summary>
    public void ExecuteOnReady(Lifetime lifetime, Action action) => ready.ExecuteOnReady(lifetime, action);

    protected override void OnPreinitialize() => ready = new(Lifetime);

    protected override void OnInitialize() => popups.CheckConnection(CheckFirstStart);

    static void Trace(string text) => Log.Write(LogType.Log, $"{nameof(FirstStartController)}: {text}");

    void CheckFirstStart()
    {
        if (!authorization.FirstAuthorization)
        {
            ready.SetReady();
            return;
        }

        firstAuthorization = Lifetime.DefineNested("first sign-in");
        game.CaptureReady(firstAuthorization.Lifetime);
        caching.ExecuteOnReady(firstAuthorization.Lifetime, () => WaitForSignIn(firstAuthorization.Lifetime));
    }

    void WaitForSignIn(Lifetime waiting)
    {
        Trace("Caching is ready, check auth");
        WatchNetwork(waiting);
        if (authorization.Authorized)
        {
            Complete("was authorized, complete");
            return;
        }

        Trace("not authorized, listen authorization");
        authorization.OnAuthorized.Subscribe(waiting, isAuthorized =>
        {
            if (isAuthorized)
                Complete("callback => authorized");
            else
                RestartOnce();
        });
    }

    void WatchNetwork(Lifetime waiting)
    {
        if (!rpc.Connected)
        {
            Trace(" network is not connected, show popup and restart game");
            popups.ShowNoInternetPopup();
            return;
        }

        Trace(" network is connected, listen network state change");
        rpc.OnNetworkStateChanged.Subscribe(waiting, state =>
        {
            Trace($" network state changed to state:{state}");
            if (state == NetworkState.Ok)
                return;

            Trace($" network state changed to state:{state}, show popup and restart game");
            popups.ShowNoInternetPopup();
        });
    }

    /// <summary>A server that fails in the same way each time would make the game restart for ever; the next time the popup asks first.</summary>
    void RestartOnce()
    {
        var hasRestarted = persistence[nameof(FirstStartController)]["restarted"];
        if (hasRestarted.BoolValue)
            return;

        Trace("callback => not authorized, restart game");
        hasRestarted.BoolValue = true;
        game.Restart();
    }

    void Complete(string text)
    {
        Trace(text);
        ready.SetReady();
        firstAuthorization!.Terminate();
    }
}
