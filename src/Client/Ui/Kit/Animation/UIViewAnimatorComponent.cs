using Platform;

namespace Game.UI;

/// <summary>
/// Plays the animator's clips with "open" and "close" in their names; the end of a clip is the end of the opening or closing. A
/// view that closes takes no touches.
/// </summary>
public sealed class UIViewAnimatorComponent : Component, IUICloseDelayer
{
    Animator? animator;
    CanvasGroup? canvasGroup;
    Signal? onComplete, onOpenComplete;

    public ISignalSubsribe OnOpenComplete => onOpenComplete!;

    public void Init(Lifetime lifetime)
    {
        onComplete = new(lifetime);
        onOpenComplete = new(lifetime);
    }

    public void BeginClose(Lifetime lifetime, Action onComplete)
    {
        if (this.onComplete == null)
        {
            Log.Write(LogType.Error, "IUICloseDelayer: Init before use!", this);
            return;
        }

        this.onComplete.Subscribe(lifetime, onComplete);
        canvasGroup?.BlocksPointer = false;
        Play("Close", "Open", ClipWith("close") ?? animator?.Clips.LastOrDefault(), OnCloseAnimCompleted);
    }

    public void OnOpenAnimCompleted() => onOpenComplete?.Fire();
    public void OnCloseAnimCompleted() => onComplete?.Fire();

    protected override void OnWake()
    {
        animator = Object.Get<Animator>(Find.Children);
        canvasGroup = Object.Get<CanvasGroup>(Find.Children);
    }

    protected override void OnEnabled()
    {
        canvasGroup?.BlocksPointer = true;
        Play("Open", "Close", ClipWith("open") ?? animator?.Clips.FirstOrDefault(), OnOpenAnimCompleted);
    }

    Clip? ClipWith(string word) => animator?.Clips.Find(clip => clip.Name.Contains(word, StringComparison.OrdinalIgnoreCase));

    void Play(string trigger, string other, Clip? clip, Action complete)
    {
        // An animator that does not run would never come to its end.
        if (clip == null || !animator!.ActiveAndEnabled)
        {
            complete();
            return;
        }

        // Clips are shared, so the mark is set once for all views.
        var method = complete.Method.Name;
        if (!clip.Events.Exists(mark => mark.Method == method))
            clip.Events.Add(new ClipEvent(clip.Length, method));
        animator.ResetTrigger(other);
        animator.Trigger(trigger);
    }
}
