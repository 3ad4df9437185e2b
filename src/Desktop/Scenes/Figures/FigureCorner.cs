using System.Numerics;
using System.Runtime.InteropServices;

namespace Desktop.Scenes;

/// <summary>A corner of a figure as the graphics card gets it: 24 bytes.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
struct FigureCorner
{
    /// <summary>What <see cref="Gloss"/> is on the inner and the outer side of a dark line.</summary>
    public const short InnerLine = short.MinValue / 2, OuterLine = short.MinValue;

    /// <summary>A row of the palette is cut into so many steps.</summary>
    public const int ToneSteps = 32;

    public Vector3 Place;

    /// <summary>In the picture's space.</summary>
    public short NormalX, NormalY, NormalZ;

    public short Gloss;
    public ushort Tone;

    /// <summary>The row in the table of looks.</summary>
    public ushort Look;
}
