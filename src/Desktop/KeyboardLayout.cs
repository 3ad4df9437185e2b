using System.Runtime.InteropServices;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// The window's library names a key after the American one at its place. For a command, what counts is the letter that the player's keyboard has there:
/// Ctrl+A is elsewhere on a French one.
/// </summary>
static partial class KeyboardLayout
{
    const uint FromPlaceToKey = 1;

    /// <summary>The keys of each row by their American names, which are their codes in the library, and the number that keyboards give to the first.</summary>
    static readonly (int First, string Keys)[] rows = [(0x10, "QWERTYUIOP"), (0x1E, "ASDFGHJKL;"), (0x2C, "ZXCVBNM,./")];

    /// <summary>The key of that letter; the same key where the layout has no Latin letter there.</summary>
    public static KeyboardKey Translate(KeyboardKey key)
    {
        foreach (var (first, keys) in rows)
            if (keys.IndexOf((char)key) is >= 0 and var index && char.ToUpperInvariant(LetterAt(first + index)) is >= 'A' and <= 'Z' and var letter)
                return (KeyboardKey)letter;
        return key;
    }

    /// <summary>Stays open, as it is asked often while a modifier key is held.</summary>
    static X11? keyboard;

    /// <summary>Whether a modifier key is down. Always true on systems where the keyboard can't be asked.</summary>
    public static bool HasModifiers
    {
        get
        {
            if (!OperatingSystem.IsLinux())
                return true;

            keyboard ??= new X11();
            return keyboard.HasModifiers;
        }
    }

    static char LetterAt(int place)
    {
        if (OperatingSystem.IsWindows())
            return (char)MapVirtualKey((uint)place, FromPlaceToKey);
        if (!OperatingSystem.IsLinux())
            return default;

        using var display = new X11();
        return display.SymbolAt(place);
    }

    [LibraryImport("user32", EntryPoint = "MapVirtualKeyW")]
    private static partial uint MapVirtualKey(uint code, uint type);
}
