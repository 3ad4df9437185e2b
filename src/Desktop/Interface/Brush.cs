using System.Numerics;
using Desktop.Gpu;
using Platform;

namespace Desktop.Interface;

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
