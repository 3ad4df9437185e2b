namespace Platform;

/// <summary>Shows a texture, also one that a camera draws into.</summary>
public sealed class RawImage : Graphic
{
    Texture? texture;
    Rect region = new(0, 0, 1, 1);

    public Texture? Texture { get => texture; set => Change(ref texture, value); }

    /// <summary>The part to show, each side from 0 to 1, y up.</summary>
    public Rect Region { get => region; set => Change(ref region, value); }

    protected override void Build(DrawList list)
    {
        if (Rect.Size is { X: > 0, Y: > 0 })
            list.Add(new PictureItem { Area = Rect.Local, Texture = texture.Live(), Region = region });
    }
}
