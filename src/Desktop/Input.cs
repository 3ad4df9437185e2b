using System.Numerics;
using System.Text;
using Platform;
using Raylib_cs;

namespace Desktop;

/// <summary>Tells the host what mouse and keyboard do.</summary>
sealed class Input(Host host)
{
    /// <summary>Several keys of a keyboard may mean one key of the game.</summary>
    static readonly (KeyboardKey From, Key To)[] keys =
    [
        .. Enumerable.Range(0, 26).Select(i => (KeyboardKey.A + i, Key.A + i)),
        .. Enumerable.Range(0, 10).Select(i => (KeyboardKey.Zero + i, Key.Digit0 + i)),
        .. Enumerable.Range(0, 10).Select(i => (KeyboardKey.Kp0 + i, Key.Digit0 + i)),
        .. Enumerable.Range(0, 12).Select(i => (KeyboardKey.F1 + i, Key.F1 + i)),
        (KeyboardKey.Left, Key.Left), (KeyboardKey.Right, Key.Right), (KeyboardKey.Up, Key.Up), (KeyboardKey.Down, Key.Down),
        (KeyboardKey.Home, Key.Home), (KeyboardKey.End, Key.End), (KeyboardKey.PageUp, Key.PageUp), (KeyboardKey.PageDown, Key.PageDown),
        (KeyboardKey.Escape, Key.Escape), (KeyboardKey.Enter, Key.Enter), (KeyboardKey.KpEnter, Key.Enter), (KeyboardKey.Tab, Key.Tab),
        (KeyboardKey.Space, Key.Space), (KeyboardKey.Backspace, Key.Backspace), (KeyboardKey.Delete, Key.Delete), (KeyboardKey.Insert, Key.Insert),
        (KeyboardKey.LeftShift, Key.Shift), (KeyboardKey.RightShift, Key.Shift), (KeyboardKey.LeftControl, Key.Control),
        (KeyboardKey.RightControl, Key.Control), (KeyboardKey.LeftSuper, Key.Control), (KeyboardKey.RightSuper, Key.Control),
        (KeyboardKey.LeftAlt, Key.Alt), (KeyboardKey.RightAlt, Key.Alt),
        (KeyboardKey.Grave, Key.Backquote), (KeyboardKey.Minus, Key.Minus), (KeyboardKey.Equal, Key.Equals), (KeyboardKey.Comma, Key.Comma),
        (KeyboardKey.Period, Key.Period), (KeyboardKey.Slash, Key.Slash),
    ];

    static readonly (MouseButton From, Key To)[] buttons =
        [(MouseButton.Left, Key.MouseLeft), (MouseButton.Right, Key.MouseRight), (MouseButton.Middle, Key.MouseMiddle)];

    static readonly MouseButton[] allButtons = Enum.GetValues<MouseButton>();

    static readonly Dictionary<KeyboardKey, Key> meanings = keys.ToDictionary(key => key.From, key => key.To);

    /// <summary>The number of the library's automation event that sets the current gesture.</summary>
    const uint SetGesture = 17;

    /// <summary>One that a mouse never makes.</summary>
    const Gesture Untouched = Gesture.PinchIn;

    /// <summary>The keys that are down, and what they meant when they went down.</summary>
    readonly Dictionary<KeyboardKey, Key> held = [];

    Vector2 last = new(-1);
    bool wasDown, wasInside, hadFocus;

    /// <summary>How many polls in a row have begun without a modifier key down on the keyboard, although <see cref="held"/> has one.</summary>
    int pollsWithoutModifiers;

    /// <summary>The player still holds a button of which the library has let go.</summary>
    bool owesRelease;

    /// <summary>No button has gone down in here since the mouse was elsewhere.</summary>
    bool hasJustCome = true;

    /// <summary>
    /// Takes what has happened from the window system. The library keeps only the last state of a mouse button, so a click that
    /// begins and ends between two calls would be lost; it still shows in that the library's gesture is no longer the one set here.
    /// </summary>
    public unsafe void Poll()
    {
        // The keyboard is asked before the library, and a key counts as lost only after two polls, since its release may still be on its way here.
        pollsWithoutModifiers = Modifiers.Any() && !KeyboardLayout.HasModifiers ? pollsWithoutModifiers + 1 : 0;
        var mark = new AutomationEvent { Type = SetGesture };
        mark.Params[0] = (int)Untouched;
        Raylib.PlayAutomationEvent(mark);
        Raylib.PollInputEvents();
    }

    /// <summary>Reports what the last <see cref="Poll"/> has brought.</summary>
    public void Read()
    {
        ReadKeys();
        foreach (var (from, to) in buttons)
            if (Raylib.IsMouseButtonPressed(from))
                host.ReportKey(to, isDown: true);
            else if (Raylib.IsMouseButtonReleased(from))
                host.ReportKey(to, isDown: false);
        ReadPointer();
    }

