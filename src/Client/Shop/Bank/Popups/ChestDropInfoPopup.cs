using Game.Shop;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Utils.ExtensionMethods;
using Game.Utils.Extensions;
using Platform;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Game.UI.Views;

public sealed class ChestDropInfoPopupData : UIData;

/// <summary>For each chest, how likely each rarity is.</summary>
public sealed class ChestDropInfoPopup : UIView<ChestDropInfoPopupData>
{
    [Inject] readonly BankOffersController bank = null!;

    readonly List<ChestDropInfoPopupItem> chests = [];

    protected override void Build(UiRect root)
    {
        var rows = root.AddPopup(() => ScriptLocalization.ChestDrop_Title).Body.AddColumn(14);
        foreach (var type in ChestBankTab.Kinds)
            chests.Add(rows.AddPart(new ChestDropInfoPopupItem { ChestType = type }));
    }

    protected override void OnOpen()
    {
        foreach (var chest in chests)
        {
            var offer = bank.ChestOfferDescriptors.Find(row => row.Type == chest.ChestType);
            if (offer != null && bank.GetLoot(offer.BundleGroup) is { } loot)
                chest.Init(loot, Lifetime);
            else
                chest.Object.Active = false;
        }
    }
}

public sealed class ChestDropInfoPopupItem : APropertyBindableBehaviour
{
    const float PictureSize = 160;

    /// <summary>A figure's lines don't get thinner in a small picture, so it is drawn larger than it shows.</summary>
    const float PreviewScale = 2;

    static readonly System.Numerics.Vector3 previewOffset = new(-500, 0, 0);

    RawImageObjectSetter? preview;

    public ChestType ChestType { get; init; }
    public string ChestName => ChestType.GetLocalizedName();
    public string ChestDescription => ChestType.GetLocalizedDesc();

    /// <summary>The per cent of each rarity, as the server draws them: by its share of the weights.</summary>
    public SortedDictionary<EquipmentItemRarity, double> Chances { get; } = [];

    public void Init(LootDescriptor[] loot, Lifetime lifetime)
    {
        foreach (var rarity in loot.GroupBy(row => row.Rarity))
            Chances[rarity.Key] = 100.0 * rarity.Sum(row => row.Weight) / loot.Sum(row => row.Weight);
        preview?.Init(lifetime, () => (preview.ObjectController as ChestsHelperComponent)?.CreateChest(ChestType, previewOffset));
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        var row = root.AsListRow(height: 232);
        if (ChestType == ChestType.Mythic)
        {
            var frame = row.AddPart("Preview").PreferredSize(PictureSize, PictureSize);
            preview = ChestsHelperComponent.AddPreview(frame).Anchor(Alignment.Centre, 0, 0, PictureSize * PreviewScale, PictureSize * PreviewScale);
            preview.Transform.LocalScale = new(1 / PreviewScale);
        }
        else
            row.AddPicture($"shop/chest-{ChestType.Material()}").PreferredSize(PictureSize, PictureSize).KeepsAspect = true;

        var column = row.AddRowTitle(() => ChestName);
        column.AddText(() => ChestDescription, Theme.Note, Alignment.Left).PreferredSize(height: 34);
        var chances = column.AddRow(10).PreferredSize(height: 104);
        foreach (var rarity in Enum.GetValues<EquipmentItemRarity>().Where(rarity => rarity <= EquipmentItemRarity.Mythic))
        {
            var kind = rarity.ToRarityKind();
            var plate = chances.AddPicture($"shop/card-{kind.Material()}").PreferredSize(202).ShowIf(() => Chances.ContainsKey(rarity)).Rect;
            plate.AddText(() => FormattableString.Invariant($"{Chances.GetValueOrDefault(rarity):0.#}<size=32>%</size>"), Theme.Heading).AlongTop(8, 54);
            plate.AddText(() => kind.LocalizedName(), Theme.Mark with { Size = 24 }).AlongTop(56, 34, margin: 14);
        }
    }
}
