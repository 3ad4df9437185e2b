using SkiaSharp;

namespace Platform;

/// <summary>The tones that shade a shape, lit from above. A flat material has one colour and no edges of its own.</summary>
sealed record Tones(SKColor Light, SKColor Base, SKColor Shade, SKColor Line, bool IsFlat);

/// <summary>One painted shape. An inlay shows only where it covers the layer below it.</summary>
sealed record ArtLayer(Tones Tones, SKPath Path, bool IsInlay, float Blur);

/// <summary>A picture made of shapes, bottom first, which can be painted sharply at any size.</summary>
public sealed class SpriteArt
{
    internal SpriteArt(string name, SKSize size, Margins margins, float outline, float drop, IReadOnlyList<ArtLayer> layers)
    {
        Name = name;
        Width = size.Width;
        Height = size.Height;
        Margins = margins;
        Outline = outline;
        Drop = drop;
        Layers = layers;
        Reach = outline + drop + 1 + layers.Max(layer => Overhang(layer, size));
    }

    public string Name { get; }
    public float Width { get; }
    public float Height { get; }
    public Margins Margins { get; }

    /// <summary>Stretchable art keeps its margins; all other art is scaled as a whole.</summary>
    public bool IsStretchable => Margins != default;

    /// <summary>How far the painted picture reaches beyond its size on any side.</summary>
    public float Reach { get; }

    internal float Outline { get; }
    internal float Drop { get; }
    internal IReadOnlyList<ArtLayer> Layers { get; }

    static float Overhang(ArtLayer layer, SKSize size)
    {
        if (layer.IsInlay)
            return 0;

        var bounds = layer.Path.Bounds;
        var aside = Math.Max(-bounds.Left, bounds.Right - size.Width);
        var above = Math.Max(-bounds.Top, bounds.Bottom - size.Height);
        return Math.Max(0, Math.Max(aside, above) + layer.Blur * 2);
    }
}
