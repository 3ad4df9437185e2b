using Game.UI.Base.Components;
using Platform;
using Settings.Game.Entity;

namespace Game.UI;

public static class GiftWell
{
    /// <summary>A few rewards, large and in turning light: the heart of a popup that gives something away.</summary>
    public static void AddGifts(this UiRect column, UIView view, Func<IEnumerable<LootDescriptor>?> loot)
    {
        var well = column.AddPicture("panel/well").PreferredSize(height: 340).Rect;
        var lit = well.AddPart("Light").Fill(10, 10, 10, 10);
        lit.Object.Add<Mask>();
        lit.AddPicture("effect/glow").Tinted(Colour.Parse("#9B4BF0")).Anchor(Alignment.Centre, 0, 0, 1200, 900);
        lit.AddRays(EButtonColor.Violet.Light()).Anchor(Alignment.Centre, 0, 0, 1000, 1000);
        well.AddRow(32, Alignment.Centre).Anchor(Alignment.Centre, 0, 0, PopupFrame.BodyWidth, 220)
            .BindList(loot, (OfferLootItem cell, LootDescriptor row) => cell.PreferredSize(220, 220).Init(view.Lifetime, row));
    }
}
