using Game.UI.Presets;
using Platform;

namespace Game.UI;

/// <summary>Offered to templates: shows a texture.</summary>
public sealed class RawImageBinder : AElementBinder<RawImage, Texture?>
{
    protected override void Show(Texture? value) => Element.Texture = value;
}

/// <summary>Offered to templates: shows a part of a texture. The element may also lie below the binder.</summary>
public sealed class RawImageDataBinder : AElementBinder<RawImage, RawImageData>
{
    protected override Find Reach => Find.Children;

    protected override void Show(RawImageData value) => (Element.Texture, Element.Region) = (value.Texture, value.UVRect);
}

/// <summary>
/// Offered to templates: shows what a preview draws, in the quality that the template asks for. The element may also lie below the binder.
/// </summary>
public sealed class RawImageBinderWithSettingsToRawObjectHelper : AElementBinder<RawImage, RawImageObjectHelper>
{
    public RenderTextureQualitySettings? Settings { get; init; }

    protected override Find Reach => Find.Children;

    protected override void Show(RawImageObjectHelper value)
    {
        value.SetQualitySettings(Settings);
        Element.Texture = value.Texture;
    }
}

/// <summary>Offered to templates: shows a texture that a method of the view makes, in the quality that the template asks for.</summary>
public sealed class RawImageBinderWithQualitySettings : ABinder
{
    Func<RenderTextureQualitySettings?, Texture?>? function;

    /// <summary>The image; if none is given, that on the binder's own object.</summary>
    public RawImage Element { get; set; } = null!;

    public RenderTextureQualitySettings? Settings { get; init; }

    public override void Bind(bool init)
    {
        var texture = function!(Settings);

        // The image must take the texture anew, even if it is the same one.
        Element.Texture = null;
        Element.Texture = texture;
    }

    protected override void Resolve()
    {
        Element = Own(Element);
        Init(ref function);
    }
}
