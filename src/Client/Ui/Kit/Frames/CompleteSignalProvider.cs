using Platform;

namespace Game.UI;

/// <summary>Tells when a view's opening is over.</summary>
public interface IActionCompleteSignalProvider
{
    ISignalSubsribe OnOpenCompleted { get; }
}

/// <summary>Tells when a view's opening is over. It can be initialised only once.</summary>
public abstract class CompleteSignalProvider : Component, IActionCompleteSignalProvider
{
    Signal? onOpenCompleted;

    public ISignalSubsribe OnOpenCompleted => onOpenCompleted!;

    public void Initialize(Lifetime lifetime)
    {
        if (onOpenCompleted != null)
            throw new InvalidOperationException("Attempt to reinitialize " + GetType().Name);
        onOpenCompleted = new(lifetime);
    }

    protected void Complete() => onOpenCompleted?.Fire();
}

/// <summary>A view's opening is over when an animation says so.</summary>
public sealed class AnimatorCompleteSignalProvider : CompleteSignalProvider
{
    /// <summary>For an event of a clip, or the end of a motion.</summary>
    public void OnAnimationCompleted() => Complete();
}

/// <summary>Keeps a view's back and close buttons without effect until its opening is over.</summary>
public sealed class UIBlockCloseSignalsComponent : Component
{
    Signal? onCompleted;

    public required UICloseSignalsComponent UiCloseSignals { get; init; }

    public ISignalSubsribe OnCompleted => onCompleted!;

    public void Init(Lifetime lifetime, IActionCompleteSignalProvider completeSignalProvider)
    {
        onCompleted = new(lifetime);
        UiCloseSignals.Enabled = false;
        completeSignalProvider.OnOpenCompleted.Subscribe(lifetime, () =>
        {
            UiCloseSignals.Enabled = true;
            onCompleted.Fire();
        });
    }
}
