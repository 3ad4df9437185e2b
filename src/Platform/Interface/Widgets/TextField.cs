using System.Globalization;
using System.Numerics;

namespace Platform;

/// <summary>A text that the player writes. It takes the keyboard while it has the focus.</summary>
public class TextField : Selectable, IClicked, IDragged, IDragChooser, ILateUpdate
{
    const float BlinkSeconds = 0.55f;
    const float CaretWidth = 3;

    static readonly Colour selected = Colour.Parse("#5A8CF080");

    string text = "";
    int caret, anchor;
    float shownSince;
    FieldMarks? marks;

    /// <summary>The field that has the focus.</summary>
    internal static TextField? Current { get; private set; }

    /// <summary>Shows what is written; it stands in a masked area that it may outgrow.</summary>
    public Label Label { get; set; } = null!;

    /// <summary>Shown while nothing is written.</summary>
    public Label? Placeholder { get; set; }

    public bool ManyLines { get; set; }

    /// <summary>The most characters; 0 sets no limit.</summary>
    public int Limit { get; set; }

    public string Text
    {
        get => text;
        set
        {
            SetText(Allowed(value ?? ""));
            caret = anchor = text.Length;
            Show();
        }
    }

    public bool Focused
    {
        get => Current == this;
        set
        {
            if (value && ActiveAndEnabled && CanBeUsed)
                Focus();
            else if (!value && Focused)
                Leave();
        }
    }

    /// <summary>The text after every change, whoever made it.</summary>
    public UiEvent<string> Changed { get; } = new();

    /// <summary>The text when the field has lost the focus.</summary>
    public UiEvent<string> Ended { get; } = new();

    int First => Math.Min(caret, anchor);
    int Last => Math.Max(caret, anchor);

    public override void OnPressed(PointerInfo pointer)
    {
        base.OnPressed(pointer);
        if (!CanBeUsed)
            return;
        Focused = true;
        MoveCaret(CharacterAt(pointer.Position), Keys.Held(Key.Shift));
    }

    /// <summary>Keeps the click from what lies behind.</summary>
    public void OnClicked(PointerInfo pointer) { }

    public void OnDragged(PointerInfo pointer) => MoveCaret(CharacterAt(pointer.Position), selects: true);

    bool IDragChooser.TakesDrag(Vector2 way) => Focused && (ManyLines || MathF.Abs(way.X) > MathF.Abs(way.Y));

    public void LateUpdate()
    {
        if (marks != null)
            marks.Colour = marks.Colour with { A = !Focused ? 0 : caret != anchor || (Clock.RealNow - shownSince) % (2 * BlinkSeconds) < BlinkSeconds ? 1 : 0 };
    }

    protected override void OnWake()
    {
        Label.Literal = true;
        Label.Options = TextOptions.Literal | (ManyLines ? TextOptions.Wraps : TextOptions.None);
        marks = UiRect.New("Caret", Label.Transform).Fill().Object.Add(new FieldMarks { TakesHits = false, Colour = Colour.Clear });
        Show();
    }

    protected override void OnDisabled()
    {
        Focused = false;
        base.OnDisabled();
    }

    /// <summary>A press outside the field ends its focus.</summary>
    internal static void PressedOn(SceneObject? target)
    {
        if (Current is { } field && target?.Get<TextField>(Find.Parents) != field)
            field.Leave();
    }

    internal static void ResetFocus() => Current = null;

    /// <summary>What was typed, or a key.</summary>
    internal void Take(TypedText.Stroke stroke)
    {
        var (selects, isCommand) = (Keys.Held(Key.Shift), Keys.Held(Key.Control));
        switch (stroke.Key)
        {
            case Key.None when !isCommand: Insert(stroke.Text); break;
            case Key.Enter when ManyLines: Insert("\n"); break;
            case Key.Enter or Key.Escape: Leave(); break;
            case Key.Backspace: Remove(caret - Step(back: true)); break;
            case Key.Delete: Remove(caret + Step(back: false)); break;
            case Key.Left: MoveCaret(caret != anchor && !selects ? First : caret - Step(back: true), selects); break;
            case Key.Right: MoveCaret(caret != anchor && !selects ? Last : caret + Step(back: false), selects); break;
            case Key.Up: MoveLine(-1, selects); break;
            case Key.Down: MoveLine(1, selects); break;
            case Key.Home: MoveCaret(Carets.StartOf(Carets.LineOf(caret)), selects); break;
            case Key.End: MoveCaret(Carets.EndOf(Carets.LineOf(caret)), selects); break;
            case Key.A when isCommand: (anchor, caret) = (0, text.Length); Show(); break;
            case Key.C when isCommand: Copy(); break;
            case Key.X when isCommand: Copy(); Insert(""); break;
            case Key.V when isCommand: Insert(Device.Clipboard); break;
        }
    }

