using Platform;
using static Game.UserEquipmentController;

namespace Game.UI.Views;

/// <summary>One line of an item's stats, with an arrow when the item that it is compared with has more or less of it.</summary>
public sealed class EquipmentStatItem : APropertyBindableBehaviour
{
    ItemLevelData? data, comparison;

    public int FontSize { get; init; } = 31;
    public int ValueFontSize { get; init; } = 32;

    /// <summary>Whether the row also explains the stat.</summary>
    public bool Explains { get; set; }

    public string? Description => data?.GetFullStats(FontSize, ValueFontSize);
    public bool ShowArrow => comparison != null && comparison.Amount != data?.Amount;
    public bool ArrowIsOn => data?.Amount > comparison?.Amount;

    public void Init(ItemLevelData? line, ItemLevelData? comparisonLine)
    {
        data = line;
        comparison = comparisonLine;
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        root.DefaultSize(400, ValueFontSize * 1.32f);
        root.AddText(() => Description, Theme.Note with { Weight = FontWeight.Bold }, Alignment.Left).Fill(right: 44);
        root.AddText(() => data?.Description, Theme.Note with { Size = 26 }, Alignment.Right)
            .Tinted(Colour.White.Fade(0.7f)).Fill(left: 400).ShowIf(() => Explains);
        root.AddPicture(() => Sprite.Of(ArrowIsOn ? "mark/upgrade" : "mark/downgrade")).Anchor(Alignment.Right, 0, 0, 34, 34).ShowIf(() => ShowArrow);
    }
}
