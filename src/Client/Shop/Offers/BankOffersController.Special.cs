using Game.Net;
using Game.UI;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;
using Shared.Types.Dtos;

namespace Game.Shop;

// The special offer: a few lots for real money that the server composes and replaces from time to time.
public sealed partial class BankOffersController
{
    const int EndlessDays = 1000;

    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UIHudEffectBlocker hudEffects = null!;

    Signal onChangeSpecialOffers = null!, onSpecialOffersInited = null!;
    Signal<bool> onActivitySpecialOffers = null!, onSpecialOfferPurchasing = null!;
    bool wasSpecialOfferShown;

    public ISignalSubsribe OnChangeSpecialOffers => onChangeSpecialOffers;

    /// <summary>The first check is over; the lobby's popups wait for it.</summary>
    public ISignalSubsribe OnSpecialOffersInited => onSpecialOffersInited;

    /// <summary>Fires after each check, with whether there is an offer.</summary>
    public ISignalSubsribe<bool> OnActivitySpecialOffers => onActivitySpecialOffers;

    public ISignalSubsribe<bool> OnSpecialOfferPurchasing => onSpecialOfferPurchasing;

    /// <summary>Fired when another chapter has opened; the offer is then fetched anew.</summary>
    public Signal OnStageChanged { get; private set; } = null!;

    public bool SpecialOffersInited { get; private set; }
    public bool SpecialOfferPurchasingState { get; private set; }
    public SpecialOfferDataDto? SpecialData { get; private set; }
    public int IdSpecialOffer => SpecialData?.OfferId ?? 0;

    /// <summary>The lots, bought or not, the dearest first.</summary>
    public List<SpecialOfferLotDescriptor> SpecialOffersDescriptors { get; private set; } = [];

    public int SpecialOffersCount => SpecialOffersDescriptors.Count;
    public bool HasAvailableSpecialOffer => SpecialOffersDescriptors.Exists(lot => !CheckIfPurchasedSpecialLot(lot));

    /// <summary>It opens by itself once in a run.</summary>
    public bool CanShowSpecialOfferPopup => SpecialOffersCount > 0 && !wasSpecialOfferShown;

    public bool IsSpecialOfferInfinite => SpecialData == null || (SpecialData.NextOfferUpdateTime - Clock.Utc).Days > EndlessDays;
    public bool HaveActiveTimerSpecialOffer => timers.GetTimerInfo(TimerKind.SpecialOffers).Any();
    public string? TimeLeftSpecialOfferString => TimeLeftSpecialOfferStringShort;
    public string? TimeLeftSpecialOfferStringShort => timers.GetTimerValueInString(TypeFormatTime.Days, TimerKind.SpecialOffers, shortFormat: true);

    public double PriceInDollarSpecialOffer(SpecialOfferLotDescriptor lot) => purchases.GetPriceInDollar(lot.ProductDescriptorId);

    public void NotifyOnSpecialOfferShown() => wasSpecialOfferShown = true;

    /// <summary>What the server has put into a lot; none when the offer has no such lot.</summary>
    public SpecialOfferLotDataDto? FindLotData(SpecialOfferLotDescriptor lot) => SpecialData?.SpecialOfferLots?.Find(data => data.SpecialOfferLotId == lot.Id);

    /// <summary>A lot that is not on offer counts as bought.</summary>
    public bool CheckIfPurchasedSpecialLot(SpecialOfferLotDescriptor lot) => FindLotData(lot)?.IsPurchased ?? true;

    public void BuySpecialOffer(SpecialOfferLotDescriptor lot, int specialOfferId, Action? onSuccess = null, Action? onFail = null)
    {
        var levelBefore = user.AccountLevel.Current;
        SetPurchasing(true);
        purchases.BuySpecialOffer(lot, specialOfferId, () =>
        {
            // Until the offer is fetched anew, the lot would stand there to be bought again.
            FindLotData(lot)?.IsPurchased = true;
            onSuccess?.Invoke();
            windows.ShowLotRewards(levelBefore);
            timers.Delay(Lifetime, BankCooldowns.Delay, RequestSpecialOffer);
            SetPurchasing(false);
            AnnounceSpecialOffer();
        }, _ =>
        {
            onFail?.Invoke();
            SetPurchasing(false);
        });
    }

    void CreateSpecialOfferSignals()
    {
        onChangeSpecialOffers = new(Lifetime);
        onSpecialOffersInited = new(Lifetime);
        onActivitySpecialOffers = new(Lifetime);
        onSpecialOfferPurchasing = new(Lifetime);
        OnStageChanged = new(Lifetime);
    }

    void SetPurchasing(bool isPurchasing)
    {
        if (!isPurchasing)
            hudEffects.Pause(false);
        SpecialOfferPurchasingState = isPurchasing;
        onSpecialOfferPurchasing.Fire(isPurchasing);
    }

    /// <summary>A new player has no offer yet. Without a connection the wait goes on: the check is made again when it is back.</summary>
    void CheckSpecialOffer()
    {
        if (user.NumberLogToShowSpecialOffers.Current < settings.Constants.NumberOfLogInsToShowSpecialOffers)
        {
            End(null);
            return;
        }

        rpc.RequestState(new SpecialOfferEnableRequest(), CheckSpecialOffer).Subscribe(result =>
        {
            if (rpc.Connected)
                End(result.Result?.SpecialOfferData);
        });

        void End(SpecialOfferDataDto? data)
        {
            ApplySpecialOffer(data);
            if (SpecialOffersInited)
                return;

            SpecialOffersInited = true;
            onSpecialOffersInited.Fire();
        }
    }

    void RequestSpecialOffer() =>
        rpc.RequestState(new SpecialOfferDataRequest(), RequestSpecialOffer).OnSuccess(answer => ApplySpecialOffer(answer.SpecialOfferData));

    void ApplySpecialOffer(SpecialOfferDataDto? data)
    {
        if (data != null)
        {
            SpecialData = data;
            var isActive = data.NextOfferUpdateTime != default;
            var lots = (isActive ? data.SpecialOfferLots ?? [] : []).Select(lot => settings.SpecialOfferLots.Find(row => row.Id == lot.SpecialOfferLotId));
            SpecialOffersDescriptors = [.. lots.OfType<SpecialOfferLotDescriptor>().OrderByDescending(PriceInDollarSpecialOffer)];
            if (!isActive || IsSpecialOfferInfinite)
                timers.ClearAllTimers(TimerKind.SpecialOffers);
            else
                cooldowns.ReplaceTimer(TimerKind.SpecialOffers, data.NextOfferUpdateTime, RequestSpecialOffer);
        }

        if (rpc.Connected)
            AnnounceSpecialOffer();
    }

    void AnnounceSpecialOffer()
    {
        onActivitySpecialOffers.Fire(SpecialOffersCount > 0);
        onChangeSpecialOffers.Fire();
    }
}
