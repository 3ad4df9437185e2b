using Platform;

namespace Game.UI;

/// <summary>Offered to templates: a sprite for each member of an enumeration.</summary>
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

/// <summary>Offered to templates: one sprite for true, another for false.</summary>
public sealed class ImageBooleanBinder : AElementBinder<Image, bool>
{
    public Sprite? AbleSprite { get; init; }
    public Sprite? UnableSprite { get; init; }

    protected override void Show(bool value) => Element.Sprite = value ? AbleSprite : UnableSprite;
}

/// <summary>Offered to templates: shows an image while the value is true.</summary>
public sealed class ImageEnableBinder : AElementBinder<Image, bool>
{
    protected override void Show(bool value) => Element.Enabled = value;
}
