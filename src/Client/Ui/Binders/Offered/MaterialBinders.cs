using Platform;

namespace Game.UI;

/// <summary>Offered to templates: one material for true, another for false.</summary>
public sealed class GraphicMaterialBooleanBinder : AValueBinder<bool>
{
    /// <summary>Unless one is given, the one on the binder's own object, if there is one.</summary>
    public Graphic? Element { get; set; }

    /// <summary>Further graphics that get the same material.</summary>
    public Graphic?[] Widgets { get; init; } = [];

    public Material? True { get; init; }
    public Material? False { get; init; }

    protected override void Resolve()
    {
        Element ??= Object.Get<Graphic>();
        base.Resolve();
    }

    protected override void Show(bool value)
    {
        foreach (var graphic in Widgets.Prepend(Element))
            graphic.Live()?.Material = value ? True : False;
    }
}

/// <summary>Offered to templates: a colour of a renderer's material for each member of an enumeration; a value without one changes nothing.</summary>
public sealed class ShaderColorEnumBinder : AElementBinder<Renderer, Enum>
{
    public string PropertyName { get; init; } = "";
    public (string EnumVal, Colour Color)[] StateObjects { get; init; } = [];

    protected override void Show(Enum value)
    {
        foreach (var colour in StateObjects.For(value))
            Element.Material.Set(PropertyName, colour);
    }
}

/// <summary>Offered to templates: writes a number into the materials of a renderer and of an image; either may be missing.</summary>
public abstract class AShaderBinder : AValueBinder<float>
{
    public Renderer? Widget { get; init; }
    public Image? UiImage { get; init; }

    protected abstract void Set(Material material, float value);

    protected sealed override void Show(float value)
    {
        if (Widget.Live() is { } renderer)
            Set(renderer.Material, value);
        if (UiImage.Live()?.Material is { } material)
            Set(material, value);
    }
}

/// <summary>Offered to templates: the opacity of a material's colour.</summary>
public sealed class ShaderAlphaBinder : AShaderBinder
{
    protected override void Set(Material material, float value) => material.Colour = material.Colour with { A = value };
}

/// <summary>Offered to templates: a number of a material, by its name.</summary>
public sealed class ShaderPropertyBinder : AShaderBinder
{
    public string PropertyName { get; init; } = "";

    protected override void Set(Material material, float value) => material.Set(PropertyName, value);
}

/// <summary>Offered to templates: true gives everything below a switcher its disabled look.</summary>
public sealed class ShaderSwitcherBinder : AValueBinder<bool>
{
    public ShaderSwitcher? Switcher { get; init; }
    public bool Revert { get; init; }

    protected override void Show(bool value) => Switcher.Live()?.Switch(value != Revert);
}