    void Focus()
    {
        if (Focused)
            return;
        Current?.Leave();
        Current = this;
        caret = anchor = text.Length;
        IsSelected = true;
        Show();
    }

    void Leave()
    {
        if (Current == this)
            Current = null;
        IsSelected = false;
        Show();
        Ended.Raise(text);
    }

    void Copy()
    {
        if (caret != anchor)
            Device.Clipboard = text[First..Last];
    }

    /// <summary>Puts a text in the place of the selection.</summary>
    void Insert(string added)
    {
        var (start, end) = (First, Last);
        added = Allowed(added, text.Length - (end - start));
        caret = anchor = start + added.Length;
        SetText(text[..start] + added + text[end..]);
    }

    void Remove(int until)
    {
        if (caret == anchor)
            anchor = Math.Clamp(until, 0, text.Length);
        Insert("");
    }

    string Allowed(string wanted, int taken = 0)
    {
        var kept = string.Concat(wanted.ReplaceLineEndings("\n").Where(letter => !char.IsControl(letter) || letter == '\n' && ManyLines));
        if (Limit <= 0 || taken + kept.Length <= Limit)
            return kept;
        var room = Math.Max(0, Limit - taken);
        return kept[..(room > 0 && char.IsHighSurrogate(kept[room - 1]) ? room - 1 : room)];
    }

    void SetText(string value)
    {
        var isNew = value != text;
        text = value;
        Show();
        if (isNew)
            Changed.Raise(text);
    }

    /// <summary>The length of the letter beside the caret; accents and emoji count as one.</summary>
    int Step(bool back)
    {
        if (!back)
            return caret < text.Length ? StringInfo.GetNextTextElementLength(text, caret) : 0;
        var starts = StringInfo.ParseCombiningCharacters(text[..caret]);
        return starts.Length > 0 ? caret - starts[^1] : 0;
    }

    void MoveCaret(int to, bool selects)
    {
        caret = Math.Clamp(to, 0, text.Length);
        if (!selects)
            anchor = caret;
        Show();
    }

    void MoveLine(int by, bool selects)
    {
        var (carets, line) = (Carets, Carets.LineOf(caret) + by);
        MoveCaret(line < 0 ? 0 : line >= carets.Lines ? text.Length : carets.NearestOn(line, carets.PlaceOf(caret)), selects);
    }

    CaretPlaces Carets => new(Label.Measure(text, Label.Rect.Size), text);

    int CharacterAt(Vector2 pixel)
    {
        var point = Label.Rect.FromScreen(pixel);
        return Carets.Nearest(point.X - Label.Rect.Local.Left, Label.Rect.Local.Top - point.Y);
    }

    /// <summary>Brings label, hint and caret up to date and the caret into view.</summary>
    void Show()
    {
        if (Label == null)
            return;
        Label.Text = text;
        if (Placeholder != null)
            Placeholder.Object.Active = text == "";
        if (marks.Live() == null)
            return;

        shownSince = Clock.RealNow;
        var carets = Carets;
        marks!.Set(carets.Areas(First, Last, CaretWidth), caret == anchor ? Label.Style.Top : selected);

        if (ManyLines || Label.Rect.Parent is not UiRect window)
            return;
        var (shift, place) = (-Label.Rect.Lower.X, carets.PlaceOf(caret) + CaretWidth);
        shift = Math.Clamp(shift, place - window.Size.X, Math.Max(0, place - CaretWidth));
        Label.Rect.Fill(new Margins(-shift, 0, shift, 0));
    }

    /// <summary>The caret, or the ground of selected text.</summary>
    sealed class FieldMarks : Graphic
    {
        List<Rect> areas = [];
        Colour tone;

        /// <summary>Areas count from the upper left corner, down.</summary>
        public void Set(List<Rect> areas, Colour tone)
        {
            (this.areas, this.tone) = (areas, tone);
            Redraw();
        }

        protected override void Build(DrawList list)
        {
            foreach (var area in areas)
                list.Add(new PictureItem
                {
                    Area = new Rect(Rect.Local.Left + area.X, Rect.Local.Top - area.Y - area.Height, area.Width, area.Height), Top = tone, Bottom = tone,
                });
        }
    }
}
