using Platform;

namespace Game.UI;

/// <summary>Shows a picture, and can make its element clear while there is none.</summary>
public abstract class APictureBinder<TElement, TValue> : AElementBinder<TElement, TValue> where TElement : Graphic
{
    public bool MakeTransparentOnNullSprite { get; init; }

    /// <summary>The colour that the template gave the element.</summary>
    protected Colour InitialColor { get; private set; }

    protected override void Resolve()
    {
        base.Resolve();
        InitialColor = Element.Colour;
    }

    protected void ShowPresence(bool hasPicture, Colour without)
    {
        if (MakeTransparentOnNullSprite) Element.Colour = hasPicture ? InitialColor : without;
    }
}

public sealed class ImageBinder : APictureBinder<Image, Sprite?>
{
    /// <summary>Shows the value in place of the image's own sprite, which stays.</summary>
    public bool Override { get; init; }

    protected override void Show(Sprite? value)
    {
        if (Override) Element.Override = value;
        else Element.Sprite = value;
        ShowPresence(Element.Sprite.Live() != null, Colour.Clear);
    }
}

/// <summary>A sprite for each member of an enumeration.</summary>
public sealed class ImageEnumBinder : APictureBinder<Image, Enum>
{
    public (string EnumVal, Sprite Sprite)[] StateObjects { get; init; } = [];

    /// <summary>For values without a sprite of their own.</summary>
    public Sprite? DefaultSprite { get; init; }

    protected override void Show(Enum value)
    {
        var own = StateObjects.For(value).LastOrDefault();
        Element.Sprite = own ?? DefaultSprite ?? Element.Sprite;
        ShowPresence(own != null, InitialColor with { A = 0 });
    }
}

public sealed class ImageBooleanBinder : AElementBinder<Image, bool>
{
    public Sprite? AbleSprite { get; init; }
    public Sprite? UnableSprite { get; init; }

    protected override void Show(bool value) => Element.Sprite = value ? AbleSprite : UnableSprite;
}

public sealed class ImageEnableBinder : AElementBinder<Image, bool>
{
    protected override void Show(bool value) => Element.Enabled = value;
}

public sealed class ImageFillAmountBinder : AElementBinder<Image, float>
{
    protected override void Show(float value) => Element.Fill = value;
}
