using Platform;

namespace Game.UI;

/// <summary>Offered to templates: the animated icon of a page's button. One that was highlighted when it was hidden comes back highlighted.</summary>
public sealed class PaginatorIconController : Component
{
    const string Highlighted = "Click";

    string lastStateKey = "";

    public Animator? CurrentAnimator { get; init; }

    /// <param name="key">A trigger of the animator: "Click" highlights the icon, "Reset" ends that.</param>
    public void ChangeAnimState(string key)
    {
        lastStateKey = key;
        CurrentAnimator.Live()?.Trigger(key);
    }

    protected override void OnEnabled()
    {
        if (lastStateKey == Highlighted)
            CurrentAnimator.Live()?.Trigger(Highlighted);
    }
}
