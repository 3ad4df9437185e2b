using System.Runtime.CompilerServices;
using Platform;

namespace Game.UI.Views;

/// <summary>The pieces of which the bank's tabs, offers and popups are made.</summary>
static class ShopPieces
{
    public const float CardWidth = 320, CardGap = 24;

    const string Value = "value";

    /// <summary>Makes a tab's root a column under a ribbon.</summary>
    public static UiRect AsShopSection(this UiRect root, EButtonColor color, Func<string?> value, [CallerArgumentExpression(Value)] string code = "")
    {
        root.Object.Add(new VerticalGroup { Padding = new Margins(0, 64, 0, 16), Spacing = 24 });
        var ribbon = root.AddPart("Title").PreferredSize(height: 104).AddBanner(color.Material(), "").Bind(value, code);
        ribbon.Rect.Parent!.Anchor(Alignment.Centre, 0, 0, 620, 108);
        return root;
    }

    /// <summary>Three cards in a row, with room for their shelves.</summary>
    public static UiRect AddShelves(this UiRect section, float cardHeight)
    {
        var grid = section.AddGrid(3, CardWidth, cardHeight, centresLastRow: true);
        grid.Object.Get<CustomGridLayoutGroup>()!.spacing = new(CardGap, 64);
        return grid;
    }

    /// <summary>A card in the colour of a rarity, standing on its share of a shelf.</summary>
    public static Image AddShelfCard(this UiRect root, string material)
    {
        root.AddPicture("shop/shelf").AlongBottom(-34, 46, margin: -CardGap / 2 - 1);
        return root.AddPicture($"shop/card-{material}").Fill();
    }

    /// <summary>A picture in turning light, in the middle of a square of its size.</summary>
    public static UiRect AddShowpiece(this UiRect parent, Func<Sprite?> value, float size, [CallerArgumentExpression(Value)] string code = "")
    {
        var place = parent.AddPart("Showpiece").DefaultSize(size, size);
        place.AddRays(Theme.Cream, count: 12).Anchor(Alignment.Centre, 0, 0, size * 1.6f, size * 1.6f);
        place.AddPicture(value, code).Fill().Rect.Floats(0, 5, 3.5f);
        return place;
    }

    /// <summary>The red star with the per cent that an offer saves; place it on a corner.</summary>
    public static UiRect AddSticker(this UiRect parent, Func<string?> value, [CallerArgumentExpression(Value)] string code = "")
    {
        var star = parent.AddPicture("shop/sticker").IgnoreLayout().Rect;
        star.LocalEuler = new(0, 0, -10);
        star.AddText(value, Theme.Heading, code: code).Fill(16, 0, 16, 4);
        return star;
    }

    /// <summary>A price that does not count any more.</summary>
    public static UiRect AddOldPrice(this UiRect parent, Func<string?> value, [CallerArgumentExpression(Value)] string code = "")
    {
        var place = parent.AddPicture("bar/pill").Named("OldPrice").Rect;
        place.AddText(value, Theme.Number, code: code).Fill(16, 0, 16);
        place.AddPicture("shop/stroke").Fill(12, 10, 12, 10);
        return place;
    }

    /// <summary>A list in a popup: as high as what is in it, and scrolling from the given height on.</summary>
    public static UiRect AddShortList(this UiRect body, float maxHeight)
    {
        var list = body.AddList(0, new Margins(0, 8, 0, 14));
        list.Content.Object.Add(new HeightOfContent { List = list, Element = list.Object.Add<LayoutElement>(), MaxHeight = maxHeight });
        return list.Content;
    }

    /// <summary>Lies on the content, so that the popup has its height in the first picture.</summary>
    sealed class HeightOfContent : Component, IResized
    {
        public required ScrollView List { get; init; }
        public required LayoutElement Element { get; init; }
        public float MaxHeight { get; init; }

        public void OnResized()
        {
            Element.Preferred = new(-1, MathF.Min(List.Content.Size.Y, MaxHeight));
            List.Vertical = List.Content.Size.Y > MaxHeight;
        }
    }
}
