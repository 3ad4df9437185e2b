using Game.Net;

namespace Game;

/// <summary>On a device's very first start, holds the first screen back until the sign-in has succeeded.</summary>
public sealed class FirstStartController : Controller
{
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly ServerAuthorizationController authorization = null!;
    [Inject] readonly ServicePopupController popups = null!;
    [Inject] readonly Game game = null!;

    Signal onReady = null!;
    bool isReady;

    /// <summary>Runs the action when the check is done; at once when it is done already.</summary>
    public void ExecuteOnReady(Lifetime lifetime, Action action)
    {
        if (isReady) action();
        else onReady.Subscribe(lifetime, action);
    }

    protected override void OnPreinitialize() => onReady = new(Lifetime);

    protected override void OnInitialize() => rpc.CheckConnection(WaitForSignIn, popups.ShowNoInternetPopup);

    void WaitForSignIn()
    {
        if (isReady) return;
        if (!authorization.FirstAuthorization || authorization.Authorized)
        {
            SetReady();
            return;
        }

        var first = Lifetime.DefineNested("first sign-in");
        game.CaptureReady(first.Lifetime);
        authorization.OnAuthorized.Subscribe(first.Lifetime, isAuthorized =>
        {
            if (!isAuthorized)
            {
                game.Restart();
                return;
            }

            first.Terminate();
            SetReady();
        });
    }

    void SetReady()
    {
        isReady = true;
        onReady.Fire();
    }
}
