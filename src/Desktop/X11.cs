using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>
/// A connection to the window system of Linux, which proves that a window can be shown. It must stay open until the window has its own:
/// a display that loses its last client starts anew and turns everybody away meanwhile.
/// </summary>
sealed unsafe class X11 : IDisposable
{
    readonly nint library, display;

    /// <exception cref="PlatformNotSupportedException">It can show no window.</exception>
    public X11()
    {
        if (!NativeLibrary.TryLoad("libX11.so.6", out library))
            throw Fault("X11 is not installed (the README names the packages)");
        display = ((delegate* unmanaged<nint, nint>)NativeLibrary.GetExport(library, "XOpenDisplay"))(0);
        if (display == 0)
            throw Fault($"there is no display (DISPLAY is \"{Environment.GetEnvironmentVariable("DISPLAY")}\")");
    }

    /// <summary>What the key at a place of the keyboard writes in the layout that is in use: its Latin-1 letter, or another number for any other.</summary>
    public char SymbolAt(int place)
    {
        const int firstPlace = 8;
        return (char)((delegate* unmanaged<nint, uint, int, int, nint>)NativeLibrary.GetExport(library, "XkbKeycodeToKeysym"))(
            display, (uint)(firstPlace + place), ReadState().Layout, 0);
    }

    /// <summary>Whether Shift, Control, Alt or another key of that kind is down.</summary>
    public bool HasModifiers => ReadState().Modifiers != 0;

    /// <summary>The layout is one of those among which the player switches.</summary>
    (byte Layout, byte Modifiers) ReadState()
    {
        const uint mainKeyboard = 0x100;
        const int longestState = 64, modifiersAt = 7;
        var state = stackalloc byte[longestState];
        ((delegate* unmanaged<nint, uint, byte*, int>)NativeLibrary.GetExport(library, "XkbGetState"))(display, mainKeyboard, state);
        return (state[0], state[modifiersAt]);
    }

    public void Dispose() => ((delegate* unmanaged<nint, int>)NativeLibrary.GetExport(library, "XCloseDisplay"))(display);

    static PlatformNotSupportedException Fault(string reason) => new($"No window can be opened: {reason}.");
}
