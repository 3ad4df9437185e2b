using Platform;

namespace Game.UI;

/// <summary>Offered to templates: a button that shows the hold as the fill of its image, and fades a text in meanwhile.</summary>
public sealed class ButtonHoldableImageFill : ButtonHoldable
{
    public Label? HintText { get; set; }

    protected override void StartAnim()
    {
        base.StartAnim();
        if (HintText != null)
            Motions.Fade(HintText, 1, FadeTime).Delay(DelayTime).On(MotionClock.Real);
    }

    protected override void StopAnim()
    {
        base.StopAnim();
        FadeOut(HintText);
    }

    protected override void ResetAnimState()
    {
        base.ResetAnimState();
        if (HintText == null)
            return;

        Motions.KillAll(HintText);
        HintText.Object.Active = true;
        HintText.Colour = HintText.Colour with { A = 0 };
    }

    protected override void ShowProgress(float share) => ProgressImage!.Fill = share;
}
