using System.Numerics;

namespace Platform;

/// <summary>Shows a text. It knows the tags size and color.</summary>
public class Label : Graphic, ILayoutInput
{
    static readonly TextStyle plain = new(FontWeight.SemiBold, 30, Colour.White);

    string text = "";
    TextStyle style = plain;
    float? size;
    Alignment alignment = Alignment.Centre;
    TextOptions options = TextOptions.Wraps | TextOptions.Shrinks | TextOptions.Balances;
    (string Text, Vector2 Box, TextLayout Layout)? known;

    public virtual string Text { get => text; set => Rewrite(ref text, value ?? ""); }

    /// <summary>Font, colours and outline.</summary>
    public TextStyle Style { get => style; set => Rewrite(ref style, value); }

    /// <summary>The size of the letters; the style's own unless it is set.</summary>
    public float Size { get => size ?? style.Size; set => Rewrite(ref size, value); }

    public Alignment Alignment { get => alignment; set => Rewrite(ref alignment, value); }

    public TextOptions Options { get => options; set => Rewrite(ref options, value); }

    /// <summary>Shows all as written, for text by other players.</summary>
    public bool Literal
    {
        get => options.HasFlag(TextOptions.Literal);
        set => Options = value ? options | TextOptions.Literal : options & ~TextOptions.Literal;
    }

    public int Priority => 0;

    TextStyle Look => size is { } own ? style with { Size = own } : style;

    /// <summary>How a text is laid out here in a box; what is measured so is what is drawn.</summary>
    public TextLayout Measure(string text, Vector2 box)
    {
        if (known is { } last && last.Text == text && last.Box == box)
            return last.Layout;
        var layout = TextLayout.Create(text, Look, box, alignment, options);
        known = (text, box, layout);
        return layout;
    }

    public void Measure(int axis) { }

    /// <summary>As wide as the unbroken text, and as high as it needs at its present width.</summary>
    public Extent Wanted(int axis)
    {
        var full = options & ~(TextOptions.Shrinks | TextOptions.Balances);
        var layout = axis == 0
            ? TextLayout.Create(Text, Look, Vector2.Zero, alignment, full & ~TextOptions.Wraps)
            : TextLayout.Create(Text, Look, Rect.Size, alignment, full);
        return new Extent(-1, layout.Preferred[axis]);
    }

    protected override void Build(DrawList list)
    {
        if (Text == "" || Rect.Size is not { X: > 0, Y: > 0 })
            return;
        var look = Look;
        list.Add(new TextItem { Area = Rect.Local, Layout = Measure(Text, Rect.Size), Style = look, Top = look.Top, Bottom = look.Bottom });
    }

    void Rewrite<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        known = null;
        Redraw();
        Layout.MarkOf(this);
    }
}
