using System.Numerics;
using Platform;

namespace Desktop.Interface;

/// <summary>Where and how one graphic is drawn. In one that is upright and of its own size every edge lies on a whole pixel.</summary>
readonly record struct ScreenPlacement(Matrix3x2 Place, float Scale, bool IsUpright, Colour Tint)
{
    public static ScreenPlacement Of(in Drawn drawn)
    {
        const float tolerance = 0.002f;
        var place = drawn.Place;
        var isUpright = MathF.Abs(place.M12) + MathF.Abs(place.M21) < tolerance
            && MathF.Abs(place.M11 - drawn.Scale) + MathF.Abs(place.M22 - drawn.Scale) < tolerance;
        return new ScreenPlacement(place, drawn.Scale, isUpright, drawn.Tint);
    }

    public float Round(float units) => MathF.Round(units * Scale);

    /// <summary>Margins in whole pixels, with as many more as the picture reaches beyond its size.</summary>
    public Margins Round(Margins units, Vector2 bleed = default) =>
        new(bleed.X + Round(units.Left), bleed.Y + Round(units.Top), bleed.X + Round(units.Right), bleed.Y + Round(units.Bottom));

    /// <summary>An area in pixels, and the way from those to the window.</summary>
    /// <param name="area">In the graphic's own units.</param>
    /// <param name="keepsSize">Whether its size is the same at every place; otherwise it meets its neighbours, and its size may differ by a pixel.</param>
    public (Rect Area, Matrix3x2 Place) Pixels(Rect area, bool keepsSize)
    {
        if (!IsUpright)
            return (
                new Rect(0, 0, MathF.Max(1, Round(area.Width)), MathF.Max(1, Round(area.Height))),
                Matrix3x2.CreateScale(area.Width / MathF.Max(1, Round(area.Width)), area.Height / MathF.Max(1, Round(area.Height)))
                * Matrix3x2.CreateTranslation(area.Corner) * Place);

        var (lower, upper) = (Vector2.Transform(area.Corner, Place), Vector2.Transform(area.UpperCorner, Place));
        if (keepsSize)
        {
            var size = new Vector2(Round(area.Width), Round(area.Height));
            return (new Rect(Whole((lower + upper - size) / 2), size), Matrix3x2.Identity);
        }
        return (Rect.Between(Whole(lower), Whole(upper)), Matrix3x2.Identity);

        static Vector2 Whole(Vector2 point) => new(MathF.Round(point.X), MathF.Round(point.Y));
    }
}
