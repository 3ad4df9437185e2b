using System.Numerics;
using Desktop.Gpu;
using Platform;

namespace Desktop.Interface;

/// <summary>Where and how one graphic is drawn. In one that is upright and of its own size every edge lies on a whole pixel.</summary>
readonly record struct Spot(Matrix3x2 Place, float Scale, bool IsUpright, Colour Tint)
{
    public static Spot Of(in Drawn drawn)
    {
        const float tolerance = 0.002f;
        var place = drawn.Place;
        var isUpright = MathF.Abs(place.M12) + MathF.Abs(place.M21) < tolerance
            && MathF.Abs(place.M11 - drawn.Scale) + MathF.Abs(place.M22 - drawn.Scale) < tolerance;
        return new Spot(place, drawn.Scale, isUpright, drawn.Tint);
    }

    public float Round(float units) => MathF.Round(units * Scale);

    /// <summary>An area in pixels, and the way from those to the window.</summary>
    public (Rect Area, Matrix3x2 Place) Pixels(Rect area)
    {
        if (!IsUpright)
            return (
                new Rect(0, 0, MathF.Max(1, Round(area.Width)), MathF.Max(1, Round(area.Height))),
                Matrix3x2.CreateScale(area.Width / MathF.Max(1, Round(area.Width)), area.Height / MathF.Max(1, Round(area.Height)))
                * Matrix3x2.CreateTranslation(area.Corner) * Place);
        var (lower, upper) = (Vector2.Transform(area.Corner, Place), Vector2.Transform(area.UpperCorner, Place));
        return (
            Rect.Between(new Vector2(MathF.Round(lower.X), MathF.Round(lower.Y)), new Vector2(MathF.Round(upper.X), MathF.Round(upper.Y))),
            Matrix3x2.Identity);
    }
}

/// <summary>Draws pieces of one picture whose colour runs from its top to its bottom, as far as they lie in the cut.</summary>
readonly record struct Brush(QuadBatch Quads, Matrix3x2 Place, Rect Area, Colour Top, Colour Bottom, Rect? Cut)
{
    readonly bool isEven = Top == Bottom;
    readonly uint even = QuadBatch.Pack(Top);

    public uint ColourAt(float height) =>
        isEven ? even : QuadBatch.Pack(Colour.Lerp(Bottom, Top, Math.Clamp((height - Area.Bottom) / Area.Height, 0, 1)));

    public void Draw(Picture picture, Rect area)
    {
        if (Cut is { } cut && area.Common(cut) is var shown && shown != area)
        {
            if (shown.Width <= 0 || shown.Height <= 0)
                return;
            picture = picture.Part(new Rect((shown.Corner - area.Corner) / area.Size, shown.Size / area.Size));
            area = shown;
        }
        if (Place.IsIdentity)
            Quads.Add(picture, area, ColourAt(area.Top), ColourAt(area.Bottom));
        else
            Quads.Add(picture, area, Place, ColourAt(area.Top), ColourAt(area.Bottom));
    }
}
