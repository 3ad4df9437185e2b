namespace Platform;

/// <summary>Keys and mouse buttons.</summary>
public enum Key
{
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Left, Right, Up, Down, Home, End, PageUp, PageDown,
    Escape, Enter, Tab, Space, Backspace, Delete, Insert,
    Shift, Control, Alt, Backquote, Minus, Equals, Comma, Period, Slash,
    MouseLeft, MouseRight, MouseMiddle,
}

/// <summary>The state of the keys in this frame. A key that went down and up within a frame shows both.</summary>
public static class Keys
{
    static readonly int count = Enum.GetValues<Key>().Length;
    static readonly bool[] held = new bool[count];
    static readonly int[] downFrame = new int[count], upFrame = new int[count];
    static readonly QuickPresses[] presses = new QuickPresses[count];

    /// <summary>
    /// Escape, the back key, counts only while the interface is enabled. An Escape or Enter that has closed a dialog or left a text field doesn't
    /// count.
    /// </summary>
    public static bool WentDown(Key key) => downFrame[(int)key] == Clock.Frame && (key != Key.Escape || Interface.Listens);

    public static bool Held(Key key) => held[(int)key];
    public static bool WentUp(Key key) => upFrame[(int)key] == Clock.Frame;

    public static QuickPresses PressesOf(Key key) => presses[(int)key];

    internal static void Report(Key key, bool isDown)
    {
        if (held[(int)key] != isDown)
            (isDown ? downFrame : upFrame)[(int)key] = Clock.InputFrame;
        if (isDown && !held[(int)key])
            presses[(int)key].Add();
        held[(int)key] = isDown;
    }

    /// <summary>Whether the key went down in this frame; nobody else hears of it then.</summary>
    public static bool Take(Key key)
    {
        var wentDown = WentDown(key);
        if (wentDown)
            downFrame[(int)key] = -1;
        return wentDown;
    }

    internal static void Reset()
    {
        Array.Clear(held);
        Array.Fill(downFrame, -1);
        Array.Fill(upFrame, -1);
        Array.Clear(presses);
    }
}
