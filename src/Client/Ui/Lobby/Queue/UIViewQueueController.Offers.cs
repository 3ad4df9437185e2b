/*
 * Holds back the start of the queue until the bank and the store have answered, and puts the
 * bank's offers among the lobby's popups. WatchOffers keeps two flags from events;
 * ShowTriggerOffers reads them after a session and may hold up the chain by calling onReady later.
 * The special offer and the trigger offers go through Insert, while late goods open directly, as
 * soon as the menu shows.
 */
using Game.Net;
using Game.Shop;
using Settings.Game.Enums;
using Shared.Types.Enums;

namespace Game.UI.Views;

// The steps of the bank: the special offer once in a run, and the trigger offers.
public sealed partial class UIViewQueueController
{
    /// <summary>An offer that the server has announced is waited for so long; then the other popups get their turn.</summary>
    const float TriggerOfferWaitSeconds = 5;

    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly TriggeredOfferController triggerOffers = null!;
    [Inject] readonly IAPController store = null!;
    [Inject] readonly PurchaseController purchases = null!;
    [Inject] readonly LateGoodsController lateGoods = null!;
    [Inject] readonly ServerChangesController serverChanges = null!;
    [Inject] readonly TimerController timers = null!;

    /// <summary>
    /// The first is gathered with |=, so a later notice without the flag doesn't erase it, and Show
    /// clears it. The second is overwritten at each change of level, so a level without an offer
    /// turns it off again.
    /// </summary>
    bool haveNewTriggerOffer, levelUpTrigger;

    /// <summary>A store that fails to start ends the wait too: the offers then show their prices in dollars.</summary>
    void WhenOffersAreReady(Action onReady)
    {
        // Carries all three subscriptions. Check also runs at once, because both may be ready
        // before anyone subscribes, and it ends the wait before calling back, so that a further
        // event can't start the queue twice.
        var wait = Lifetime.DefineNested();
        bank.OnSpecialOffersInited.Subscribe(wait.Lifetime, Check);
        store.OnIAPInitialized.Subscribe(wait.Lifetime, Check);
        store.OnIAPInitializeFailed.Subscribe(wait.Lifetime, _ => Check());
        Check();

        void Check()
        {
            if (!bank.SpecialOffersInited || !(store.IsIAPInitialized || store.HasFailedToStart)) return;

            wait.Terminate();
            onReady();
        }
    }

    void WatchOffers()
    {
        user.AccountLevel.SubscribeOnChange(Lifetime, level => levelUpTrigger = triggerOffers.IsOfferedAtLevel(level));
        serverChanges.OnServerChanges.Subscribe(Lifetime, flags => haveNewTriggerOffer |= flags.HasFlag(NotifyFlags.NewTriggerOffer));
        campaign.OnLocationOpened.Subscribe(Lifetime, bank.OnStageChanged.Fire);
    }

    /// <summary>Goods that come while the player fights are shown in the next menu.</summary>
    void WatchLateGoods()
    {
        lateGoods.OnArrived.Subscribe(Lifetime, () => RunOnceInMenu(Lifetime.DefineNested(), ShowLateGoods));
        // Covers goods that came before the subscription above. Each call gets a wait of its own,
        // since RunOnceInMenu ends the one that it is given; if several are pending, the first
        // empties the list and the others find nothing.
        RunOnceInMenu(Lifetime.DefineNested(), ShowLateGoods);
    }

    void ShowLateGoods()
    {
        while (lateGoods.Take(out var goods)) uiConfig.LateGoodsPopup.Open(new LateGoodsPopupData(goods));
    }

    void ShowOffers()
    {
        if (!bank.CanShowSpecialOfferPopup || !bank.HasAvailableSpecialOffer) return;

        Insert(uiConfig.SpecialOfferPopup, new SpecialOfferPopupData { AutoOpen = true });
        bank.NotifyOnSpecialOfferShown();
    }

    void ShowTriggerOffersOnStart() => InsertTriggerOffers(isTriggered: false, LocationTriggerOffer.Window);

    void ShowTriggerOffers(Action onReady)
    {
        // An offer for finishing chapter 2 fits once the progress stands at chapter 3. This step
        // must run before ShowNewMission, which clears showNewLocation.
        var isForChapter = showNewLocation
            && triggerOffers.TriggerDescriptors.Exists(offer => offer.Type == TriggerType.ChapterComplete && offer.Chapter + 1 == (int)Progress.ChapterId);
        if (!haveNewTriggerOffer || !(isForChapter || levelUpTrigger))
        {
            onReady();
            return;
        }

        // Hangs on the stay in the menu: if the player leaves first, neither Show nor onReady is
        // called.
        var wait = stay.Lifetime.DefineNested();
        triggerOffers.OnTriggerOffersChanged.Subscribe(wait.Lifetime, Check);
        timers.Delay(wait.Lifetime, TriggerOfferWaitSeconds, Show);
        Check();

        void Check()
        {
            if (triggerOffers.AllTriggerOffers.Exists(offer => offer.IsNew)) Show();
        }

        // Reached by a new offer or by the timer, whichever is first; ending the wait stops the
        // other. After a timeout it still inserts what offers there are, and clearing the flag
        // spares the next return the same wait.
        void Show()
        {
            wait.Terminate();
            haveNewTriggerOffer = false;
            InsertTriggerOffers(isTriggered: true, LocationTriggerOffer.Trigger);
            onReady();
        }
    }

    void InsertTriggerOffers(bool isTriggered, LocationTriggerOffer location)
    {
        if (!triggerOffers.CanShowTriggerOffer) return;

        var data = new TriggeredOfferWindowData { TriggerOpening = isTriggered, AutoOpen = true, LocationTriggerOffer = location };
        Insert(uiConfig.TriggeredOfferView(triggerOffers.TriggerOffersCount), data);
    }
}
