using Game.UI.Views;
using Kalvo.Engine.Descriptions;
using Settings.Game;
using static Game.Tutorials.ElementType;
using static Game.Tutorials.TutorialStep;

namespace Game.Tutorials;

/// <summary>The player puts an armour on and upgrades the bow to its last level, which the fusion will ask for.</summary>
public sealed class WearArmorAndUpgradeWeaponTutorial()
    : UiTutorialController(TutorialProgressSection.WearArmorAndUpgradeWeapon, totalSteps: 50, follows: TutorialProgressSection.TalentUpgrade)
{
    const int EquipArmorItem = 20, SelectWeaponSlot = 30, ExitedInventory = 60;
    const float NextUpgradeSeconds = 0.4f, AdmireSeconds = 1;

    static readonly Dictionary<int, TutorialStep> stepOfLevel = new() { [2] = step_21_end1, [3] = step_21_end2, [4] = step_21_end3, [5] = step_21_end4 };

    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly GameSettings settings = null!;

    EquipmentData? Weapon => equipment.GetEquipmentData(equipment.Weapon.EquipmentId);

    protected override bool OnBeforeStart()
    {
        if (equipment.Armor.HasItem && Weapon is { } weapon && weapon.Level >= settings.RowOf(weapon)?.MaxLevel)
            Finish(ExitedInventory);
        return !IsFinished;
    }

    protected override void Restore() => FindElementInCourotine(MenuHeroToggle, _ => Continue());

    protected override void Continue()
    {
        if (equipment.Armor.HasItem)
        {
            UiConfig.EquipmentListWindow.Open();
            UiConfig.MainMenu.View?.GoToPage((int)MenuPageType.Hero);
            LeadToWeapon();
            return;
        }

        Report(step_17_text);
        Hints.ShowHintOverlay(new(ScriptLocalization.Tutor_Text_step14) { OnClose = () => Highlight(MenuHeroToggle, LeadToArmor) });
    }

    void LeadToArmor()
    {
        Report(step_17_end, step_18_start);
        Highlight(HeroArmorSlot, () => Report(step_18_end));
        FindCard(EquipmentType.Armor, card => Highlight(card, Equip));
    }

    void Equip()
    {
        Report(step_19_start);
        SaveStep(EquipArmorItem);
        HighlightUntil(MenuHeroEquipmentWindowDetailEquipButton, () => equipment.Armor.HasItem, () =>
        {
            Report(step_19_end);
            LeadToWeapon();
        });
    }

    void LeadToWeapon()
    {
        Report(step_20_start, step_20_text);
        FindElementInCourotine(EquipmentSlotWeapon, slot =>
        {
            SaveStep(SelectWeaponSlot);
            FocusAndShowHint(slot, TutorialHintData.Caption(ScriptLocalization.Tutor_Text_step15, HintAlignment.Bottom), () =>
            {
                Report(step_20_end);
                Upgrade();
            });
        });
    }

    /// <summary>One level after the other, as far as levels and gold go.</summary>
    void Upgrade()
    {
        if (Weapon is not { Level: var level } weapon || !equipment.CanToUpgrade(weapon.ObjectId))
        {
            Delay(AdmireSeconds, LeadOut);
            return;
        }

        Delay(NextUpgradeSeconds, () => HighlightUntil(EquipmentUpgradeButton, () => Weapon?.Level != level, () =>
        {
            Report(stepOfLevel.GetValueOrDefault(level + 1));
            Upgrade();
        }));
    }

    void LeadOut() => Highlight(EquipmentBackButton, () =>
    {
        Report(step_22_start);
        Finish(ExitedInventory);
    });
}
