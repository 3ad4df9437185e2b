using Game.Analytics;
using Game.Net;
using Game.Shop;
using Game.UI.Base.Components;
using Platform;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Game.UI.Views;

public enum TypeBankTab { Crystal = 0, Gold = 1, Energy = 2 }

public enum BankItemType { Original = 0, Popular = 1, Best = 2 }

/// <param name="Index">Its place on the shelf, from 1.</param>
public sealed record OfferData(OfferDescriptor Offer, int Index, BankItemType Type);

/// <summary>The packs of one currency: crystals for money, gold and energy for crystals. A <see cref="NextBattlePanel"/> stands above the energy.</summary>
public sealed class CurrencyBankTab : ATab
{
    /// <summary>The pack of about this many dollars is called popular.</summary>
    const int PopularPriceTier = 10;

    [Inject] readonly PurchaseController purchases = null!;
    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly IAPController store = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly UIRoots roots = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly UserCrystalController crystals = null!;
    [Inject] readonly PurchaseProductAnalyticsController reports = null!;

    BankWindowData? cause;
    NextBattlePanel? nextBattle;

    public TypeBankTab BankTabType { get; init; }

    public string Title => BankTabType switch
    {
        TypeBankTab.Crystal => ScriptLocalization.Bank_Crystals,
        TypeBankTab.Gold => ScriptLocalization.Bank_Gold,
        _ => ScriptLocalization.Bank_Energy,
    };

    public List<OfferData> Offers => BankTabType switch
    {
        TypeBankTab.Crystal => ToOfferData(bank.RegularOfferDescriptors),
        TypeBankTab.Gold => ToOfferData(bank.MarketOfferDescriptors.FindAll(offer => offer.PaymentType != PaymentType.Ad && !HasAvatar(offer))),
        _ => ToOfferData(bank.EnergyOfferDescriptors.FindAll(offer => offer.Type != PaymentType.Ad)),
    };

    /// <summary>The next purchase of crystals is reported with this cause.</summary>
    public void InitAnalyticData(BankWindowData? data) => cause = data;

    protected override void Build(UiRect root)
    {
        EButtonColor[] colors = [EButtonColor.Blue, EButtonColor.Gold, EButtonColor.Green];
        var section = root.AsShopSection(colors[(int)BankTabType], () => Title);
        if (BankTabType == TypeBankTab.Energy)
            nextBattle = section.AddPart<NextBattlePanel>();
        section.AddShelves(BankOfferItem.Height)
            .BindList(() => Offers, (BankOfferItem item, OfferData offer) => item.InitOffer(offer, Purchase));
    }

    protected override void OnLifetimeInitialized()
    {
        nextBattle?.SetLifetime(Lifetime!);
        store.OnIAPInitialized.Subscribe(Lifetime!, RebindAll);
        rpc.OnNetworkStateChanged.Subscribe(Lifetime!, _ => RebindAll());
        user.Crystal.SubscribeOnChange(Lifetime!, _ => RebindAll());
        campaign.OnCampaignChanged.Subscribe(Lifetime!, RebindAll);
        MakeBindReadyAndRebindAll();
    }

    bool HasAvatar(OfferDescriptor offer) => bank.GetLoot(offer.BundleGroup)?.Any(loot => loot.Avatar != null) == true;

    List<OfferData> ToOfferData(IReadOnlyList<OfferDescriptor> offers) => [.. offers.Select((offer, index) => new OfferData(offer, index + 1,
        offer is RegularOfferDescriptor pack && Math.Round(bank.PriceInDollarRegularOffer(pack)) == PopularPriceTier ? BankItemType.Popular
        : index == offers.Count - 1 ? BankItemType.Best
        : BankItemType.Original))];

    void Purchase(BankOfferItem item)
    {
        if (!purchases.CheckConnected())
            return;

        if (item.Offer is RegularOfferDescriptor pack)
            PurchaseRegularOffer(pack);
        else if (item.Offer is MarketOfferDescriptor gold)
            PurchaseMarketOffer(item, gold);
        else if (item.Offer is EnergyOfferDescriptor energy)
            PurchaseEnergyOffer(item, energy);
    }

    void PurchaseRegularOffer(RegularOfferDescriptor offer)
    {
        if (cause is { placementId: not BankOpenPlacementIds.None })
        {
            var trigger = cause.placementId == BankOpenPlacementIds.UpgradeEquipment
                ? PurchaseTriggerType.buy_coins_to_upgrade_equip
                : PurchaseTriggerType.buy_coins_to_updgrade_talents;
            reports.SetPurchaseTriggerType(trigger, cause.triggerId);
            cause.placementId = BankOpenPlacementIds.None;
        }

        purchases.BuyRegularOffer(offer);
    }

    void PurchaseMarketOffer(BankOfferItem item, MarketOfferDescriptor offer) =>
        Confirm(item, offer.Cost, PurchaseTriggerType.buy_coins, ScriptLocalization.InsufCoinsTitle, ScriptLocalization.InsufCoinsText, () =>
        {
            reports.SetPurchaseTriggerType(PurchaseTriggerType.bank_buy_coins, item.AnalyticsName);
            purchases.BuyMarketOffer(offer.Id, AllowTouches, _ => AllowTouches());
        });

    void PurchaseEnergyOffer(BankOfferItem item, EnergyOfferDescriptor offer) =>
        Confirm(item, offer.CrystalCost, PurchaseTriggerType.buy_energy, ScriptLocalization.InsufEnergyTitle, ScriptLocalization.InsufEnergyText, () =>
            purchases.BuyEnegryOffer(offer.Id, AllowTouches, _ => AllowTouches()));

    void Confirm(BankOfferItem item, int cost, PurchaseTriggerType whenLacking, string title, string description, Action buy)
    {
        if (!crystals.CheckEnoughCount(cost))
        {
            reports.SetPurchaseTriggerType(whenLacking, item.AnalyticsName);
            return;
        }

        uiConfig.BuyMoreCoinsPopup.Open(new BuyConfirmPopupData
        {
            Title = title,
            Description = description,
            CrystalCount = cost,
            Icon = item.Icon,
            Amount = item.Count,
            Buy = () =>
            {
                roots.EventSystem.enabled = false;
                buy();
            },
        });
    }

    void AllowTouches() => roots.EventSystem.enabled = true;
}
