/*
 * Draws the icons of the sprite book, those of 100 x 100 that do not stretch, in a grid that
 * shrinks until they fit the screen.
 */
using System.Numerics;
using Platform;

namespace Visual.Scenes;

/// <summary>All icons with their names; the more there are, the smaller they show.</summary>
sealed class Icons : InterfaceScene
{
    static readonly Vector2 cell = new(120, 126);

    protected override void Build(UiRect screen)
    {
        screen.AddPart("Ground").Fill().Object.Add(new Image { Colour = Colour.Parse("#3D4291") });
        string[] names = [.. SpriteBook.Standard.Names.Where(name => SpriteBook.Standard[name] is { IsStretchable: false, Width: 100, Height: 100 })];
        // More columns make smaller cells and so more rows. On 1080 x 1920, nine columns hold 15
        // rows, 135 icons; with 136, ten columns at scale 0.9 hold 16 rows.
        var columns = 9;
        while (columns * (int)(screen.Size.Y / (cell.Y * Scale())) < names.Length)
            columns++;

        // Scale reads columns, so the size is final only after the loop.
        var size = cell * Scale();
        for (var i = 0; i < names.Length; i++)
        {
            var place = screen.AddPart(names[i]).Place(i % columns * size.X, i / columns * size.Y, size.X, size.Y);
            place.AddIcon(names[i], size.X / 2, size.Y * 0.39f, size.X * 0.7f);
            // A name without a slash is shown whole, as IndexOf gives -1.
            place.AddText(names[i][(names[i].IndexOf('/') + 1)..], Theme.Note with { Size = 17 * Scale() }).Fill(2, size.Y * 0.75f, 2);
        }

        float Scale() => screen.Size.X / columns / cell.X;
    }
}
