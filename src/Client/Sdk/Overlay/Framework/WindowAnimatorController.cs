using Platform;

namespace PellucorSDK;

/// <summary>Plays a window's opening and closing, never both at once: each waits for the other to end.</summary>
public sealed class WindowAnimatorController : Component
{
    public const string ANIMATION_NAME_OPEN = "OpenWindow", ANIMATION_NAME_OPEN_PORTRAIT = "OpenWindowPortrait";
    public const string ANIMATION_NAME_CLOSE = "CloseWindow", ANIMATION_NAME_CLOSE_PORTRAIT = "CloseWindowPortrait";
    public const string ANIMATION_NAME_IDLE = "Idle";

    public static bool IsPortraitOrientation => Screen.Width < Screen.Height;

    ClipPlayer Clips => Object.Get<ClipPlayer>()!;
    string OpenClip => IsPortraitOrientation && Has(ANIMATION_NAME_OPEN_PORTRAIT) ? ANIMATION_NAME_OPEN_PORTRAIT : ANIMATION_NAME_OPEN;
    string CloseClip => IsPortraitOrientation && Has(ANIMATION_NAME_CLOSE_PORTRAIT) ? ANIMATION_NAME_CLOSE_PORTRAIT : ANIMATION_NAME_CLOSE;

    /// <summary>A closing that still waits for its turn is dropped; it would hide a window that is open.</summary>
    public void PlayOpenAnimation(Action onEnd)
    {
        StopRoutines();
        StartRoutine(OpenSteps(onEnd));
    }

    public void PlayCloseAnimation(Action onEnd) => StartRoutine(CloseSteps(onEnd));
    public void StopAnimation() => Clips.Stop();

    bool Has(string name) => Clips.Clips.Exists(clip => clip.Name == name);

    IEnumerator<Wait> OpenSteps(Action onEnd)
    {
        while (Clips.IsPlaying(CloseClip))
            yield return Wait.Frame;

        Clips.Play(OpenClip);
        if (Has(ANIMATION_NAME_IDLE))
            Clips.Queue(ANIMATION_NAME_IDLE, loop: true);
        yield return Wait.EndOfFrame;
        while (Clips.IsPlaying(OpenClip))
            yield return Wait.Frame;

        onEnd();
    }

    IEnumerator<Wait> CloseSteps(Action onEnd)
    {
        while (Clips.IsPlaying(OpenClip))
            yield return Wait.Frame;

        Clips.Play(CloseClip);
        yield return Wait.EndOfFrame;
        while (Clips.IsPlaying())
            yield return Wait.Frame;

        onEnd();
    }
}
