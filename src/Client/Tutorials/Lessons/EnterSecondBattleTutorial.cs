using Game.Controllers.States;
using Game.Sessions;
using static Game.Tutorials.TutorialStep;

namespace Game.Tutorials;

/// <summary>Points at Play, which starts the second tutorial mission in place of the campaign's.</summary>
public sealed class EnterSecondBattleTutorial() : UiTutorialController(
    TutorialProgressSection.EnterSecondBattle, totalSteps: 10, follows: TutorialProgressSection.WearWeapon)
{
    const int BattleEntered = 10;

    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly IUiControl uiControl = null!;

    protected override void Continue()
    {
        stateManager.SubscribeOnEnter(ListenersLifetime, GameState.Tutorial, () => Finish(BattleEntered));
        When(() => !uiControl.HasOpenWindows, () => FindElementInCourotine(ElementType.StageMenuPlayButton, PointAtPlay));
    }

    void PointAtPlay(Element play)
    {
        Report(step_12_start, step_12_text);
        FocusAndShowHint(play, new(ScriptLocalization.Tutor_Text_step08) { ShowBackground = false }, () => Report(step_12_end));
    }
}
