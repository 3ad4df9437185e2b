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

    public void Dispose() => ((delegate* unmanaged<nint, int>)NativeLibrary.GetExport(library, "XCloseDisplay"))(display);

    static PlatformNotSupportedException Fault(string reason) => new($"No window can be opened: {reason}.");
}
