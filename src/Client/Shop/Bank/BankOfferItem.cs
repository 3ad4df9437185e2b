using Game.Net;
using Game.Shop;
using Game.UI.Presets;
using Game.Utils.ExtensionMethods;
using Platform;
using Settings.Game.Entity;
using Settings.Game.Enums;

namespace Game.UI.Views;

/// <summary>The card of one pack.</summary>
public sealed class BankOfferItem : APropertyBindableBehaviour
{
    public const float Height = 460;

    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly BankIconPreset icons = null!;
    [Inject] readonly GameSettingsCache settingsCache = null!;
    [Inject] readonly PurchaseController purchases = null!;
    [Inject] readonly UserModel user = null!;

    OfferData data = null!;
    LootDescriptor? loot;
    Action<BankOfferItem> onBuy = null!;

    public OfferDescriptor Offer => data.Offer;
    public BankItemType BankItemType => data.Type;
    public string Definition => loot == null ? "" : ScriptLocalization.Get(AnalyticsName);
    public string Count => (loot?.Amount ?? 0).ToCommaString();
    public bool ButtonIsEnable => rpc.Connected;

    /// <summary>Also the term of its name.</summary>
    public string AnalyticsName => loot?.Type switch
    {
        LootItemType.Gold => $"ShopGold_pack{data.Index}",
        LootItemType.Crystal => $"ShopCrystals_pack_{data.Index:D2}",
        var type => $"Shop{type}_pack_{data.Index:D2}",
    };

    /// <summary>A pack beyond the pictures shows its currency.</summary>
    public Sprite? Icon => loot == null ? null
        : (Enum.TryParse($"{loot.Type}Pack{data.Index}", out BankIconType pack) ? icons.GetSprite(pack) : icons.GetSprite(loot.Type)).FirstOrDefault();

    public Price Price => Offer switch
    {
        RegularOfferDescriptor pack => Price.Money(purchases.GetPriceText(pack.ProductDescriptorId)),
        MarketOfferDescriptor gold => Price.Crystals(gold.Cost, user.Crystal.Current),
        EnergyOfferDescriptor energy => Price.Crystals(energy.CrystalCost, user.Crystal.Current),
        _ => Price.Money("!Price"),
    };

    Sprite Card => Sprite.Of("shop/card-" + Offer switch { RegularOfferDescriptor => "rare", MarketOfferDescriptor => "legendary", _ => "uncommon" });

    public void InitOffer(OfferData offer, Action<BankOfferItem> buy)
    {
        data = offer;
        onBuy = buy;
        loot = settingsCache.GetLootWithCoefficientByBundle(offer.Offer.BundleGroup)?.FirstOrDefault();
        Object.Name = AnalyticsName;
        MakeBindReadyAndRebindAll();
    }

    public void Click()
    {
        if (loot != null)
            onBuy(this);
    }

    protected override void Build(UiRect root)
    {
        root.AddShelfCard("rare").Bind(() => Card);
        root.AddRays(Theme.Cream, count: 12).Anchor(Alignment.Top, 0, 20, 300, 300).ShowIf(() => BankItemType != BankItemType.Original);
        root.AddText(() => Definition, Theme.Label).AlongTop(24, 46, margin: 22);
        root.AddPicture(() => Icon).Anchor(Alignment.Top, 0, 68, 230, 210);
        root.AddText(() => Count, Theme.Title with { Size = 56 }).AlongTop(262, 70, margin: 22);
        root.AddPriceButton(() => Price, Click).AlongBottom(20, 102, margin: 22).EnableIf(() => ButtonIsEnable);
        AddMark(EButtonColor.Violet, () => ScriptLocalization.Bank_Popular).ShowIf(() => BankItemType == BankItemType.Popular);
        AddMark(EButtonColor.Red, () => ScriptLocalization.Bank_Best).ShowIf(() => BankItemType == BankItemType.Best);

        UiRect AddMark(EButtonColor color, Func<string> text) =>
            (UiRect)root.AddBadge(color.Material(), "", ShopPieces.CardWidth / 2, -8).Bind(text, $"{nameof(BankItemType)}").Transform.Parent!;
    }
}
