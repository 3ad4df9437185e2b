using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>The window system of Linux.</summary>
static unsafe class X11
{
    /// <summary>Why it can show no window; null when it can.</summary>
    public static string? Fault()
    {
        if (!NativeLibrary.TryLoad("libX11.so.6", out var library))
            return "X11 is not installed (the README names the packages)";
        var open = (delegate* unmanaged<nint, nint>)NativeLibrary.GetExport(library, "XOpenDisplay");
        var close = (delegate* unmanaged<nint, int>)NativeLibrary.GetExport(library, "XCloseDisplay");
        var display = open(0);
        if (display == 0)
            return $"there is no display (DISPLAY is \"{Environment.GetEnvironmentVariable("DISPLAY")}\")";
        close(display);
        return null;
    }
}
