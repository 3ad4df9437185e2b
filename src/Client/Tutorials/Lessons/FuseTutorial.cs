using Game.UI;
using Game.UI.Map;
using Game.UI.Views;
using Kalvo.Engine.Descriptions.Chapters;
using Settings.Game;
using static Game.Tutorials.ElementType;
using static Game.Tutorials.TutorialStep;

namespace Game.Tutorials;

/// <summary>The last lesson: three bows become a better one, the hero is dressed in all that she owns, and the campaign begins.</summary>
public sealed class FuseTutorial() : UiTutorialController(TutorialProgressSection.Fuse, totalSteps: 40, follows: TutorialProgressSection.Bank)
{
    const int SelectElements = 10, FuseButtonShown = 20, Fused = 30, OnFuseResult = 40;
    const float AdmireSeconds = 5, RetrySeconds = 3;

    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UIContext uiContext = null!;

    /// <summary>The forge asks for an item at its highest level. Gold for that is missing if an update has raised the prices since the lessons began.</summary>
    bool CanFuse => equipment.Equipments.Exists(item => equipment.CanToFuse(item.ObjectId) && item.Level >= settings.RowOf(item)?.MaxLevel);

    protected override bool OnBeforeStart()
    {
        if (CurrentStep < Fused && CanFuse)
            return true;

        // The game may have been closed just after the fusion.
        FillEmptySlots();
        Finish(OnFuseResult);
        return false;
    }

    protected override void Restore() => FindElementInCourotine(MenuHeroToggle, toggle => Highlight(toggle, Continue));

    protected override void Continue() => Highlight(MenuHeroFuseButton, () =>
    {
        Report(step_28_end);
        FindElementInCourotine(MenuFuseItemsButton0, _ => ExplainPicking());
    });

    void ExplainPicking()
    {
        Report(step_29_start, step_29_text);
        Hints.ShowHintOverlay(new(ScriptLocalization.Tutor_Text_step20)
        {
            ShowOwl = false,
            Alignment = HintAlignment.Bottom,
            OnClose = () =>
            {
                SaveStep(SelectElements);
                Pick(new(UiConfig.FuseWindow.View?.GetItemsForTutorial() ?? []));
            },
        });
    }

    void Pick(Queue<ElementComponent> cards)
    {
        if (cards.TryDequeue(out var card))
            Highlight(card.Element, () => Pick(cards));
        else
            Fuse();
    }

    void Fuse()
    {
        Report(step_29_end);
        SaveStep(FuseButtonShown);
        equipment.OnFuse.Subscribe(ListenersLifetime, _ =>
        {
            uiContext.Resolve<LobbyMapController>()!.ReinitMapForTutorial();
            SaveStep(Fused);
            FillEmptySlots();
        });
        HighlightUntil(FuseButton, () => CurrentStep >= Fused, () => Delay(AdmireSeconds, LeadOut));
    }

    /// <summary>
    /// Takes the rarest items, because a common bow is left over. All requests are sent at once, so the server has them before it hears that the
    /// lesson is over. If the player ends the game meanwhile, the hero is dressed after the next start.
    /// </summary>
    void FillEmptySlots()
    {
        foreach (var slots in equipment.GetAllSlots().Where(slot => !slot.HasItem).GroupBy(slot => slot.EquipmentType))
        {
            var free = equipment.EquipmentsDictionary[slots.Key].Where(entry => !equipment.InSlot(entry.Data.ObjectId));
            foreach (var (slot, best) in slots.Zip(free.OrderByDescending(entry => entry.Rarity)).ToList())
                Wear(slot, best.Data);
        }
    }

    void Wear(UserSlot slot, EquipmentData item) => equipment.EquipItemRequest(slot, item).Subscribe(result =>
    {
        if (!result.IsFinal)
            Delay(RetrySeconds, () => Wear(slot, item));
    });

    /// <summary>The player may have left the result before this is called.</summary>
    void LeadOut()
    {
        Report(step_31_start);
        HighlightUntil(TutorialFuseResultBackButton, () => !UiConfig.FuseResultWindow.IsInHistory, () =>
            HighlightUntil(TutorialFuseBackButton, () => !UiConfig.FuseWindow.IsInHistory, ShowClosingHint));
    }

    void ShowClosingHint()
    {
        Report(step_31_text);
        Hints.ShowHintOverlay(new(ScriptLocalization.Tutor_Text_step21)
        {
            OnClose = () =>
            {
                Report(step_31_end);
                SaveStep(OnFuseResult);
                Highlight(MenuStageToggle, ShowComic);
            },
        });
    }

    void ShowComic()
    {
        // The player may skip the comic, so taps must reach it.
        Hints.Unlock();
        UiConfig.ComicsPopup.Open(new ComicsPopupData { Chapter = ChapterId.Chapter1, OnClose = LeadToPlay });
    }

    void LeadToPlay()
    {
        if (ListenersLifetime.IsTerminated)
            return;

        Hints.Lock();
        FindElementInCourotine(StageMenuPlayButton, play => Highlight(play, Stop));
    }
}
