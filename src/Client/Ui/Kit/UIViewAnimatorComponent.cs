using Platform;

namespace Game.UI;

/// <summary>Plays how a view opens and closes.</summary>
public interface IUICloseDelayer
{
    void Init(Lifetime lifetime);
    void BeginClose(Lifetime lifetime, Action onComplete);
    ISignalSubsribe OnOpenComplete { get; }
}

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
        if (canvasGroup != null) canvasGroup.BlocksPointer = canvasGroup.Interactable = false;
        Play("Close", "Open", animator?.Clips.Find(clip => clip.Name.Contains("close", StringComparison.OrdinalIgnoreCase)) ?? animator?.Clips.LastOrDefault(),
            nameof(OnCloseAnimCompleted), OnCloseAnimCompleted);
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
        if (canvasGroup != null) canvasGroup.BlocksPointer = canvasGroup.Interactable = true;
        if (animator != null)
            Play("Open", "Close", animator.Clips.Find(clip => clip.Name.Contains("open", StringComparison.OrdinalIgnoreCase)) ?? animator.Clips.FirstOrDefault(),
                nameof(OnOpenAnimCompleted), OnOpenAnimCompleted);
    }

    void Play(string trigger, string other, Clip? clip, string completed, Action complete)
    {
        if (clip == null)
        {
            complete();
            return;
        }

        // Clips are shared, so the mark is set once for all views.
        if (!clip.Events.Exists(said => said.Method == completed)) clip.Events.Add(new ClipEvent(clip.Length, completed));
        animator!.ResetTrigger(other);
        animator.Trigger(trigger);
    }
}
