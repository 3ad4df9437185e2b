using Platform;

namespace Game.UI.Views;

/// <summary>One thing that may greet the player in the lobby: it looks at one feature, and places a popup or nothing.</summary>
public abstract class LobbyStep : Controller
{
    [field: Inject] protected UIConfig Views { get; } = null!;
    [field: Inject] protected UIViewQueueController Queue { get; } = null!;

    /// <summary>
    /// Calls <paramref name="onReady"/> exactly once, now or later, also when what it waits for fails. Work that a step does after this method has
    /// returned goes through <see cref="UIViewQueueController.WhileInMenu"/> or takes the lifetime of <see cref="UIViewQueueController.Stay"/>.
    /// </summary>
    public virtual void Run(Action onReady)
    {
        // One feature's fault must not cost the player the popups of the others.
        Guard.Run(Show);
        onReady();
    }

    /// <summary>The work of a step that waits for nothing. Steps that wait override <see cref="Run"/>.</summary>
    protected virtual void Show() { }
}
