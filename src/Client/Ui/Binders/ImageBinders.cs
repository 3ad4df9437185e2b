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
        if (MakeTransparentOnNullSprite)
            Element.Colour = hasPicture ? InitialColor : without;
    }
}

public sealed class ImageBinder : APictureBinder<Image, Sprite?>
{
    /// <summary>Shows the value in place of the image's own sprite, which stays.</summary>
    public bool Override { get; init; }

    /// <summary>Switches the image off while the value is none: without a sprite it is a plain area.</summary>
    public bool HidesWithoutSprite { get; init; }

    protected override void Show(Sprite? value)
    {
        if (HidesWithoutSprite)
            Element.Enabled = value != null;
        if (Override)
            Element.Override = value;
        else
            Element.Sprite = value;
        ShowPresence(Element.Sprite.Live() != null, Colour.Clear);
    }
}

public sealed class ImageFillAmountBinder : AElementBinder<Image, float>
{
    protected override void Show(float value) => Element.Fill = value;
}
