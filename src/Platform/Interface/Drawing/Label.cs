using System.Numerics;

namespace Platform;

/// <summary>Shows a text. It knows the tags size and color. A text that came from <see cref="Terms"/> as it is follows the language.</summary>
public class Label : Graphic, ILayoutInput, ILocalised
{
    static readonly TextStyle plain = new(FontWeight.SemiBold, 30, Colour.White);

    string text = "";
    TextStyle style = plain;
    float? size;
    Alignment alignment = Alignment.Centre;
    TextOptions options = TextOptions.Wraps | TextOptions.Shrinks | TextOptions.Balances;
    (string Text, Vector2 Box, TextLayout Layout)? known;

    /// <summary>Its preferred size along each axis, for a text and a width: a layout asks several times, and for all rows when one has changed.</summary>
    readonly (string? Text, float Width, float Size)[] preferred = new (string?, float, float)[2];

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

    /// <summary>A text that may not shrink can be larger than its rectangle, to any side.</summary>
    internal override Rect Covered
    {
        get
        {
            if (options.HasFlag(TextOptions.Shrinks))
                return Rect.Local;

            var beyond = Vector2.Max(Vector2.Zero, Measure(Text, Rect.Size).Preferred - Rect.Size);
            return Rect.Local.Without(new Margins(-beyond.X, -beyond.Y, -beyond.X, -beyond.Y));
        }
    }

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

    public void OnLanguageChanged()
    {
        if (Terms.KeyOf(text) is { } key)
            Text = Terms.Get(key);
    }

    public void Measure(int axis) { }

    /// <summary>The width of the unbroken text, or the height that the text needs at its present width.</summary>
    public Extent PreferredExtent(int axis)
    {
        var (shown, width) = (Text, axis == 0 ? 0 : Rect.Size.X);
        if (preferred[axis].Text != shown || preferred[axis].Width != width)
        {
            var full = options & (axis == 0 ? TextOptions.Literal : TextOptions.Literal | TextOptions.Wraps);
            preferred[axis] = (shown, width, TextLayout.Create(shown, Look, new Vector2(width, 0), alignment, full).Preferred[axis]);
        }
        return new Extent(-1, preferred[axis].Size);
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
        Array.Clear(preferred);
        Redraw();
        Layout.MarkOf(this);
    }
}
