using Game.Descriptions;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Weapons;
using static Game.Tutorials.ElementType;
using static Game.Tutorials.TutorialStep;

namespace Game.Tutorials;

/// <summary>After the first mission: the player takes a bow, puts it on, and goes back to the play page.</summary>
public sealed class WearWeaponTutorial() : UiTutorialController(TutorialProgressSection.WearWeapon, totalSteps: 20, follows: TutorialProgressSection.Battle1)
{
    const int GetMissionReward = 0, WearWeapon = 10, ExitInventory = 30, ExitedInventory = 40;

    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly UserEquipmentModel equipmentModel = null!;
    [Inject] readonly GDDescriptions descriptions = null!;

    public override void Stop()
    {
        equipmentModel.SetDefaultFilter();
        base.Stop();
    }

    protected override bool OnBeforeStart()
    {
        if (equipment.Weapon.HasItem)
            Finish(ExitedInventory);
        return !IsFinished;
    }

    protected override void Continue()
    {
        equipmentModel.Filter = WithOneWeapon;
        if (CurrentStep == GetMissionReward)
            FindElementInCourotine(StageMenuPlayButton, _ => ShowReward());
        else
            LeadToBow();
    }

    static EquipmentData[] WithOneWeapon(EquipmentData[] items)
    {
        var first = Array.Find(items, item => item.Type == EquipmentType.Weapon);
        return Array.FindAll(items, item => item.Type != EquipmentType.Weapon || item == first);
    }

    void ShowReward()
    {
        Report(step_7_start);
        var bow = descriptions.Weapons.First(weapon => weapon is { Type: WeaponType.Bow, Rarity: RarityKind.Common });
        ShowFaceSessionResult(MissionId.Mission1, [(EquipmentType.Weapon, bow.Id)]);
        ScenarioActions[SessionResultClaimButton] = claim =>
        {
            Report(step_7_text);
            FocusAndShowHint(claim, TutorialHintData.Caption(ScriptLocalization.IntroTutorMove04_Text), () =>
            {
                Report(step_7_end);
                SaveStep(WearWeapon);
                LeadToBow();
            });
        };
    }

    void LeadToBow()
    {
        Report(step_8_start);
        Highlight(MenuHeroToggle, () => Report(step_8_end));
        ScenarioActions[HeroWeaponSlot] = slot => Highlight(slot);
        FindCard(EquipmentType.Weapon, card =>
        {
            Report(step_9_start);
            Highlight(card, Equip);
        });
    }

    void Equip()
    {
        Report(step_9_end, step_10_start);
        HighlightUntil(MenuHeroEquipmentWindowDetailEquipButton, () => equipment.Weapon.HasItem, () =>
        {
            ScenarioActions.Clear();
            Report(step_10_end);
            SaveStep(ExitInventory);
            Highlight(InventoryBackButton, LeadToPlayPage);
        });
    }

    void LeadToPlayPage()
    {
        Report(step_11_start);
        Highlight(MenuStageToggle, () =>
        {
            Report(step_11_end);
            Finish(ExitedInventory);
        });
    }
}
