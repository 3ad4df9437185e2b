using Platform;

namespace Game.Sessions;

/// <summary>The countdown beside the revival for an advert. It counts real seconds, since the battle stands still.</summary>
public sealed class ReviveAdsController : Controller
{
    Signal onStart = null!, onChange = null!, onEnd = null!;
    bool isPaused;

    public int CurrentTimerValue { get; private set; }

    public ISignalSubsribe OnStart => onStart;
    public ISignalSubsribe OnChange => onChange;
    public ISignalSubsribe OnEnd => onEnd;

    /// <summary>The steps of the countdown, for the caller to run.</summary>
    public IEnumerator<Wait> StartAdTimer(int seconds)
    {
        isPaused = false;
        CurrentTimerValue = Math.Max(seconds, 0);
        onStart.Fire();
        while (CurrentTimerValue > 0)
        {
            if (isPaused)
                yield return Wait.While(() => isPaused);
            yield return Wait.RealSeconds(1);
            CurrentTimerValue--;
            onChange.Fire();
        }

        onEnd.Fire();
    }

    public void PauseTimer() => isPaused = true;

    public void UnpauseTimer() => isPaused = false;

    protected override void OnPreinitialize()
    {
        onStart = new(Lifetime);
        onChange = new(Lifetime);
        onEnd = new(Lifetime);
    }
}
