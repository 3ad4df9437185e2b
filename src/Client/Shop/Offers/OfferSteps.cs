using Game.Shop;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>The special offer, once in a run.</summary>
public sealed class ShowOffers : LobbyStep
{
    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly UserCampaignController campaign = null!;

    protected override void OnInitialize() => campaign.OnLocationOpened.Subscribe(Lifetime, bank.OnStageChanged.Fire);

    protected override void Show()
    {
        if (!bank.CanShowSpecialOfferPopup || !bank.HasAvailableSpecialOffer)
            return;

        Queue.Insert(Views.SpecialOfferPopup, new SpecialOfferPopupData { AutoOpen = true });
        bank.NotifyOnSpecialOfferShown();
    }
}

public abstract class TriggerOfferStep : LobbyStep
{
    [field: Inject] protected TriggeredOfferController TriggerOffers { get; } = null!;

    protected void Insert(bool isTriggered, LocationTriggerOffer location)
    {
        if (!TriggerOffers.CanShowTriggerOffer)
            return;

        var data = new TriggeredOfferWindowData { TriggerOpening = isTriggered, AutoOpen = true, LocationTriggerOffer = location };
        Queue.Insert(Views.TriggeredOfferView(TriggerOffers.TriggerOffersCount), data);
    }
}

public sealed class ShowTriggerOffersOnStart : TriggerOfferStep
{
    protected override void Show() => Insert(isTriggered: false, LocationTriggerOffer.Window);
}

/// <summary>The offer that a new chapter or level has brought. The server announces it, and sends it a little later.</summary>
public sealed class ShowTriggerOffers : TriggerOfferStep
{
    /// <summary>The other popups wait this long for an offer that the server has announced.</summary>
    const float TriggerOfferWaitSeconds = 5;

    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly ServerChangesController serverChanges = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly ShowNewChapter newChapter = null!;

    bool haveNewTriggerOffer, levelUpTrigger;

    public override void Run(Action onReady)
    {
        var chapter = (int)campaign.CampaignProgress.ChapterId;
        var isForChapter = newChapter.IsDue
            && TriggerOffers.TriggerDescriptors.Exists(offer => offer.Type == TriggerType.ChapterComplete && offer.Chapter + 1 == chapter);
        if (!haveNewTriggerOffer || !(isForChapter || levelUpTrigger))
        {
            onReady();
            return;
        }

        var wait = Queue.Stay.DefineNested();
        TriggerOffers.OnTriggerOffersChanged.Subscribe(wait.Lifetime, Check);
        timers.Delay(wait.Lifetime, TriggerOfferWaitSeconds, End);
        Check();

        void Check()
        {
            if (TriggerOffers.AllTriggerOffers.Exists(offer => offer.IsNew))
                End();
        }

        void End()
        {
            wait.Terminate();
            haveNewTriggerOffer = false;
            Insert(isTriggered: true, LocationTriggerOffer.Trigger);
            onReady();
        }
    }

    protected override void OnInitialize()
    {
        user.AccountLevel.SubscribeOnChange(Lifetime, level => levelUpTrigger = TriggerOffers.IsOfferedAtLevel(level));
        serverChanges.OnServerChanges.Subscribe(Lifetime, flags => haveNewTriggerOffer |= flags.HasFlag(NotifyFlags.NewTriggerOffer));
    }
}
