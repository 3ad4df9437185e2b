using static Game.Tutorials.ElementType;
using static Game.Tutorials.TutorialStep;

namespace Game.Tutorials;

/// <summary>The player opens chests in the shop until the keys are used up. They hold the bows for the fusion.</summary>
public sealed class BankTutorial() : UiTutorialController(
    TutorialProgressSection.Bank, totalSteps: 50, follows: TutorialProgressSection.WearArmorAndUpgradeWeapon)
{
    const int OpenChest = 20, OpenMoreChest = 30, GoToFuseTutorial = 50;
    const float ClosingHintDelay = 1;

    [Inject] readonly UserModel user = null!;

    int Keys => user.CommonKey.Current;

    protected override bool OnBeforeStart()
    {
        if (Keys == 0)
            Finish(GoToFuseTutorial);
        return !IsFinished;
    }

    protected override void Continue() => FindElementInCourotine(MenuBankToggle, toggle =>
    {
        Report(step_25_start);
        Highlight(toggle, () =>
        {
            Report(step_25_end);
            When(() => UiConfig.MainMenu.View is { BankPage.IsOpened: true }, LeadToChest);
        });
    });

    void LeadToChest()
    {
        Report(step_26_start);
        UiConfig.MainMenu.View!.BankPage.ScrollToChests();
        HighlightUntil(CommonChestButton, () => IsShown(OpenChestButton), () =>
        {
            SaveStep(OpenChest);
            Highlight(OpenChestButton, () => AwaitPrize(step_26_chest_1));
        });
    }

    /// <summary>
    /// The window hides its buttons while a prize is revealed. It comes back with a closed chest when another one has covered it meanwhile.
    /// </summary>
    void AwaitPrize(TutorialStep opened)
    {
        Report(opened);
        HighlightUntil(OpenChestButton, () => IsShown(CloseChestButton), () =>
        {
            if (Keys > 0)
                OpenMore();
            else
                Highlight(CloseChestButton, ShowClosingHint);
        });
    }

    void OpenMore()
    {
        SaveStep(OpenMoreChest);
        HighlightUntil(OpenMoreChestButton, () => !IsShown(CloseChestButton), () => AwaitPrize(Keys > 0 ? step_26_chest_2 : step_26_chest_3));
    }

    void ShowClosingHint()
    {
        Report(step_26_end, step_27_start);
        Delay(ClosingHintDelay, () =>
        {
            Report(step_27_text);
            Hints.ShowHintOverlay(new(ScriptLocalization.Tutor_Text_step19) { OnClose = LeadToHero });
        });
    }

    void LeadToHero() => Highlight(MenuHeroToggle, () =>
    {
        Report(step_27_end);
        Finish(GoToFuseTutorial);
    });
}
