using Game.Net;
using Game.Shop;
using Game.Utils.Extensions;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>Four things for a video each. The first that is not cooling down is featured, or else the chest, which a key may still open.</summary>
public class AdvertisingTab : ATab
{
    const float SmallWidth = 234, SmallHeight = 330;

    static readonly AdAction[] actions = [AdAction.OpenChest, AdAction.GetGold, AdAction.GetCrystals, AdAction.GetEnergy];

    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly GameSettingsCache settingsCache = null!;
    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly ToastController toasts = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserCampaignController campaign = null!;

    public AdAction ActiveAdvertisingOfferType { get; private set; }

    public bool IsChestKeyAvailable => user.CommonKey.Current > 0;
    public bool IsChestForKey => IsForKey(ActiveAdvertisingOfferType);
    public bool IsTimerActive => ShowsTimer(ActiveAdvertisingOfferType);
    public string ActiveTimerText => TimerText(ActiveAdvertisingOfferType);
    public Sprite ActiveIcon => Sprite.Of(PictureOf(ActiveAdvertisingOfferType));
    public string ActiveTitle =>
        ActiveAdvertisingOfferType == AdAction.OpenChest ? ChestType.Common.GetLocalizedName() : $"+{FullAmount(ActiveAdvertisingOfferType)}";
    public string ActiveNote =>
        IsChestForKey ? ScriptLocalization.Bank_KeyText : IsTimerActive ? ScriptLocalization.Bank_WatchedAll : ScriptLocalization.Bank_WatchText;

    public bool EnableAdByKind(AdAction action) => bank.AddIsAvailable(action);
    public string TimerText(AdAction action) => timers.GetTimerValueInString(TypeFormatTime.Days, action.ToTimerKind(), shortFormat: true) ?? "";

    public string FullAmount(AdAction action) =>
        OfferOf(action) is { } offer && settingsCache.GetLootWithCoefficientByBundle(offer.BundleGroup) is [var loot, ..] ? $"{loot.Amount}" : "";

    public override void UpdateView() => SetActiveAdd();

    public void SetActiveAdd()
    {
        if (Lifetime is not { IsTerminated: false })
            return;

        ActiveAdvertisingOfferType = actions.FirstOrDefault(action => !IsCoolingDown(action), AdAction.OpenChest);
        MakeBindReadyAndRebindAll();
    }

    public void GetActiveOfferForAds() => GetOfferForAds(ActiveAdvertisingOfferType);

    public void GetOfferForAds(AdAction action)
    {
        if (IsTimerActive || OfferOf(action) is not { } offer)
            return;

        if (offer is not ChestOfferDescriptor chest)
            bank.BuyAdvertisingOffer(action, offer, _ => SetActiveAdd());
        else if (IsChestKeyAvailable)
            bank.OpenChest(chest, chest, isOpeningWithKey: false);
        else
            bank.OpenChestForAdd(chest);
    }

    public void ShowToastMessage(AdAction action) => toasts.Show($"{ScriptLocalization.time_left} {TimerText(action)}");

    protected override void Build(UiRect root)
    {
        root.AsShopSection(EButtonColor.Violet, () => ScriptLocalization.Bank_Free);
        var featured = root.AddPart("Featured").PreferredSize(height: 330).AddPicture("shop/card-epic").Anchor(Alignment.Centre, 0, 0, 1008, 330).Rect;
        featured.AddShowpiece(() => ActiveIcon, 240).CentreAt(200, 165, 240);
        featured.AddText(() => ActiveTitle, Theme.Title).Place(380, 28, 590, 80);
        featured.AddText(() => ActiveNote, Theme.Label).Place(380, 108, 590, 50);
        featured.AddPriceButton(() => PriceOf(ActiveAdvertisingOfferType), GetActiveOfferForAds, color: EButtonColor.Green)
            .Place(465, 174, 420, 124).EnableIf(() => CanTake(ActiveAdvertisingOfferType)).ShowIf(() => !IsTimerActive);
        featured.AddTimerPill(() => ActiveTimerText).Place(465, 174, 420, 124).ShowIf(() => IsTimerActive);

        var row = root.AddGrid(actions.Length, SmallWidth, SmallHeight, ShopPieces.CardGap);
        foreach (var action in actions)
            AddCard(row.AddPart($"{action}"), action);
    }

