using Game.Tutorials;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Descriptions;
using Platform;
using static Game.UserEquipmentController;

namespace Game.UI.Views;

/// <summary>An item with all that it gives, compared line by line with another if there is one. The other file upgrades it.</summary>
public sealed partial class EquipmentInfoItem : EquipmentItem
{
    public const float Height = 600;

    const float Padding = 22, StatMargin = 18, ButtonHeight = 132;

    List<ItemLevelData> lines = [], comparisonLines = [];
    EquipmentStatItem mainStat = null!;

    /// <summary>Half as wide, to stand beside another.</summary>
    public bool IsNarrow { get; init; }

    public bool CanRecycle { get; init; } = true;

    public string ItemLevel => $"{ScriptLocalization.Level_Short}{LevelInt}/{descriptor?.MaxLevel}";

    /// <summary>Says if the first line's damage is per second or per shot: the hero's own figures are per shot, and would otherwise seem to disagree.</summary>
    public string DamagePace => EquipmentType switch
    {
        EquipmentType.Weapon => ScriptLocalization.Stats_EachSecond,
        EquipmentType.Totem when lines is [{ ParameterName: var stat }, ..] && stat.Contains("DPS") => ScriptLocalization.Stats_EachSecond,
        EquipmentType.Pet => ScriptLocalization.Stats_EachShot,
        _ => "",
    };

    /// <summary>All lines but the first, which stands apart.</summary>
    public IEnumerable<ItemLevelData> EquipmentStatCollection => lines.Skip(1);

    public void Init(Lifetime lifetime, EquipmentDataWithNotif entry, EquipmentDataWithNotif? comparison)
    {
        comparisonLines = comparison == null ? [] : equipment.GetLevelData(comparison.Data);
        Init(lifetime, entry.Data, equipment.InSlot(entry.Data.ObjectId) ? EquipmentNotifKind.InSlot : default);
    }

    public override EquipmentItem Init(Lifetime lifetime, EquipmentData? item, EquipmentNotifKind notifKind = EquipmentNotifKind.None)
    {
        ReadStats(item);
        return base.Init(lifetime, item, notifKind);
    }

    public void RecycleEquipment() => uiConfig.EquipmentRecyclePopup.Open(new EquipmentRecyclePopupData(EquipmentData));

    protected override void Build(UiRect root)
    {
        ShowLevel = false;
        root.DefaultSize(900, Height).AddPanel("row/plain").Fill();
        BuildHead(root.AddPart("Head").AlongTop(Padding, 156, Padding));

        var stats = root.AddPicture("panel/well").Fill(Padding - 6, 194, Padding - 6, ButtonHeight + 2 * Padding - 6).Rect;
        mainStat = stats.AddPart(new EquipmentStatItem { FontSize = IsNarrow ? 32 : 36, ValueFontSize = 42 }).AlongTop(8, 58, StatMargin);

        if (!IsNarrow)
            stats.AddText(() => DamagePace, Theme.Note with { Size = 26 }, Alignment.Right).Tinted(Colour.White.Fade(0.7f)).AlongTop(8, 58, StatMargin);

        // An upgrade makes it spring up, from its first word and not from the middle of the line.
        var line = (UiRect)mainStat.Transform;
        line.Pivot = new(0, 0.5f);
        line.Anchored = line.Anchored with { X = StatMargin };
        stats.AddColumn(0).Fill(StatMargin, 68, StatMargin)
            .BindList(() => EquipmentStatCollection, (EquipmentStatItem cell, ItemLevelData line) => ShowLine(cell, line));
        if (IsNarrow)
            stats.AddText(() => Description, Theme.Note with { Size = 26 }, Alignment.TopLeft, wraps: true)
                .Tinted(Colour.White.Fade(0.7f)).AlongBottom(10, 72, StatMargin);

        BuildButtons(root.AddRow(IsNarrow ? 14 : 24, Alignment.Centre).AlongBottom(Padding, ButtonHeight, Padding));
    }

    void BuildHead(UiRect head)
    {
        AddCard(head).Anchor(Alignment.Left, 0, 0, 150, 156);
        var words = head.AddColumn(0, Alignment.Left).Fill(left: 170);
        words.AddText(() => Name, IsNarrow ? Theme.Number : Theme.Heading with { Size = 50 }, Alignment.Left, wraps: IsNarrow)
            .PreferredSize(height: IsNarrow ? 92 : 64);
        if (IsNarrow)
        {
            words.AddText(() => RarityName.GetRarityColoredText(Rarity), Theme.Mark, Alignment.Left);
            words.AddText(() => ItemLevel, Theme.Mark, Alignment.Left);
            return;
        }

        words.AddText(() => $"{RarityName.GetRarityColoredText(Rarity)}   {ItemLevel}", Theme.Label, Alignment.Left).PreferredSize(height: 46);
        words.AddText(() => Description, Theme.Note, Alignment.Left).PreferredSize(height: 46);
    }

    void BuildButtons(UiRect row)
    {
        var square = IsNarrow ? 96 : 150;
        if (CanRecycle)
            row.AddIconButton(EButtonColor.Red, "glyph/recycle", RecycleEquipment).Named("Recycle").PreferredSize(square);

        row.AddButton(EButtonColor.Gray, () => ScriptLocalization.MaxStage, RefineItem, style: Theme.Number)
            .PreferredSize(0, share: 1).ShowIf(() => !HasUpgrade);
        var price = row.AddPriceButton(() => RefineCost, RefineItem, () => ScriptLocalization.Inventory_Upgrade).PreferredSize(0, ButtonHeight, share: 1);
        price.Named("Upgrade").ShowIf(() => HasUpgrade).Bind(new ButtonNetworkBinder(), () => NetworkIsEnabled);
        if (!IsNarrow)
            price.Tag(Tutorials.ElementType.EquipmentUpgradeButton);

        var video = IsNarrow
            ? row.AddIconButton(EButtonColor.Violet, "currency/advert", RefineByAd).PreferredSize(square)
            : row.AddButton(EButtonColor.Violet, () => VideoText, RefineByAd, "currency/advert", Theme.Number).PreferredSize(290);
        video.Named("UpgradeByAd").ShowIf(() => HasUpgrade).Bind(new ButtonNetworkBinder(), () => CanUpgradeByAd).EverySecond().ButtonText?.EverySecond();
    }

    void ReadStats(EquipmentData? item)
    {
        descriptor = item == null ? null : settings.RowOf(item);
        lines = item == null ? [] : equipment.GetLevelData(item);
        ShowLine(mainStat, lines.FirstOrDefault());
    }

    void ShowLine(EquipmentStatItem cell, ItemLevelData? line)
    {
        cell.Explains = !IsNarrow && cell != mainStat;
        cell.Init(line, comparisonLines.Find(other => other.ParameterName == line?.ParameterName));
    }
}
