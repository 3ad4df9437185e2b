/*
 * Turns a notice window's clicks, or its disappearance, into one promise, and that promise into
 * the caller's callback. The extension methods load the window and give it to a new controller,
 * which opens it, listens, and cleans up when an answer comes. Windows are reused, so a controller
 * has to take its listeners off again, or it would also react to the next notice.
 */
namespace PellucorSDK;

public enum WindowCallbackType { Close = 0, Retry = 1 }

/// <summary>Shows an error until the player closes it.</summary>
public sealed class ErrorWindowController
{
    readonly Promise promise = new();

    public ErrorWindowController(IErrorWindow window, ErrorData error)
    {
        window.Open();
        window.UpdateText(error.code, error.msg);
        window.CloseButtonClickEvent.Add(OnClose);
        // Asked for only after Open, which makes a new promise; the one from an earlier showing is
        // already resolved and would close this notice at once.
        window.GetDisablePromise().Done(OnClose);

        void OnClose()
        {
            window.CloseButtonClickEvent.Remove(OnClose);
            window.Close();
            promise.Resolve();
        }
    }

    public IPromise Promise => promise;
}

/// <summary>Asks whether to try again.</summary>
public sealed class NoConnectionWindowController
{
    readonly Promise<WindowCallbackType> promise = new();
    readonly INoConnectionWindow window;

    public NoConnectionWindowController(INoConnectionWindow window, bool cancelable)
    {
        this.window = window;
        window.Open();
        // With false there is no close button, so only a retry or the loss of the window ends the
        // wait.
        window.SetCancelable(cancelable);
        window.RetryButtonClickEvent.Add(OnRetry);
        window.CloseButtonClickEvent.Add(OnClose);
        window.GetDisablePromise().Done(OnClose);
    }

    public IPromise<WindowCallbackType> Promise => promise;

    void OnRetry() => Answer(WindowCallbackType.Retry);
    void OnClose() => Answer(WindowCallbackType.Close);

    /// <summary>
    /// Closing the window later resolves its disable promise, which calls this again with Close. By
    /// then the listeners are off and Close has no effect. After a retry the close animation keeps
    /// that second call behind the first, so Retry reaches the promise before Close does.
    /// </summary>
    void Answer(WindowCallbackType answer)
    {
        window.RetryButtonClickEvent.Remove(OnRetry);
        window.CloseButtonClickEvent.Remove(OnClose);
        window.Close();
        promise.Resolve(answer);
    }
}

/// <summary>A notice that goes with the overlay, or comes after it has gone, counts as closed by the player.</summary>
static class Notices
{
    public static void OpenErrorWindow(this IWindowManager windows, ErrorData error, Action onClose) =>
        windows.LoadWindow<IErrorWindow>(ViewNames.ERROR_WINDOW).Done(window => new ErrorWindowController(window, error).Promise.Done(onClose));

    public static void OpenNoConnectionWindow(this IWindowManager windows, bool cancelable, Action onRetry, Action onClose) =>
        windows.LoadWindow<INoConnectionWindow>(ViewNames.NO_CONNECTION).Done(window =>
            new NoConnectionWindowController(window, cancelable).Promise.Done(answer => (answer == WindowCallbackType.Retry ? onRetry : onClose)()));
}
