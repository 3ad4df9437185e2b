using System.Numerics;
using Platform;

namespace PellucorSDK;

/// <summary>Fills its label with one of the overlay's texts whenever it is enabled, so a new language shows at the next opening.</summary>
public sealed class UiTextLocalizer : Component
{
    public required string LocalizationKey { get; init; }

    public void UpdateText() => Object.Get<Label>()!.Text = LocalizationManager.Instance.GetText(LocalizationKey);

    protected override void OnEnabled() => UpdateText();
}

/// <summary>A text whose end is replaced by a tail, such as "…", when it doesn't fit.</summary>
public sealed class TruncatedText : Label
{
    string originalText = "";

    public string Tail { get; init; } = "…";
    public int TruncateStep { get; init; } = 1;

    /// <summary>The text has to fit the height; otherwise it has to fit the width.</summary>
    public bool CheckHeight { get; init; }

    public bool UpdateOnRectDimensionsChange { get; init; } = true;

    public override string Text { get => base.Text; set => base.Text = GetTruncatedText(originalText = value); }

    public string GetTruncatedText(string text)
    {
        if (text == "" || IsTextFit(text))
            return text;

        for (var length = text.Length - TruncateStep; length > 0; length -= TruncateStep)
            if (!char.IsHighSurrogate(text[length - 1]) && IsTextFit(text[..length] + Tail))
                return text[..length] + Tail;
        return Tail;
    }

    public bool IsTextFit(string textValue)
    {
        var axis = CheckHeight ? 1 : 0;
        return Measure(textValue, Rect.Size).Preferred[axis] < Rect.Size[axis];
    }

    public override void OnResized()
    {
        base.OnResized();
        if (UpdateOnRectDimensionsChange)
            Text = originalText;
    }
}

/// <summary>A text that tells when it was set.</summary>
public sealed class TextWithEvent : Label
{
    public UiEvent<string> OnValueChanged { get; } = new();

    public override string Text
    {
        get => base.Text;
        set
        {
            base.Text = value;
            OnValueChanged.Raise(base.Text);
        }
    }
}

/// <summary>Makes its box as wide as a text, and keeps layouts from giving it another size.</summary>
public sealed class TextSizeFitter : Component, ILayoutInput
{
    public required Label TextElement { get; init; }
    public float Padding { get; init; }
    public int Priority => 0;

    UiRect Rect => (UiRect)Transform;

    public void Measure(int axis) { }
    public Extent PreferredExtent(int axis) => new(Rect.Size[axis], Rect.Size[axis], Rect.Size[axis]);

    public void Rebuild()
    {
        Rect.SetSize(0, TextElement.PreferredExtent(0).Preferred + 2 * Padding);
        Layout.Mark(Rect);
    }
}

/// <summary>A text in which what stands between brackets is a link. Brackets pair up as they come, whichever way they face, and are not shown.</summary>
public sealed class HyperlinkText : Label, IClicked
{
    /// <summary>The places of the brackets among the characters that show.</summary>
    readonly List<int> markers = [];

    /// <summary>The addresses, in the order of the links.</summary>
    public required string[] Links { get; init; }

    /// <summary>How far beside a link a tap still opens it.</summary>
    public Vector2 BoundsOffset { get; init; }

    /// <summary>The colour of links, as "#RRGGBB".</summary>
    public required string LinkColour { get; init; }

    public override string Text
    {
        get => base.Text;
        set
        {
            var pieces = value.Split('[', ']');
            markers.Clear();
            foreach (var piece in pieces[..^1])
                markers.Add(markers.LastOrDefault() + piece.Length);
            base.Text = string.Concat(pieces.Select((piece, i) => i % 2 == 1 && i < markers.Count ? $"<color={LinkColour}>{piece}</color>" : piece));
        }
    }

    /// <summary>A box for each line of each link, in the rectangle's own space.</summary>
    public IEnumerable<(int LinkIndex, Rect Box)> Bounds()
    {
        var layout = Measure(Text, Rect.Size);
        for (var link = 0; 2 * link + 1 < markers.Count; link++)
            foreach (var (i, line) in layout.Lines.Index())
            {
                var lineEnd = i + 1 < layout.Lines.Length ? layout.Lines[i + 1].First : layout.Visible;
                var (start, end) = (Math.Max(markers[2 * link], line.First), Math.Min(markers[2 * link + 1], lineEnd));
                if (start >= end)
                    continue;

                var (first, last, top) = (layout.Characters[start], layout.Characters[end - 1], Rect.Local.Top - line.Top);
                var lower = new Vector2(Rect.Local.Left + first.X, top - line.Height);
                var upper = new Vector2(Rect.Local.Left + last.X + last.Width, top);
                yield return (link, Platform.Rect.Between(lower - BoundsOffset, upper + BoundsOffset));
            }
    }

    public void OnClicked(PointerInfo pointer)
    {
        var point = Rect.FromScreen(pointer.Position);
        foreach (var link in Bounds().Where(bounds => bounds.Box.Contains(point) && bounds.LinkIndex < Links.Length)
            .Select(bounds => bounds.LinkIndex).Distinct())
            Device.Open(Links[link]);
    }
}
