using Game.Net;
using Platform;

namespace Game;

/// <summary>
/// Shows one popup above everything when the services can't be reached; most offer only to start anew. Of the three that tell of
/// a lost connection each run shows at most one.
/// </summary>
public sealed class ServicePopupController : Controller
{
    const float NoConnectionDelay = 2;

    [Inject] readonly NativePopupsController nativePopups = null!;
    [Inject] readonly TimerController timerController = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly Game game = null!;

    ServicePopupComponent? instance;
    Signal onVisibilityChanged = null!;
    bool haveNoInternetPopup;

    public bool IsVisible => instance.Live() != null;

    /// <summary>Fires when a popup is shown or removed from here; not when the player closes it.</summary>
    public ISignalSubsribe OnVisibilityChanged => onVisibilityChanged;

    /// <summary>False, and nothing shown, while there is a popup or once the run has ended.</summary>
    public bool Show(ServicePopupComponent.Data data)
    {
        if (IsVisible || Lifetime.IsTerminated)
            return false;

        instance = ServicePopupComponent.Open(data);
        onVisibilityChanged.Fire();
        return true;
    }

    public void CloseCurrentPopup()
    {
        if (!IsVisible)
            return;

        Scene.Destroy(instance!.Object);
        instance = null;
        onVisibilityChanged.Fire();
    }

    public void ShowNoInternetPopup() => ShowNoConnection(ScriptLocalization.offline_text, ScriptLocalization.offline_re);
    public void ShowNetworkNotReachablePopup() => ShowNoInternetPopup();
    public void ShowServerNotReachablePopup() => ShowNoConnection(ScriptLocalization.connection_error_hint_1, ScriptLocalization.reconnect);

    /// <summary>Runs the action when the server answers. If it doesn't, a popup says so, but not when only the first attempt was lost.</summary>
    public void CheckConnection(Action onSuccess)
    {
        var isAnswered = false;
        rpc.CheckConnection(
            () =>
            {
                isAnswered = true;
                onSuccess();
            },
            () => ShowNoConnection(ScriptLocalization.offline_text, ScriptLocalization.offline_re, isOver: () => isAnswered));
    }

    public void ShowNetworkErrorPopup(NetworkState state)
    {
        if (state == NetworkState.ServerNotReachable)
            ShowServerNotReachablePopup();
        else if (state == NetworkState.NetworkNotReachable)
            ShowNetworkNotReachablePopup();
    }

    public void ShowMaintenancePopup() =>
        Show(new(ScriptLocalization.server_maintenance, ScriptLocalization.maintenance_warning_1, ScriptLocalization.reconnect, game.Restart));

    /// <summary>The game can't write into its data folder.</summary>
    public void ShowCannotWritePopup() => Show(new(ScriptLocalization.warning, ScriptLocalization.CannotWrite_Text, ScriptLocalization.retry, game.Restart));

    public void ShowPacketLostPopup(Action retry, Action cancel) => Show(new(
        ScriptLocalization.warning, OwnServer.Explain(ScriptLocalization.offline_text), ScriptLocalization.retry, retry, ScriptLocalization.reconnect, cancel,
        FadeBack: true));

    public void ShowBundlesDownLoadPopup(long megabytes, Action onComplete, Action onDismiss) => Show(new(
        ScriptLocalization.need_update, $"{ScriptLocalization.need_update_desc} {megabytes} {ScriptLocalization.mb}",
        ScriptLocalization.OK, onComplete, ScriptLocalization.exit, onDismiss, FadeBack: true));

    /// <summary>Another device plays with the same account. Completes when the player has chosen to start anew or to leave.</summary>
    public Task ShowConflictPopup()
    {
        var chosen = new TaskCompletionSource();
        Show(new(
            ScriptLocalization.warning, ScriptLocalization.two_accounts_text,
            ScriptLocalization.reconnect, () => Choose(game.Restart), ScriptLocalization.exit, () => Choose(FrameLoop.Quit)));
        return chosen.Task;

        void Choose(Action next)
        {
            chosen.SetResult();
            next();
        }
    }

    /// <summary>A dialog of the system instead of a popup of the game.</summary>
    public void ShowPacketLostPopup(Action action) => ShowNative(OwnServer.Explain(ScriptLocalization.offline_text), action);

    public void ShowNoAbConfigsPopup(Action action) => ShowNative("???no ab configs!", action);

    protected override void OnPreinitialize()
    {
        onVisibilityChanged = new(Lifetime);
        Lifetime.AddAction(CloseCurrentPopup);
    }

    /// <param name="isOver">Whether the connection is back by the time when the popup is due.</param>
    void ShowNoConnection(string text, string button, Func<bool>? isOver = null)
    {
        if (Lifetime.IsTerminated || haveNoInternetPopup)
            return;

        haveNoInternetPopup = isOver == null;

        // The connection may be there, and something else wrong: a damaged download, or a call that the server fails at.
        var isConnected = false;
        if (isOver == null)
            rpc.CheckConnection(() => isConnected = true);
        timerController.Delay(Lifetime, NoConnectionDelay, () =>
        {
            if (isOver?.Invoke() == true)
                return;

            haveNoInternetPopup = true;
            Show(new(ScriptLocalization.warning, isConnected ? ScriptLocalization.StartFailed_Text : OwnServer.Explain(text), button, game.Restart));
        });
    }

    void ShowNative(string text, Action action)
    {
        var popup = new NativePopupData(ScriptLocalization.warning, text, PopupKind.NoConnection) { OnDismissAction = action };
        popup.AddAction(ScriptLocalization.offline_re, action);
        nativePopups.ShowNativePopup(popup);
    }
}
