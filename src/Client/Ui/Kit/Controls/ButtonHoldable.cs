using Platform;

namespace Game.UI;

/// <summary>A button that also reports being held, if its template listens to that. It clicks on release either way.</summary>
public class ButtonHoldable : Button
{
    public const float HoldTime = 0.4f, DelayTime = 0.1f, AnimTime = HoldTime - DelayTime;

    protected const float FadeTime = 0.1f;

    Routine? holding;

    public UiEvent onHold { get; } = new();

    /// <summary>Shown while the button can be held.</summary>
    public SceneObject? Hint { get; set; }

    /// <summary>Full at the moment of the hold.</summary>
    public Image? ProgressImage { get; set; }

    public bool IsHoldable
    {
        get;
        set
        {
            field = value;
            Hint.Live()?.Active = value;
        }
    }

    public override void OnPressed(PointerInfo pointer)
    {
        base.OnPressed(pointer);
        if (!IsHoldable || !CanBeUsed)
            return;

        holding?.Stop();
        holding = StartRoutine(WaitForHold());
        StartAnim();
    }

    public override void OnReleased(PointerInfo pointer)
    {
        base.OnReleased(pointer);
        CancelHold();
    }

    public override void OnExited(PointerInfo pointer)
    {
        base.OnExited(pointer);
        CancelHold();
    }

    protected override void OnWake()
    {
        ResetAnimState();
        IsHoldable = onHold.WiredCount > 0;
    }

    protected virtual void StartAnim()
    {
        ResetAnimState();
        if (ProgressImage is { } bar)
            Motions.Value(0f, 1f, AnimTime, ShowProgress, bar).Delay(DelayTime).Ease(Ease.Linear).On(MotionClock.Real);
    }

    protected virtual void StopAnim() => FadeOut(ProgressImage);

    protected virtual void ResetAnimState()
    {
        if (ProgressImage is not { } bar)
            return;

        Motions.KillAll(bar);
        bar.Colour = bar.Colour with { A = 1 };
        ShowProgress(0);
    }

    protected virtual void ShowProgress(float share) => ProgressImage!.Transform.LocalScale = ProgressImage.Transform.LocalScale with { X = share };

    protected static void FadeOut(Graphic? graphic)
    {
        if (graphic == null)
            return;

        Motions.KillAll(graphic);
        Motions.Fade(graphic, 0, FadeTime).On(MotionClock.Real);
    }

    void CancelHold()
    {
        if (!IsHoldable)
            return;

        holding?.Stop();
        StopAnim();
    }

    IEnumerator<Wait> WaitForHold()
    {
        yield return Wait.RealSeconds(HoldTime);
        if (State != SelectState.Pressed)
            yield break;

        onHold.Raise();
        StopAnim();
    }
}