    protected override void OnLifetimeInitialized()
    {
        bank.OnAdvertisingOfferChanged.Subscribe(Lifetime!, (_, _) => SetActiveAdd());
        bank.OnChangeChestOffers.Subscribe(Lifetime!, SetActiveAdd);
        timers.OnTimerIsOver.Subscribe(Lifetime!, (_, _) => SetActiveAdd());
        user.CommonKey.SubscribeOnChange(Lifetime!, _ => SetActiveAdd());
        rpc.OnNetworkStateChanged.Subscribe(Lifetime!, _ => RebindAll());
        campaign.OnCampaignChanged.Subscribe(Lifetime!, RebindAll);
        SetActiveAdd();
    }

    static string PictureOf(AdAction action) => action switch
    {
        AdAction.GetGold => "pack/gold-1",
        AdAction.GetCrystals => "pack/crystal-1",
        AdAction.GetEnergy => "pack/energy-1",
        _ => "shop/chest-common",
    };

    void AddCard(UiRect card, AdAction action)
    {
        card.AddShelfCard("epic");
        card.AddIcon(PictureOf(action), SmallWidth / 2, 100, 150);
        card.AddText(() => FullAmount(action), Theme.Heading).AlongTop(162, 56, margin: 16);
        card.AddPriceButton(() => PriceOf(action) with { Text = IsForKey(action) ? "1" : "" }, () => GetOfferForAds(action), color: EButtonColor.Green)
            .AlongBottom(18, 92, margin: 20).EnableIf(() => CanTake(action)).ShowIf(() => !ShowsTimer(action));
        var wait = card.AddPart("Wait").AlongBottom(18, 92, margin: 14).ShowIf(() => ShowsTimer(action));
        wait.AddPicture("bar/pill").Fill(0, 14, 0, 14).Rect.AddText(() => TimerText(action), Theme.Label).Fill(14, 0, 14).EverySecond();
        wait.OnTap(() => ShowToastMessage(action));
    }

    bool IsCoolingDown(AdAction action) => timers.GetTimerInfo(action.ToTimerKind()).Any();
    bool IsForKey(AdAction action) => action == AdAction.OpenChest && IsChestKeyAvailable;
    bool CanTake(AdAction action) => IsForKey(action) || EnableAdByKind(action);
    bool ShowsTimer(AdAction action) => IsCoolingDown(action) && !IsForKey(action);
    Price PriceOf(AdAction action) => IsForKey(action) ? Price.Key(ChestType.Common, user.CommonKey.Current) : Price.Advert;

    OfferDescriptor? OfferOf(AdAction action) => action switch
    {
        AdAction.OpenChest => bank.ChestOfferDescriptors.Find(offer => offer.IsAd(settings)),
        AdAction.GetEnergy => bank.EnergyOfferDescriptors.Find(offer => offer.Type == PaymentType.Ad),
        _ => bank.MarketOfferDescriptors.Find(offer => offer.PaymentType == PaymentType.Ad
            && bank.GetLoot(offer.BundleGroup)?.Any(loot => loot.Type == (action == AdAction.GetGold ? LootItemType.Gold : LootItemType.Crystal)) == true),
    };
}

/// <summary>The featured advert alone, among the buttons of the play page.</summary>
public sealed class AdvertisingStrip : AdvertisingTab, IHudComponent
{
    const float Width = 124;

    public string Caption => IsTimerActive ? ActiveTimerText : IsChestForKey ? ScriptLocalization.ShopChestOpen_Button : ScriptLocalization.Button_Free;

    public void Initialize(Lifetime lifetime) => SetLifetime(lifetime, updateOnEnable: true);

    protected override void Build(UiRect root)
    {
        root.DefaultSize(Width, 140).OnTap(OnClick);
        var tile = root.AddPicture("panel/tile").Place(0, 0, Width, Width).Rect;
        tile.AddPicture(() => ActiveIcon).CentreAt(Width / 2, 54, 100).MuteIf(() => IsTimerActive);
        tile.AddIcon("currency/advert", Width - 12, 10, 56).ShowIf(() => !IsTimerActive && !IsChestForKey);
        root.AddText(() => Caption, Theme.Label).Place(-22, 92, Width + 44, 50).EverySecond();
    }

    void OnClick()
    {
        if (IsTimerActive)
            ShowToastMessage(ActiveAdvertisingOfferType);
        else
            GetActiveOfferForAds();
    }
}
