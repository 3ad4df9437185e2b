/*
 * Builds the lit panel that shows a list of rewards in a popup. Light and cells are bound to the
 * loot function, so the caller hands over a way to get the list and not the list itself.
 */
using Game.UI.Base.Components;
using Platform;
using Settings.Game.Entity;

namespace Game.UI;

public static class GiftWell
{
    const int LargeCells = 3;

    /// <summary>Rewards in turning light, large while they are few: the heart of a popup that gives something away.</summary>
    public static void AddGifts(this UiRect column, UIView view, Func<IEnumerable<LootDescriptor>?> loot)
    {
        var well = column.AddPicture("panel/well").Rect;
        well.Object.Add(new VerticalGroup { Padding = new Margins(0, 60, 0, 60) });
        var lit = well.AddPart("Light").Fill(10, 10, 10, 10).IgnoreLayout();
        // Cuts off the glow and the rays, which are drawn at fixed sizes, at the edge of the well.
        lit.Object.Add<Mask>();
        lit.AddPicture("effect/glow").Tinted(Colour.Parse("#9B4BF0")).Anchor(Alignment.Centre, 0, 0, 1200, 900);
        lit.AddRays(EButtonColor.Violet.Light()).Anchor(Alignment.Centre, 0, 0, 1000, 1000);

        var cells = well.AddGrid(0, 0, 0, spacing: 32, centresLastRow: true);
        var grid = cells.Object.Get<CustomGridLayoutGroup>()!;
        grid.constraint = CustomGridLayoutGroup.Constraint.Flexible;
        // Three rewards get cells of 220, four get 180. A null list counts as few, since null > 3
        // is false.
        cells.Bind(() => loot()?.Count() > LargeCells ? 180 : 220, size => grid.cellSize = new(size))
            .BindList(loot, (OfferLootItem cell, LootDescriptor row) => cell.Init(view.Lifetime, row));
    }
}
