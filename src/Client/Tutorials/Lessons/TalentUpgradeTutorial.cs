using Game.Extensions;
using Kalvo.Engine.Descriptions.Chapters;
using Settings.Game;
using static Game.Tutorials.ElementType;
using static Game.Tutorials.TutorialStep;

namespace Game.Tutorials;

/// <summary>After the second mission: the player takes its loot and buys a first talent.</summary>
public sealed class TalentUpgradeTutorial() : UiTutorialController(
    TutorialProgressSection.TalentUpgrade, totalSteps: 20, follows: TutorialProgressSection.Battle2)
{
    const int ExitedBattle = 0, GotLoot = 10, GotTalent = 20, ExitedTalents = 50;
    const int ShownKeys = 3;
    const float AdmireSeconds = 2;

    [Inject] readonly UserTalentController talents = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly GameSettings settings = null!;

    bool CanUpgrade => talents.Rolled != null || talents.TalentLevelUp is { } next && user.Gold.Current >= next.Price && user.AccountLevel.Current >= next.Gate;

    protected override bool OnBeforeStart()
    {
        // The game was closed over the talent's window. A second talent needs a higher level, so the lesson would never end.
        if (CurrentStep >= GotLoot && talents.LevelReachedCount > 0)
            Finish(ExitedTalents);
        return !IsFinished;
    }

    protected override void Continue()
    {
        talents.OnChange.Subscribe(ListenersLifetime, _ => SaveStep(GotTalent));
        Restore();
    }

    protected override void Restore()
    {
        FindElementInCourotine(MenuTalentsToggle, _ =>
        {
            if (CurrentStep == ExitedBattle)
                ShowReward();
            else
                MoveToTalents();
        });
        When(() => IsShown(MenuTalentBackButton), () => Delay(AdmireSeconds, LeadOut));
    }

    void ShowReward()
    {
        Report(step_14_start);
        var constants = settings.Constants;
        int[] ids = [constants.InitialEquipment2, constants.InitialEquipment3, constants.InitialEquipment4, constants.InitialEquipment5];
        var items = ids.SelectMany(id => settings.Items.Where(row => row.Id == id).Take(1));
        ShowFaceSessionResult(MissionId.Mission2, items.Select(row => (row.Type.ToEquipmentType(), row.ClientId)), ShownKeys);
        ScenarioActions[SessionResultClaimButton] = claim =>
        {
            Report(step_14_text);
            FocusAndShowHint(claim, TutorialHintData.Caption(ScriptLocalization.Tutor_Text_step10), MoveToTalents);
        };
    }

    void MoveToTalents()
    {
        ScenarioActions.Clear();
        SaveStep(GotLoot);
        Report(step_14_end, step_15_text);

        // A player who can't pay is free to earn the gold.
        if (!CanUpgrade)
            Hints.Unlock();
        When(() => CanUpgrade, () => FindElementInCourotine(MenuTalentsToggle,
            toggle => FocusAndShowHint(toggle, new(ScriptLocalization.Tutor_Text_step11) { ShowBackground = false }, Roll)));
    }

    void Roll()
    {
        Report(step_15_end, step_16_start, step_16_text);
        HighlightUntil(MenuTalentLearButton, () => IsShown(MenuTalentBackButton),
            hint: TutorialHintData.Caption(ScriptLocalization.Tutor_Text_step12, HintAlignment.BottomUpper));
    }

    void LeadOut()
    {
        Report(step_16_text_2);
        if (IsShown(MenuTalentBackButton))
            Highlight(MenuTalentBackButton, FinishWithTalent);
        else
            FinishWithTalent();
    }

    /// <summary>The lesson ends when the server has confirmed the level. A player who closes the game before that comes back to it.</summary>
    void FinishWithTalent() => When(() => talents.LevelReachedCount > 0, () => Finish(ExitedTalents));
}
