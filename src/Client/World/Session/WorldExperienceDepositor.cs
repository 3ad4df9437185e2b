using Game.Sessions;
using Game.UI;
using Platform;

namespace Game.Worlds;

/// <summary>Turns the session's level-up points into choices of an ability, one after the other.</summary>
public sealed class WorldExperienceDepositor : Controller
{
    const float CheckSeconds = 0.1f, AnimationSeconds = 1;

    [Inject] readonly Game game = null!;
    [Inject] readonly IUiControl uiControl = null!;
    [Inject] readonly SessionLevelController levels = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly World world = null!;

    Action? onDeposited;

    /// <summary>A level-up waits for its choice, or is being chosen. A replay offers none.</summary>
    public bool IsChoiceDue => !world.IsSnapshot && (levels.CanApplyLevelUp || uiConfig.LevelUpWindow.IsInHistory);

    public void Start() => game.StartCoroutine(OfferLevelUps(), Lifetime);

    /// <summary>Runs the action when no level-up is left to choose; at once when there is none.</summary>
    public void ExecuteWhenDeposited(Lifetime lifetime, Action action)
    {
        if (!levels.CanApplyLevelUp)
        {
            action();
            return;
        }

        onDeposited += () =>
        {
            if (!lifetime.IsTerminated)
                action();
        };
    }

    protected override void OnInitialize() => levels.OnLevelChanged.Subscribe(Lifetime, _ =>
    {
        if (levels.CanApplyLevelUp)
            return;

        var waiting = onDeposited;
        onDeposited = null;
        waiting?.Invoke();
    });

    // The seconds are the battle's: while it is paused, nothing is offered.
    IEnumerator<Wait> OfferLevelUps()
    {
        while (true)
        {
            if (levels.CanApplyLevelUp)
            {
                uiControl.TriggerPlayerLevelUpAnimation(levels.AppliedLevel + 1);
                yield return Wait.Seconds(AnimationSeconds);
                if (levels.CanApplyLevelUp)
                    uiControl.TriggerLevelUp(levels.AppliedLevel + 1);
                yield return Wait.While(() => uiConfig.LevelUpWindow.IsInHistory);
            }

            yield return Wait.Seconds(CheckSeconds);
        }
    }
}
