using Game.UI;
using Game.UI.Base.Controllers;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Outputs;

namespace Game.Tutorials;

/// <summary>A script that reports the kills of the enemies that were there from the start, and the level-up that follows.</summary>
public abstract class KillAnalyticsBattleController(MissionId mission, int step) : TutorialBattleController(mission, step)
{
    [Inject] readonly UIContext uiContext = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    List<UniqueId> ids = [];
    int killCount;

    /// <summary>One for each kill, counted over all attempts; further kills report nothing.</summary>
    protected abstract TutorialStep[] Steps { get; }

    protected virtual (TutorialStep Opened, TutorialStep Pressed)? LevelUpSteps => null;

    protected abstract void OnLevelLoaded();

    protected sealed override void OnTutorialStart(List<StartEnemy> enemies)
    {
        ids = enemies.ConvertAll(enemy => enemy.UniqueId);
        OnLevelLoaded();
        uiContext.Resolve<UIOpenWindowsHandler>()!.OnOpenComplete.Subscribe(Lifetime, OnWindowOpen);
    }

    protected sealed override void OnOutput(Output output)
    {
        if (output is DeleteOutput deleted && ids.Remove(deleted.UniqueId) && killCount < Steps.Length)
            Report(Steps[killCount++]);
    }

    void OnWindowOpen()
    {
        if (LevelUpSteps is not var (opened, pressed) || uiConfig.LevelUpWindow.View is not { } window)
            return;

        Report(opened);
        window.Lifetime.AddAction(() => Report(pressed));
    }
}
