using System.Numerics;

namespace Platform;

/// <summary>A piece of a graphic. Its colour runs from the top of the area to the bottom and is multiplied with the graphic's tint.</summary>
public abstract class DrawItem
{
    /// <summary>In the space of the graphic's rectangle, y up.</summary>
    public Rect Area { get; init; }
    public Colour Top { get; set; } = Colour.White;
    public Colour Bottom { get; set; } = Colour.White;
}

/// <summary>A picture, stretched in nine parts when it has margins.</summary>
public sealed class PictureItem : DrawItem
{
    /// <summary>Either art or a texture is set; a plain coloured area has neither.</summary>
    public SpriteArt? Art { get; init; }
    public Texture? Texture { get; init; }

    /// <summary>The part of the texture to show, each side from 0 to 1, y up.</summary>
    public Rect Region { get; init; } = new(0, 0, 1, 1);

    /// <summary>Widths on the four sides that keep their size, in the picture's own units.</summary>
    public Margins Margins { get; init; }

    /// <summary>The part of the area that is filled, each side from 0 to 1: for bars.</summary>
    public Rect Shown { get; init; } = new(0, 0, 1, 1);

    /// <summary>The part that a clock hand has passed, beginning at the top: for dials.</summary>
    public float Turned { get; init; } = 1;

    /// <summary>Drawn greyish, as something that is switched off.</summary>
    public bool IsMuted { get; init; }
}

/// <summary>A text. The glyphs' places count from the upper left corner of the area, down.</summary>
public sealed class TextItem : DrawItem
{
    public required TextLayout Layout { get; init; }

    /// <summary>Outline and fatness of the letters. The outline's colour is only faded with the tint, not coloured.</summary>
    public required TextStyle Style { get; init; }
}

/// <summary>Triangles, three corners each, with a colour for each corner.</summary>
public sealed class ShapeItem : DrawItem
{
    public required Vector2[] Corners { get; init; }
    public required Colour[] Colours { get; init; }
}

/// <summary>What a graphic looks like. It stays the same object; the version changes when the graphic has built it anew.</summary>
public sealed class DrawList
{
    readonly List<DrawItem> items = [];

    public IReadOnlyList<DrawItem> Items => items;
    public int Version { get; internal set; }

    public void Add(DrawItem item) => items.Add(item);

    internal void Clear() => items.Clear();
}

/// <summary>A component beside a graphic that changes what it has built, such as its colours.</summary>
public interface IDrawEffect { void Change(DrawList list); }
