using Game.Net;
using Game.Shop;
using Game.Utils.ExtensionMethods;
using Platform;
using Settings.Game.Entity;

namespace Game.UI.Views;

/// <summary>One lot of the special offer. The later it stands in the list, the richer it looks.</summary>
public sealed class SpecialOfferLotPanel : ALifetimeInitializeBindableBehaviour
{
    static readonly (string Card, string Picture)[] looks = [("rare", "pack/crystal-3"), ("epic", "pack/crystal-5"), ("legendary", "pack/crystal-6")];

    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly PurchaseController purchases = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly UIHudEffectBlocker hudEffects = null!;
    [Inject] readonly LootBagDtoToLootDescriptorConverter toLoot = null!;

    SpecialOfferLotDescriptor lot = null!;
    (string Card, string Picture) look;

    public string Title => ScriptLocalization.Get($"SpecialLot_{lot.Id}");
    public string ShopDiscountValue => $"{lot.ProfitPercent}<size=36>%</size>";
    public Price Price => Price.Money(purchases.GetPriceText(lot.ProductDescriptorId));
    public bool IsButtonActive => !bank.SpecialOfferPurchasingState;
    public List<LootDescriptor> LootCollection => [.. toLoot.Convert(bank.FindLotData(lot)?.LootBag)];

    public void Init(Lifetime lifetime, SpecialOfferLotDescriptor shown, int index)
    {
        SetLifetime(lifetime);
        lot = shown;
        look = looks[Math.Clamp(index, 0, looks.Length - 1)];
        MakeBindReadyAndRebindAll();
    }

    public void OnClickBuyOffer()
    {
        if (!purchases.CheckConnected())
            return;

        if (LootCollection.Exists(loot => loot.Type.IsEquipment()))
            hudEffects.Pause(true);
        bank.BuySpecialOffer(lot, bank.IdSpecialOffer);
    }

    protected override void Build(UiRect root)
    {
        root.Object.Add(new HorizontalGroup { Padding = new Margins(22, 18, 20, 24), Spacing = 8, Alignment = Alignment.Centre, Stretches = false });
        root.AddPicture("shop/card-rare").Fill().IgnoreLayout().Bind(() => Sprite.Of($"shop/card-{look.Card}"));
        root.AddShowpiece(() => Sprite.Of(look.Picture), 190);

        var column = root.AddColumn(12).PreferredSize(0, share: 1);
        column.AddText(() => Title, Theme.Heading).PreferredSize(height: 58);
        var cells = column.AddGrid(0, 114, 114, spacing: 8, centresLastRow: true);
        cells.Object.Get<CustomGridLayoutGroup>()!.constraint = CustomGridLayoutGroup.Constraint.Flexible;
        cells.BindList(() => LootCollection, (OfferLootItem cell, LootDescriptor loot) =>
        {
            cell.EnableEffect = false;
            cell.Init(Lifetime!, loot);
        });
        column.AddPart("Buy").PreferredSize(height: 104).AddPriceButton(() => Price, OnClickBuyOffer)
            .Anchor(Alignment.Centre, 0, 0, 340, 104).EnableIf(() => IsButtonActive);
        root.AddSticker(() => $"-{ShopDiscountValue}").Anchor(Alignment.BottomRight, 4, 6, 140, 140);
    }

    protected override void OnLifetimeInitialized()
    {
        bank.OnSpecialOfferPurchasing.Subscribe(Lifetime!, _ => RaisePropertyChanged(nameof(IsButtonActive)));
        rpc.OnNetworkStateChanged.Subscribe(Lifetime!, _ => RaisePropertyChanged(nameof(IsButtonActive)));
    }
}
