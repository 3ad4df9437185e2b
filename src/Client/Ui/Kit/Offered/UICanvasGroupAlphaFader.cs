using Platform;

namespace Game.UI;

/// <summary>Offered to templates: fades a group in and out, in game time.</summary>
public sealed class UICanvasGroupAlphaFader : Component, IUpdate
{
    bool? fadesIn;

    public required CanvasGroup CanvasGroup { get; init; }
    public float FadeInTime { get; init; } = 0.2f;
    public float FadeOutTime { get; init; } = 0.2f;

    /// <summary>Whether the group was last asked to show.</summary>
    public bool IsVisible { get; set; }

    /// <param name="force">Sets the alpha at once; a fade that is running goes on from there.</param>
    public void FadeIn(bool force = false) => SetVisible(true, force);

    /// <inheritdoc cref="FadeIn"/>
    public void FadeOut(bool force = false) => SetVisible(false, force);

    /// <summary>Fades in, and out again after some seconds.</summary>
    public void Splash(float time) => Game.Context.StartCoroutine(ShowFor(time));

    public void Update()
    {
        if (fadesIn is not { } isRising)
            return;

        CanvasGroup.Alpha = Math.Clamp(CanvasGroup.Alpha + Clock.FrameTime / (isRising ? FadeInTime : -FadeOutTime), 0, 1);
        if (CanvasGroup.Alpha == (isRising ? 1 : 0))
            fadesIn = null;
    }

    void SetVisible(bool isVisible, bool force)
    {
        IsVisible = isVisible;
        if (force)
            CanvasGroup.Alpha = isVisible ? 1 : 0;
        else
            fadesIn = isVisible;
    }

    IEnumerator<Wait> ShowFor(float time)
    {
        FadeIn();
        yield return Wait.Seconds(time);
        FadeOut();
    }
}
