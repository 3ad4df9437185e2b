using Game.Analytics;
using Game.Net;
using Game.Shop;
using Game.UI.Base.Components;
using Platform;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>Energy in two ways, side by side: for a video, and the first pack for crystals.</summary>
public sealed class BuyEnergyPopup : UIView
{
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly PurchaseController purchases = null!;
    [Inject] readonly RewardedVideoController videos = null!;
    [Inject] readonly VideoClaimController videoClaims = null!;
    [Inject] readonly UserCrystalController crystals = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly Events events = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly PurchaseProductAnalyticsController reports = null!;

    public string FullEnergyAmount => AmountOf(ForCrystals);
    public Price FullEnergyCost => Price.Crystals(ForCrystals?.CrystalCost ?? 0, user.Crystal.Current);
    public string EnergyAmount => AmountOf(ForVideo);
    public bool NetworkIsEnabled => rpc.Connected;
    public bool EnableButtonWatch => bank.AddIsAvailable(AdAction.GetEnergy);
    public bool StateButtonWatchVideo => EnableButtonWatch && videos.HaveCachedRewardedVideo;
    public bool EnableTimer => rpc.Connected && !EnableButtonWatch;
    public string? TimerText => timers.GetTimerValueInString(TypeFormatTime.Hours, TimerKind.VideoForEnergy, shortFormat: true);

    EnergyOfferDescriptor? ForCrystals => bank.EnergyOfferDescriptors.Find(offer => offer.Type == PaymentType.Crystals);
    EnergyOfferDescriptor? ForVideo => bank.EnergyOfferDescriptors.Find(offer => offer.Type == PaymentType.Ad);

    public void BuyMoreEnergyForCrystal()
    {
        if (!purchases.CheckConnected() || ForCrystals is not { } offer)
            return;

        if (crystals.CheckEnoughCount(offer.CrystalCost))
        {
            Buy(offer);
            return;
        }

        reports.SetPurchaseTriggerType(PurchaseTriggerType.buy_energy, $"{user.Energy.Current}");
        CloseSelf();
    }

    public void RegenEnergyForWatchVideo()
    {
        if (!StateButtonWatchVideo || !videos.AdIsAvailable(AdAction.GetEnergy) || ForVideo is not { } offer)
            return;

        videos.ShowRewardedVideo(RewardedVideoPlacement.ReceiveEnergy, Lifetime, text =>
        {
            Log.Write(LogType.Log, $"Rewarded video success with params: {text}");
            ActivateSpinner();
            videoClaims.Request(new EnergyOfferPurchaseRequest { OfferDescriptorId = offer.Id }).Subscribe(result =>
            {
                if (result.IsSuccess)
                    CloseSelf();
                else
                    ResetSpinner();
            });
        });
    }

    protected override void Build(UiRect root)
    {
        var cards = root.AddPopup(() => ScriptLocalization.InsufEnergyTitle).Body.AddGrid(2, 400, 480, spacing: 30);
        var video = AddCard("epic", "pack/energy-1");
        video.AddText(() => EnergyAmount, Theme.Title).AlongTop(250, 80);
        video.AddPriceButton(() => Price.Advert, RegenEnergyForWatchVideo, color: EButtonColor.Green)
            .AlongBottom(24, 116, margin: 26).EnableIf(() => StateButtonWatchVideo && !SpinnerActive).ShowIf(() => !EnableTimer);
        video.AddTimerPill(() => TimerText).AlongBottom(24, 116).ShowIf(() => EnableTimer);

        var pack = AddCard("uncommon", "pack/energy-2");
        pack.AddText(() => FullEnergyAmount, Theme.Title).AlongTop(250, 80);
        pack.AddPriceButton(() => FullEnergyCost, BuyMoreEnergyForCrystal).AlongBottom(24, 116, margin: 26).EnableIf(() => NetworkIsEnabled && !SpinnerActive);

        UiRect AddCard(string material, string picture)
        {
            var card = cards.AddPicture($"shop/card-{material}").Rect;
            card.AddIcon(picture, 200, 144, 230);
            return card;
        }
    }

    protected override void OnOpen()
    {
        rpc.OnNetworkStateChanged.Subscribe(Lifetime, _ => RebindAll());
        user.Crystal.SubscribeOnChange(Lifetime, _ => RebindAll());
        bank.UpdateVideoForEnergy.Subscribe(Lifetime, RebindAll);
        bank.OnAdvertisingOfferChanged.Subscribe(Lifetime, (_, _) => RebindAll());
        events.OnPause.Subscribe(Lifetime, _ => RebindAll());
    }

    string AmountOf(EnergyOfferDescriptor? offer) => offer != null && bank.GetLoot(offer.BundleGroup) is [var loot, ..] ? $"x{loot.Amount}" : "";

    void Buy(EnergyOfferDescriptor offer)
    {
        ActivateSpinner();
        purchases.BuyEnegryOffer(offer.Id, CloseSelf, _ => ResetSpinner());
    }
}
