using Game.Analytics;
using Game.Descriptions;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Outputs;
using Platform;

namespace Game.Tutorials;

/// <summary>The script of one tutorial level. It outlives its attempts: fields keep their values when the level is lost and begins again.</summary>
public abstract class TutorialBattleController(MissionId mission, int step)
{
    /// <summary>In game time, which stands still behind the loading screen.</summary>
    const float InitialDelay = 0.5f;

    [Inject] readonly Game game = null!;
    [Inject] readonly OutputAnalyticsProxy outputs = null!;
    [Inject] readonly AnalyticsContext analytics = null!;
    [Inject] readonly TutorialHintController hints = null!;

    /// <summary>Someone who was in the room from its start.</summary>
    protected readonly record struct StartEnemy(UniqueId UniqueId, int Id);

    /// <summary>The lifetime of the present attempt.</summary>
    protected Lifetime Lifetime { get; private set; } = null!;

    protected TutorialHintController Hints => hints;

    /// <summary>Is reported when the level ends, won or lost.</summary>
    protected abstract TutorialStep ExitStep { get; }

    public bool CanHandle(MissionLevel level) =>
        level is { Chapter.Id: ChapterId.Tutorial, LevelId: 0 } && level.Mission.Id == mission && level.Step.Index == step;

    /// <summary>Called before each attempt's world loads.</summary>
    public virtual void Initialize(Lifetime lifetime)
    {
        Lifetime = lifetime;
        outputs.OnOutput.Subscribe(lifetime, OnOutputInternal);
    }

    protected abstract void OnTutorialStart(List<StartEnemy> enemies);

    protected virtual void OnOutput(Output output) { }

    protected void Report(params ReadOnlySpan<TutorialStep> steps)
    {
        foreach (var reached in steps)
            analytics.LogTutorial(reached);
    }

    /// <summary>Stops the battle until the player taps.</summary>
    protected void ShowMessage(string text, Action? onClose = null, bool showOwl = true) =>
        hints.ShowHintOverlay(new(text) { ShowOwl = showOwl, OnClose = onClose });

    protected void Run(IEnumerator<Wait> routine, Lifetime lifetime)
    {
        if (!lifetime.IsTerminated)
            game.StartCoroutine(routine, lifetime);
    }

    void OnOutputInternal(Output output)
    {
        // Outputs are only lent.
        if (output is StartOutput start)
            Run(Begin([.. start.Enemies.Select(enemy => new StartEnemy(enemy.UniqueId, enemy.Id))]), Lifetime);
        if (output is ExitOutput)
            Report(ExitStep);
        OnOutput(output);
    }

    IEnumerator<Wait> Begin(List<StartEnemy> enemies)
    {
        yield return Wait.Seconds(InitialDelay);
        OnTutorialStart(enemies);
    }
}
