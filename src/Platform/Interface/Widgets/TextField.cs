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

    /// <summary>Shows what is written. It fills a masked area, in which it is moved so that the caret shows.</summary>
    public Label Label { get; set; } = null!;

    /// <summary>Shown while nothing is written.</summary>
    public Label? Placeholder { get; set; }

    public bool ManyLines { get; set; }

    /// <summary>The most characters; 0 sets no limit. A very long text, such as a pasted one, would take seconds to lay out.</summary>
    public int Limit { get; set; } = 1000;

    public string Text
    {
        get => text;
        set
        {
            var allowed = Allowed(value ?? "");
            SetText(allowed, allowed.Length);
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

    /// <summary>The text after every change, by the player or by code.</summary>
    public UiEvent<string> Changed { get; } = new();

    /// <summary>The text when the field has lost the focus.</summary>
    public UiEvent<string> Ended { get; } = new();

    /// <summary>The last edit was ended by the back key.</summary>
    public bool WasCancelled { get; private set; }

    int First => Math.Min(caret, anchor);
    int Last => Math.Max(caret, anchor);

    public override void OnPressed(PointerInfo pointer)
    {
        base.OnPressed(pointer);
        if (!CanBeUsed)
            return;

        Focused = true;
        var (x, down) = PlaceOf(pointer.Position);
        if (pointer.Clicks == 1)
            MoveCaret(Carets.Nearest(x, down), Keys.Held(Key.Shift));
        else
            Choose(pointer.Clicks == 2 ? new WordPlaces(text).At(Carets.CharacterAt(x, down)) : (0, text.Length));
    }

    /// <summary>What is typed next replaces the whole text.</summary>
    public void SelectAll() => Choose((0, text.Length));

    /// <summary>Keeps the click from what lies behind.</summary>
    public void OnClicked(PointerInfo pointer) { }

    public void OnDragged(PointerInfo pointer)
    {
        var (x, down) = PlaceOf(pointer.Position);
        MoveCaret(Carets.Nearest(x, down), selects: true);
    }

    bool IDragChooser.TakesDrag(Vector2 way) => Focused && (ManyLines || MathF.Abs(way.X) > MathF.Abs(way.Y));

    public void LateUpdate()
    {
        var isLit = caret != anchor || (Clock.RealNow - shownSince) % (2 * BlinkSeconds) < BlinkSeconds;
        marks?.Colour = Focused && isLit ? Colour.White : Colour.Clear;
    }

    protected override void OnWake()
    {
        Label.Options = TextOptions.Literal | (ManyLines ? TextOptions.Wraps : TextOptions.None);
        marks = UiRect.New("Caret", Label.Transform).Fill().Object.Add(new FieldMarks(Show) { IsHitTarget = false, Colour = Colour.Clear });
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
        var (selects, isCommand) = (stroke.WithShift, stroke.WithControl);
        switch (stroke.Key)
        {
            case Key.None: Insert(stroke.Text); break;
            case Key.Enter when ManyLines: Insert("\n"); break;
            case Key.Enter or Key.Escape: Leave(isCancelled: stroke.Key == Key.Escape); Keys.Take(stroke.Key); break;
            case Key.Backspace: Remove(Before(isWord: isCommand)); break;
            case Key.Delete: Remove(After(isWord: isCommand)); break;
            case Key.Left: MoveCaret(caret != anchor && !selects && !isCommand ? First : Before(isWord: isCommand), selects); break;
            case Key.Right: MoveCaret(caret != anchor && !selects && !isCommand ? Last : After(isWord: isCommand), selects); break;
            case Key.Up: MoveLine(-1, selects); break;
            case Key.Down: MoveLine(1, selects); break;
            case Key.Home when isCommand: MoveCaret(0, selects); break;
            case Key.End when isCommand: MoveCaret(text.Length, selects); break;
            case Key.Home: MoveCaret(Carets.StartOf(Carets.LineOf(caret)), selects); break;
            case Key.End: MoveCaret(Carets.EndOf(Carets.LineOf(caret)), selects); break;
            case Key.A when isCommand: SelectAll(); break;
            case Key.C when isCommand: Copy(); break;
            case Key.X when isCommand: Copy(); Insert(""); break;
            case Key.V when isCommand && Device.Clipboard is not "" and var copied: Insert(copied); break;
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

    void Leave(bool isCancelled = false)
    {
        WasCancelled = isCancelled;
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
        SetText(text[..start] + added + text[end..], start + added.Length);
    }

    void Remove(int until)
    {
        if (caret == anchor)
            anchor = Math.Clamp(until, 0, text.Length);
        Insert("");
    }

    string Allowed(string wanted, int taken = 0)
    {
        // In a field of one line, words from several must not run together.
        var lines = ManyLines ? wanted.ReplaceLineEndings("\n") : wanted.Trim('\r', '\n').ReplaceLineEndings(" ");
        var kept = string.Concat(lines.Where(letter => !char.IsControl(letter) || letter == '\n'));
        if (Limit <= 0 || taken + kept.Length <= Limit)
            return kept;

        var room = Math.Max(0, Limit - taken);
        return kept[..(room > 0 && char.IsHighSurrogate(kept[room - 1]) ? room - 1 : room)];
    }

    void SetText(string value, int caretAt)
    {
        var isNew = value != text;
        text = value;
        caret = caretAt;
        anchor = caretAt;
        Show();
        if (isNew)
            Changed.Raise(text);
    }

    /// <summary>Before the letter or word at the caret's left; accents and emoji count as one letter.</summary>
    int Before(bool isWord) => isWord ? new WordPlaces(text).Before(caret) : StringInfo.ParseCombiningCharacters(text[..caret]).LastOrDefault();

    int After(bool isWord) =>
        isWord ? new WordPlaces(text).After(caret) : caret < text.Length ? caret + StringInfo.GetNextTextElementLength(text, caret) : caret;

    void Choose((int Start, int End) part)
    {
        (anchor, caret) = part;
        Show();
    }

    void MoveCaret(int to, bool selects)
    {
        // Never between the parts of one letter.
        caret = to >= text.Length ? text.Length : StringInfo.ParseCombiningCharacters(text).LastOrDefault(start => start <= to);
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

    /// <summary>Counted from the label's upper left corner.</summary>
    (float X, float Down) PlaceOf(Vector2 pixel)
    {
        var point = Label.Rect.FromScreen(pixel);
        return (point.X - Label.Rect.Local.Left, Label.Rect.Local.Top - point.Y);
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

        if (Label.Rect.Parent is not UiRect window)
            return;

        var (at, all) = (carets.Areas(caret, caret, CaretWidth)[0], carets.Layout.Preferred);
        var across = ManyLines ? 0 : Shift(-Label.Rect.Anchored.X, at.Left, at.Right, all.X + CaretWidth, window.Size.X);
        var down = ManyLines ? Shift(Label.Rect.Anchored.Y, at.Y, at.Y + at.Height, all.Y, window.Size.Y) : 0;
        Label.Rect.Anchored = new Vector2(-across, down);
    }

    /// <summary>The least change of a shift that brings a stretch of the text into the window and leaves no room empty behind the text.</summary>
    static float Shift(float shift, float from, float to, float length, float window) =>
        Math.Max(0, Math.Min(Math.Min(Math.Max(shift, to - window), from), length - window));
}