    /// <summary>
    /// Keys come from the queue, which also has those that are up again by now. Letters have a queue of their own; each is taken
    /// with the key that made it, so that "a, Backspace, b" keeps its order within one frame.
    /// </summary>
    void ReadKeys()
    {
        if (pollsWithoutModifiers > 1)
            LetGoOfLostModifiers();
        TakeLostModifiersAgain();
        while ((KeyboardKey)Raylib.GetKeyPressed() is not KeyboardKey.Null and var pressed)
        {
            // In many games Alt+Enter switches to full screen. A player who tries it here must not answer a question with its Enter.
            if (pressed == KeyboardKey.Enter && held.ContainsValue(Key.Alt))
                continue;

            if (meanings.TryGetValue(held.ContainsValue(Key.Control) ? KeyboardLayout.Translate(pressed) : pressed, out var key))
            {
                host.ReportKey(key, isDown: true);
                held[pressed] = key;
            }
            if (pressed < KeyboardKey.Escape)
                ReadLetter();
        }
        while (ReadLetter())
        {
        }

        foreach (var (from, meaning) in held)
            if (Raylib.IsKeyUp(from))
            {
                host.ReportKey(meaning, isDown: false);
                held.Remove(from);
            }
            else if (Raylib.IsKeyPressedRepeat(from))
                host.ReportKeyRepeated(meaning);
    }

    IEnumerable<KeyValuePair<KeyboardKey, Key>> Modifiers => held.Where(key => IsModifier(key.Value));

    static bool IsModifier(Key key) => key is Key.Shift or Key.Control or Key.Alt;

    /// <summary>
    /// A window manager that answers a chord itself, such as Alt+Tab, keeps the release of its keys, and the window's library takes them for held.
    /// </summary>
    void LetGoOfLostModifiers()
    {
        foreach (var (from, meaning) in Modifiers.Where(key => Raylib.IsKeyDown(key.Key)).ToList())
        {
            host.ReportKey(meaning, isDown: false);
            held.Remove(from);
        }
    }

    /// <summary>The library, which has missed the release, takes the next press of such a key for a repetition.</summary>
    void TakeLostModifiersAgain()
    {
        foreach (var (from, meaning) in keys)
            if (IsModifier(meaning) && Raylib.IsKeyPressedRepeat(from) && held.TryAdd(from, meaning))
                host.ReportKey(meaning, isDown: true);
    }

    bool ReadLetter()
    {
        var letter = Raylib.GetCharPressed();
        if (letter != 0 && Rune.TryCreate(letter, out var rune))
            host.ReportText(rune.ToString());
        return letter != 0;
    }

    void ReadPointer()
    {
        var scale = Raylib.GetScreenWidth() > 0 ? Raylib.GetRenderWidth() / (float)Raylib.GetScreenWidth() : 1;
        var mouse = Raylib.GetMousePosition() * scale;
        var place = new Vector2(mouse.X - Column.Left, host.Height + Column.Below - mouse.Y);
        var isDown = Raylib.IsMouseButtonDown(MouseButton.Left);
        // When the window loses the focus, the library lets go of all buttons. That is no click. A window without the focus may well be clicked.
        var hasFocus = Raylib.IsWindowFocused();
        var isTaken = hadFocus && !hasFocus && allButtons.Any(button => Raylib.IsMouseButtonReleased(button));
        // While the button is held the mouse may leave the window, as a finger may not.
        var isOver = Raylib.IsCursorOnScreen() && place.X >= 0 && place.X < host.Width && place.Y > 0 && place.Y <= host.Height;
        var isInside = isOver && !isTaken || isDown;
        if (TakeQuickClick(hasMoved: place != last) && isOver)
            ReportClick(place);
        owesRelease |= isTaken;
        hasJustCome |= !Raylib.IsCursorOnScreen();
        hadFocus = hasFocus;
        if (isInside && (place != last || isDown != wasDown))
            host.ReportPointer(0, place, isDown);
        else if (!isInside && wasInside)
            host.ReportPointerGone(0, place);
        last = place;
        wasDown = isDown;
        wasInside = isInside;

        var wheel = Raylib.GetMouseWheelMoveV();
        if (wheel != Vector2.Zero)
            host.ReportWheel(place, wheel);
    }

    /// <summary>
    /// Whether a button went down and up since the last call. The gesture may also tell of a release alone: that of a button which the library has let go of
    /// before, or, when the mouse has just come, of one which went down in another window that has closed since. Only a press in here sets the gesture's
    /// drag back to zero, which tells the two apart. When the mouse has moved on, that can't be seen, and the release passes for a click.
    /// </summary>
    bool TakeQuickClick(bool hasMoved)
    {
        var isAnyDown = allButtons.Any(button => Raylib.IsMouseButtonDown(button));
        var isHidden = Raylib.GetGestureDetected() != Untouched && !isAnyDown && !allButtons.Any(button => Raylib.IsMouseButtonReleased(button));
        var isClick = isHidden && !owesRelease && (!hasJustCome || hasMoved || Raylib.GetGestureDragVector() == Vector2.Zero);
        owesRelease &= !isAnyDown && !isHidden;
        hasJustCome &= !isAnyDown && !isHidden;
        return isClick;
    }

    void ReportClick(Vector2 place)
    {
        foreach (var isDown in (ReadOnlySpan<bool>)[true, false])
        {
            host.ReportKey(Key.MouseLeft, isDown);
            host.ReportPointer(0, place, isDown);
        }
    }
}
