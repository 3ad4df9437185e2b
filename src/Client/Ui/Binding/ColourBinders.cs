using Platform;

namespace Game.UI;

public sealed class GraphicColorBinder : ABinder<Colour>
{
    Graphic? widget;

    public Graphic? Widget { get => widget; init => widget = value; }

    protected override void Show(Colour value) => Own(ref widget).Colour = value;
}

public sealed class GraphicColorBooleanBinder : ABinder<bool>
{
    Graphic? widget;

    public Graphic? Widget { get => widget; init => widget = value; }
    public Colour AbleColor { get; init; } = new(0.5f, 0.5f, 0.5f);
    public Colour UnableColor { get; init; } = new(1, 0, 0);

    protected override void Show(bool value) => Own(ref widget).Colour = value ? AbleColor : UnableColor;
}

public sealed class SpriteColorBooleanBinder : ABinder<bool>
{
    SpriteRenderer? widget;

    public SpriteRenderer? Widget { get => widget; init => widget = value; }
    public Colour AbleColor { get; init; } = new(0.5f, 0.5f, 0.5f);
    public Colour UnableColor { get; init; } = new(1, 0, 0);

    protected override void Show(bool value) => Own(ref widget).Colour = value ? AbleColor : UnableColor;
}

/// <summary>A colour for each member of an enumeration; a value without one changes nothing.</summary>
public sealed class GraphicColorEnumBinder : ABinder<Enum>
{
    public Graphic Widget { get; init; } = null!;
    public (string EnumVal, Colour Color)[] StateObjects { get; init; } = [];

    protected override void Show(Enum value)
    {
        foreach (var (name, colour) in StateObjects)
            if (name == value.ToString()) Widget.Colour = colour;
    }
}

/// <summary>The same for a colour of a renderer's material.</summary>
public sealed class ShaderColorEnumBinder : ABinder<Enum>
{
    public Renderer RendererWidget { get; init; } = null!;
    public string PropertyName { get; init; } = "";
    public (string EnumVal, Colour Color)[] StateObjects { get; init; } = [];

    protected override void Show(Enum value)
    {
        foreach (var (name, colour) in StateObjects)
            if (name == value.ToString()) RendererWidget.Material.Set(PropertyName, colour);
    }
}

public sealed class GraphicBooleanAlphaBinder : ABinder<bool>
{
    Graphic? widget;

    public Graphic? Widget { get => widget; init => widget = value; }
    public float TrueVal { get; init; }
    public float FalseVal { get; init; }

    /// <summary>Also for all active graphics on and below the binder's object.</summary>
    public bool ApplyToChilds { get; init; }

    protected override void Show(bool value)
    {
        widget ??= Object.Get<Graphic>();
        var graphics = new List<Graphic>();
        if (ApplyToChilds) Object.GetAll(graphics, Find.Children);
        if (widget.Live() is { } own) graphics.Add(own);
        foreach (var graphic in graphics) graphic.Colour = graphic.Colour with { A = value ? TrueVal : FalseVal };
    }
}

public sealed class CanvasGroupAlphaBinder : ABinder<float>
{
    CanvasGroup? widget;

    public CanvasGroup? Widget { get => widget; init => widget = value; }

    protected override void Show(float value) => Own(ref widget).Alpha = value;
}

public sealed class GraphicMaterialBooleanBinder : ABinder<bool>
{
    Graphic? widget;

    public Graphic? Widget { get => widget; init => widget = value; }
    public Graphic[] Widgets { get; init; } = [];
    public Material? True { get; init; }
    public Material? False { get; init; }

    protected override void Show(bool value)
    {
        widget ??= Object.Get<Graphic>();
        foreach (var graphic in Widgets.Prepend(widget))
        {
            if (graphic.Live() is not { } live) continue;

            live.Material = value ? True : False;
            live.Redraw();
        }
    }
}

/// <summary>The opacity of a renderer's or an image's material.</summary>
public sealed class ShaderAlphaBinder : ABinder<float>
{
    public Renderer? Widget { get; init; }
    public Image? UiImage { get; init; }

    protected override void Show(float value)
    {
        foreach (var material in new[] { Widget.Live()?.Material, UiImage.Live()?.Material })
            material?.Set("_Color", material.GetColour("_Color") with { A = value });
    }
}

/// <summary>A number of a renderer's or an image's material.</summary>
public sealed class ShaderPropertyBinder : ABinder<float>
{
    public Renderer? Widget { get; init; }
    public Image? UiImage { get; init; }
    public string PropertyName { get; init; } = "";

    protected override void Show(float value)
    {
        Widget.Live()?.Material.Set(PropertyName, value);
        UiImage.Live()?.Material?.Set(PropertyName, value);
    }
}
