using Platform;

namespace PellucorSDK;

/// <summary>One visit to one step of the overlay. What it listens to ends with it, and a window that arrives later is not its own any more.</summary>
public abstract class OverlayState : IOverlayState
{
    Action? onExit;

    protected OverlayController Overlay { get; private set; } = null!;
    protected OrvellIdService Service => Overlay.OrvellIdService;
    protected Promise ExitPromise { get; } = new();
    protected bool HasExited { get; private set; }
    protected bool HasSavedEmails => Service.LocalStorage.GetSavedEmailsCount() > 0;

    public virtual void OnEnterState(OverlayController overlay) => Overlay = overlay;

    public void OnExitState()
    {
        HasExited = true;
        onExit?.Invoke();
        onExit = null;
        HandOver();
    }

    public IPromise GetExitPromise() => ExitPromise;

    /// <summary>Lets the next state begin; at once, unless a state has something to wait for.</summary>
    protected virtual void HandOver() => ExitPromise.Resolve();

    protected void AtExit(Action action) => onExit += action;

    protected void Listen<T>(Listeners<T> source, T listener) where T : Delegate
    {
        if (HasExited)
            return;

        source.Add(listener);
        AtExit(() => source.Remove(listener));
    }

    protected void LoadWindow<T>(string name, Action<T> onLoaded) where T : class, IWindow => Overlay.CurrentWindowManager.LoadWindow<T>(name).Done(window =>
    {
        if (!HasExited)
            onLoaded(window);
    });

    protected void ProcessExpiredTokenCase()
    {
        Service.RemoveAccount();
        TransitionToNotRegisteredState();
    }

    protected void TransitionToNotRegisteredState()
    {
        if (HasSavedEmails)
            Overlay.Transition(new AccountSelectionWindowState());
        else
            TransitionToLoginState();
    }

    protected void TransitionToLoginState() =>
        Overlay.Transition(Overlay.ShouldLoginScreenBeSplitted() ? new EmailOrFacebookWindowState() : new LoginWithEmailWindowState());
}
