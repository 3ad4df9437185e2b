using System.Numerics;

namespace Platform;

/// <summary>A sprite standing in the scene; 100 of its pixels are one unit.</summary>
public class SpriteRenderer : Renderer
{
    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            sprite = value;
            if (value != null && Size == default)
                Size = value.WorldSize;
        }
    }
    Sprite? sprite;

    /// <summary>Width and height before scaling; the first sprite sets it when nobody else has.</summary>
    public Vector2 Size { get; set; }

    public Colour Colour { get; set; } = Colour.White;

    public override Box LocalBounds
    {
        get
        {
            var pivot = Sprite.Live()?.Pivot ?? new(0.5f);
            return new(new((new Vector2(0.5f) - pivot) * Size, 0), new(Size, 0));
        }
    }
}
