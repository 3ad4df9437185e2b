using System.Numerics;
using Platform;

namespace Game.UI;

public sealed class ImageBinder : ABinder<Sprite?>
{
    Image? sprite;
    Colour initialColor;

    public Image? Sprite { get => sprite; init => sprite = value; }

    /// <summary>Shows the value in place of the image's own sprite, which stays.</summary>
    public bool Override { get; init; }

    public bool MakeTransparentOnNullSprite { get; init; }

    protected override void Resolve()
    {
        initialColor = Own(ref sprite).Colour;
        base.Resolve();
    }

    protected override void Show(Sprite? value)
    {
        var image = sprite!;
        if (Override) image.Override = value;
        else image.Sprite = value;
        if (MakeTransparentOnNullSprite) image.Colour = image.Sprite.Live() == null ? Colour.Clear : initialColor;
    }
}

public sealed class AvatarToImageBinder : ABinder<AsyncAvatar>
{
    Image? image;
    Lifetime.Definition? loadDefinition;

    public Image? Image { get => image; init => image = value; }

    protected override void Show(AsyncAvatar value)
    {
        var target = Own(ref image);
        if (value.IsReady)
        {
            target.Sprite = value.Sprite;
            return;
        }

        if (loadDefinition != null) return;
        loadDefinition = Lifetime.Define(Game.Context.Lifetime, nameof(AvatarToImageBinder));
        value.OnLoad.Subscribe(loadDefinition.Lifetime, loaded =>
        {
            target.Sprite = loaded;
            StopWaiting();
        });
    }

    protected override void OnDestroyed()
    {
        StopWaiting();
        base.OnDestroyed();
    }

    void StopWaiting()
    {
        loadDefinition?.Terminate();
        loadDefinition = null;
    }
}

public sealed class ImageBooleanBinder : ABinder<bool>
{
    Image? widget;

    public Image? Widget { get => widget; init => widget = value; }
    public Sprite? AbleSprite { get; init; }
    public Sprite? UnableSprite { get; init; }

    protected override void Show(bool value) => Own(ref widget).Sprite = value ? AbleSprite : UnableSprite;
}

public sealed class ImageEnableBinder : ABinder<bool>
{
    Image? sprite;

    public Image? Sprite { get => sprite; init => sprite = value; }

    protected override void Show(bool value) => Own(ref sprite).Enabled = value;
}

/// <summary>A sprite for each member of an enumeration.</summary>
public sealed class ImageEnumBinder : ABinder<Enum>
{
    Image? image;
    Colour initialColor;

    public Image? Image { get => image; init => image = value; }
    public (string EnumVal, Sprite Sprite)[] StateObjects { get; init; } = [];

    /// <summary>For values without a sprite of their own.</summary>
    public Sprite? DefaultSprite { get; init; }

    public bool MakeTransparentOnNullSprite { get; init; }

    protected override void Resolve()
    {
        initialColor = Own(ref image).Colour;
        base.Resolve();
    }

    protected override void Show(Enum value)
    {
        var known = Array.FindLast(StateObjects, state => state.EnumVal == value.ToString());
        if (known.EnumVal != null) image!.Sprite = known.Sprite;
        else if (DefaultSprite != null) image!.Sprite = DefaultSprite;
        if (MakeTransparentOnNullSprite) image!.Colour = known.EnumVal != null ? initialColor : initialColor.Fade(0);
    }
}

public sealed class ImageFillAmountBinder : ABinder<float>
{
    public Image Sprite { get; init; } = null!;

    protected override void Show(float value) => Sprite.Fill = value;
}

public sealed class RawImageBinder : ABinder<Texture?>
{
    public RawImage Texture { get; init; } = null!;

    protected override void Show(Texture? value) => Texture.Texture = value;
}

public sealed class TextureBinder : ABinder<Texture?>
{
    RawImage? texture;
    Colour initialColor;

    public RawImage? Texture { get => texture; init => texture = value; }
    public bool MakeTransparentOnNullSprite { get; init; }

    protected override void Resolve()
    {
        initialColor = Own(ref texture).Colour;
        base.Resolve();
    }

    protected override void Show(Texture? value)
    {
        texture!.Texture = value;
        if (MakeTransparentOnNullSprite) texture.Colour = value.Live() == null ? Colour.Clear : initialColor;
    }
}

public sealed class RotationBinder : ABinder<Quaternion>
{
    public Transform? TargetRect { get; init; }

    protected override void Show(Quaternion value) => (TargetRect ?? Transform).Rotation = value;
}

public sealed class ScaleBooleanBinder : ABinder<bool>
{
    public Transform? TargetTransform { get; init; }
    public Vector3 True { get; init; }
    public Vector3 False { get; init; }

    protected override void Show(bool value)
    {
        if (TargetTransform.Live() is { } live) live.LocalScale = value ? True : False;
    }
}
