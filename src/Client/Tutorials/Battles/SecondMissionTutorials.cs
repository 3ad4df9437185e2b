using Kalvo.Engine.Descriptions.Chapters;
using static Game.Tutorials.TutorialStep;

namespace Game.Tutorials;

// After one hint the second mission is played without help. Its scripts report how far the player comes.

public sealed class SecondMissionFirstBattleTutorial() : KillAnalyticsBattleController(MissionId.Mission2, 0)
{
    protected override TutorialStep[] Steps { get; } = [step_13_kill1, step_13_kill2];
    protected override (TutorialStep, TutorialStep)? LevelUpSteps => (skills_window1_opened, skills_window1_pressed);
    protected override TutorialStep ExitStep => portal_1;

    protected override void OnLevelLoaded()
    {
        Report(step_13_start, step_13_text);
        ShowMessage(ScriptLocalization.Tutor_Text_step09, () => Report(step_13_end));
    }
}

public sealed class SecondMissionSecondBattleTutorial() : KillAnalyticsBattleController(MissionId.Mission2, 1)
{
    protected override TutorialStep[] Steps { get; } = [step_13_kill3, step_13_kill4, step_13_kill5];
    protected override (TutorialStep, TutorialStep)? LevelUpSteps => (skills_window2_opened, skills_window2_pressed);
    protected override TutorialStep ExitStep => portal_2;

    protected override void OnLevelLoaded() => Report(room_2_loaded);
}

public sealed class SecondMissionThirdBattle() : KillAnalyticsBattleController(MissionId.Mission2, 2)
{
    protected override TutorialStep[] Steps { get; } = [step_13_kill6, step_13_kill7, step_13_kill8];
    protected override (TutorialStep, TutorialStep)? LevelUpSteps => (skills_window3_opened, skills_window3_pressed);
    protected override TutorialStep ExitStep => portal_3;

    protected override void OnLevelLoaded() => Report(room_3_loaded);
}

public sealed class SecondMissionFourthBattleTutorial() : KillAnalyticsBattleController(MissionId.Mission2, 3)
{
    protected override TutorialStep[] Steps { get; } = [step_13_kill_boss];
    protected override TutorialStep ExitStep => portal_4;

    protected override void OnLevelLoaded() => Report(room_boss_loaded);
}
