using Platform;

namespace Game.UI;

/// <summary>Offered to templates: one colour for true, another for false.</summary>
public abstract class AColorBooleanBinder<TElement> : AElementBinder<TElement, bool> where TElement : Component
{
    public Colour AbleColor { get; init; } = new(0.5f, 0.5f, 0.5f);
    public Colour UnableColor { get; init; } = new(1, 0, 0);

    protected Colour ColourOf(bool value) => value ? AbleColor : UnableColor;
}

/// <summary>Offered to templates: one colour of an interface element for true, another for false.</summary>
public sealed class GraphicColorBooleanBinder : AColorBooleanBinder<Graphic>
{
    protected override void Show(bool value) => Element.Colour = ColourOf(value);
}

/// <summary>Offered to templates: one colour of a sprite in the scene for true, another for false.</summary>
public sealed class SpriteColorBooleanBinder : AColorBooleanBinder<SpriteRenderer>
{
    protected override void Show(bool value) => Element.Colour = ColourOf(value);
}

/// <summary>Offered to templates: a colour for each member of an enumeration; a value without one changes nothing.</summary>
public sealed class GraphicColorEnumBinder : AElementBinder<Graphic, Enum>
{
    public (string EnumVal, Colour Color)[] StateObjects { get; init; } = [];

    protected override void Show(Enum value)
    {
        foreach (var colour in StateObjects.For(value))
            Element.Colour = colour;
    }
}

/// <summary>Offered to templates: one opacity for true, another for false.</summary>
public sealed class GraphicBooleanAlphaBinder : AValueBinder<bool>
{
    /// <summary>Unless one is given, the one on the binder's own object, if there is one.</summary>
    public Graphic? Element { get; set; }

    public float TrueVal { get; init; }
    public float FalseVal { get; init; }

    /// <summary>Also for all active graphics on and below the binder's object.</summary>
    public bool ApplyToChilds { get; init; }

    protected override void Resolve()
    {
        Element ??= Object.Get<Graphic>();
        base.Resolve();
    }

    protected override void Show(bool value)
    {
        List<Graphic> graphics = [];
        if (ApplyToChilds)
            Object.GetAll(graphics, Find.Children);
        if (Element.Live() is { } own)
            graphics.Add(own);
        foreach (var graphic in graphics)
            graphic.Colour = graphic.Colour with { A = value ? TrueVal : FalseVal };
    }
}
