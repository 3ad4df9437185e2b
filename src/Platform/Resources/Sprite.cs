using System.Numerics;

namespace Platform;

/// <summary>A picture to show: a region of a texture, or art that is painted sharply at any size. 100 of its units are one unit of the world.</summary>
public sealed class Sprite : PlatformObject
{
    static readonly Dictionary<string, Sprite> written = [];

    /// <param name="region">In pixels from the lower left corner; the whole texture when missing.</param>
    /// <param name="pivot">Its own origin as a part of the region; the middle when missing.</param>
    /// <param name="border">Widths that are kept when the sprite is stretched.</param>
    public Sprite(Texture texture, Rect? region = null, Vector2? pivot = null, Margins border = default)
    {
        Texture = texture;
        Region = region ?? new Rect(0, 0, texture.Width, texture.Height);
        Pivot = pivot ?? new Vector2(0.5f);
        Border = border;
        Size = Region.Size;
        Name = texture.Name;
    }

    public Sprite(SpriteArt art)
    {
        Art = art;
        Pivot = new Vector2(0.5f);
        Border = art.Margins;
        Size = new Vector2(art.Width, art.Height);
        Name = art.Name;
    }

    public string Name { get; set; }
    public Texture? Texture { get; }
    public Rect Region { get; }
    public Vector2 Pivot { get; }
    public Margins Border { get; }
    public Vector2 Size { get; }

    /// <summary>How many of its pixels make one unit of the world.</summary>
    public float PixelsPerUnit { get; init; } = 100;

    public Vector2 WorldSize => Size / PixelsPerUnit;

    public SpriteArt? Art { get; }

    /// <summary>A sprite of the sprite book; always the same object for a name.</summary>
    public static Sprite Of(string name)
    {
        var art = SpriteBook.Standard[name];
        if (!written.TryGetValue(name, out var sprite) || sprite.Gone || sprite.Art != art)
            written[name] = sprite = new Sprite(art);
        return sprite;
    }

    public override string ToString() => Name;
}
