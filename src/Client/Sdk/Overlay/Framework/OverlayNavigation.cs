namespace PellucorSDK;

public interface IOverlayState
{
    void OnEnterState(OverlayController overlay);
    void OnExitState();

    /// <summary>Resolved when the next state may begin.</summary>
    IPromise GetExitPromise();
}

/// <summary>Runs one state at a time. There is no history: going back is a transition like any other.</summary>
public sealed class OverlayNavigation(OverlayController overlay)
{
    IOverlayState? state;

    public void Start(IOverlayState initial)
    {
        state = initial;
        initial.OnEnterState(overlay);
    }

    public void Transition(IOverlayState next)
    {
        if (state is not { } left)
            return;

        left.OnExitState();
        state = next;
        left.GetExitPromise().Done(() =>
        {
            if (state == next)
                next.OnEnterState(overlay);
        });
    }

    public void Stop()
    {
        state?.OnExitState();
        state = null;
    }
}
