using Kalvo.Engine.Descriptions.Chapters;
using static Game.Tutorials.TutorialStep;

namespace Game.Tutorials;

/// <summary>Warns of the first monsters that must be dodged.</summary>
public sealed class ThirdBattleTutorial() : TutorialBattleController(MissionId.Mission1, 2)
{
    protected override TutorialStep ExitStep => step_6_end;

    protected override void OnTutorialStart(List<StartEnemy> enemies)
    {
        Report(step_6_start);
        ShowMessage(ScriptLocalization.Tutor_Text_step06);
        Report(step_6_text);
    }
}
