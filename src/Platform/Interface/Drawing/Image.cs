using System.Numerics;

namespace Platform;

public enum FillKind { None, FromLeft, FromRight, FromBottom, FromTop, Clock }

/// <summary>Shows a sprite, or a plain area without one.</summary>
public class Image : Graphic, ILayoutInput
{
    static readonly Rect whole = new(0, 0, 1, 1);

    Sprite? sprite, replaced;
    FillKind fillKind;
    float fill = 1;
    bool isMuted, keepsAspect;

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            Change(ref sprite, value);
            Layout.MarkOf(this);
        }
    }

    /// <summary>Shown in place of the sprite while it is set.</summary>
    public Sprite? Override { get => replaced; set => Change(ref replaced, value); }

    public FillKind FillKind { get => fillKind; set => Change(ref fillKind, value); }

    /// <summary>How much of the sprite is shown, from 0 to 1; it needs a <see cref="FillKind"/>.</summary>
    public float Fill { get => fill; set => Change(ref fill, Math.Clamp(value, 0, 1)); }

    /// <summary>Drawn greyish, as something that is switched off.</summary>
    public bool IsMuted { get => isMuted; set => Change(ref isMuted, value); }

    /// <summary>Shown as large as fits without distortion, in the middle.</summary>
    public bool KeepsAspect { get => keepsAspect; set => Change(ref keepsAspect, value); }

    public int Priority => 0;

    Sprite? Current => replaced.Live() ?? sprite.Live();

    public void Measure(int axis) { }

    /// <summary>Sprites that can be stretched want no more than their margins, all others their own size.</summary>
    public Extent PreferredExtent(int axis) => Current switch
    {
        null => Extent.Unset,
        { Border: var border } when border != default => new Extent(-1, axis == 0 ? border.Across : border.Down),
        var shown => new Extent(-1, shown.Size[axis]),
    };

    protected override void Build(DrawList list)
    {
        var (area, shown) = (Rect.Local, Current);
        if (area.Width <= 0 || area.Height <= 0 || fillKind != FillKind.None && fill <= 0)
            return;
        if (keepsAspect && shown?.Size is { X: > 0, Y: > 0 } size)
            area = new Rect(Vector2.Zero, size * Math.Min(area.Width / size.X, area.Height / size.Y)) { Centre = area.Centre };
        list.Add(new PictureItem
        {
            Area = area, Art = shown?.Art, Texture = shown?.Texture, Region = RegionOf(shown), Margins = shown?.Border ?? default, IsMuted = isMuted,
            Turned = fillKind == FillKind.Clock ? fill : 1,
            Shown = fillKind switch
            {
                FillKind.FromLeft => whole with { Width = fill },
                FillKind.FromRight => whole with { X = 1 - fill, Width = fill },
                FillKind.FromBottom => whole with { Height = fill },
                FillKind.FromTop => whole with { Y = 1 - fill, Height = fill },
                _ => whole,
            },
        });
    }

    static Rect RegionOf(Sprite? sprite) => sprite?.Texture is { Width: var width, Height: var height }
        ? new Rect(sprite.Region.X / width, sprite.Region.Y / height, sprite.Region.Width / width, sprite.Region.Height / height)
        : whole;
}
