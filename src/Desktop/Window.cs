using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Desktop.Gpu;
using Desktop.Sound;
using Platform;
using Raylib_cs;

namespace Desktop;

/// <summary>The window: reads mouse and keyboard, draws the scene and the interface, plays the sounds.</summary>
public sealed class Window : Host, IDisposable
{
    public const int MinWidth = 270, MinHeight = 480;

    readonly FrameDrawer drawer;
    readonly Column column = new();
    readonly Input input;
    readonly SoundPlayer sounds;
    readonly string title;
    bool isMinimised, isKept, isClosed;
    long frameStart;

    /// <exception cref="PlatformNotSupportedException">The machine can show no window.</exception>
    public unsafe Window(string title, int width, int height)
    {
        if (!NativeLibrary.TryLoad(Raylib.NativeLibName, typeof(Raylib).Assembly, null, out _))
            throw new PlatformNotSupportedException($"No window can be opened: the library for it {TellLibraryFault()}.");

        // The library does not report a missing display; it ends the program.
        using var display = OperatingSystem.IsLinux() ? new X11() : null;
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        // The frame loop pauses by itself when the window is minimised, and must not be held up inside the library.
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow);
        this.title = title;
        Raylib.SetTraceLogCallback(&EndWithoutOpenGl);
        Raylib.InitWindow(width, height, title);
        Raylib.SetTraceLogCallback(null);
        Raylib.SetWindowMinSize(MinWidth, MinHeight);
        // On macOS a window has no icon, and the library would only log a warning.
        if (!OperatingSystem.IsMacOS())
            ShowIcon();
        Raylib.SetExitKey(KeyboardKey.Null);
        drawer = new FrameDrawer();
        input = new Input(this);
        sounds = new SoundPlayer();
        Resize(Column.Width, Column.Height);
    }

    /// <summary>If the library has a build for this system, its file lies beside the program.</summary>
    static string TellLibraryFault() =>
        Directory.EnumerateFiles(AppContext.BaseDirectory, $"*{Raylib.NativeLibName}.*").Any()
            ? "needs a newer system (the README tells which)"
            : $"has no build for {RuntimeInformation.RuntimeIdentifier}";

    /// <summary>
    /// Where OpenGL or this version of it is missing, the library logs one of these errors, goes on without its window and crashes. No exception can
    /// pass through it, so the program ends here.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static unsafe void EndWithoutOpenGl(int level, sbyte* format, sbyte* values)
    {
        const string noApi = "Error: 65542", noVersion = "Error: 65543", noFormat = "Error: 65545";
        var message = Logging.GetLogMessage((nint)format, (nint)values);
        if (!((string[])[noApi, noVersion, noFormat]).Any(message.Contains))
            return;

        Terminal.PrintError($"No window can be opened: {(message.Contains(noApi) ? "OpenGL is not installed" : "the graphics driver offers no OpenGL 3.3")}.");
        Environment.Exit(1);
    }

    /// <summary>In title bar, task bar and lists of windows, in sizes of their own: Windows makes pictures smaller without smoothing them.</summary>
    static unsafe void ShowIcon()
    {
        // On Windows the library itself finds no file whose path has letters of another alphabet, and a player's own folder may have such a name.
        var icon = Raylib.LoadImageFromMemory(".png", File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "icons", "tolvane.png")));
        var icons = ((int[])[icon.Width, 48, 32, 24, 16]).Select(size =>
        {
            var copy = Raylib.ImageCopy(icon);
            Raylib.ImageResize(ref copy, size, size);
            return copy;
        }).ToArray();
        fixed (Raylib_cs.Image* first = icons)
            Raylib.SetWindowIcons(first, icons.Length);
        foreach (var image in icons)
            Raylib.UnloadImage(image);
        Raylib.UnloadImage(icon);
    }

    /// <summary>
    /// Nine tenths of the monitor's height, which leaves room for title bar and task bar; less on macOS, whose menu bar and Dock take more.
    /// Without a graphics card the window only shrinks.
    /// </summary>
    public void FitOnMonitor()
    {
        var (share, above) = OperatingSystem.IsMacOS() ? (0.83f, 0.09f) : (0.89f, 0.05f);
        var monitor = Raylib.GetCurrentMonitor();
        var (width, height) = (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        var room = (int)(Raylib.GetMonitorHeight(monitor) * share);
        if (room < MinHeight || room >= height && IsSoftwareRenderer)
            return;

        var fitting = room * width / height;
        var corner = Raylib.GetMonitorPosition(monitor);
        Raylib.SetWindowSize(fitting, room);
        Raylib.SetWindowPosition((int)corner.X + (Raylib.GetMonitorWidth(monitor) - fitting) / 2, (int)(corner.Y + room * above));
        Resize(Column.Width, Column.Height);
    }

    static bool IsSoftwareRenderer =>
        ((string[])["llvmpipe", "softpipe", "SwiftShader", "Basic Render"]).Any(name => Gl.Renderer.Contains(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Calls to the graphics card in the last frame.</summary>
    public int Calls => drawer.Calls;

    /// <summary>A machine without a graphics card begins with the middle quality, which it can draw fast enough.</summary>
    public override void Opened(Options options)
    {
        if (IsSoftwareRenderer)
            Screen.Quality = 1;
    }

    public override void ReadInput()
    {
        Poll();
        if (isClosed)
        {
            Hide();
            FrameLoop.Quit();
        }
        if (Raylib.IsWindowMinimized() != isMinimised)
        {
            isMinimised = !isMinimised;
            if (isMinimised)
            {
                sounds.Pause();
                Minimise();
            }
            else
            {
                Raylib.SetWindowTitle(title);
                drawer.ForgetPicture();
                Restore();
            }
        }
        // Some systems give a minimised window no size.
        if (!isMinimised)
            Resize(Column.Width, Column.Height);
        if (Raylib.IsWindowFocused() != FrameLoop.HasFocus)
        {
            drawer.ForgetPicture();
            Focus(!FrameLoop.HasFocus);
        }
    }

    public override string GraphicsName => Gl.Renderer;

    public override string GraphicsVendor => Gl.Vendor;

    public override void Announce(string text) => Raylib.SetWindowTitle($"{text} · {title}");

    public override void Open(Uri address)
    {
        try
        {
            using var opened = Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true });
        }
        catch (System.ComponentModel.Win32Exception)
        {
            Log.Write(LogType.Warning, $"The system has no program for {address.Scheme} addresses.");
        }
    }

    public override string Clipboard
    {
        // Null when nothing was copied, or a picture.
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }

    public override void Draw()
    {
        isKept = !drawer.Draw(Width, Height, mayKeep: true);
        if (!isKept)
        {
            column.MoveToMiddle(Width, Height);
            Raylib.SwapScreenBuffer();
        }
        sounds.Follow(Sounds.Voices);
    }

    public override void Render(Camera camera) => drawer.Render(camera);

    public override void FreeMemory()
    {
        drawer.FreeMemory();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        NativeHeap.Trim();
    }

    /// <summary>Draws the game as it is now and saves that.</summary>
    public override unsafe void SavePicture(string path)
    {
        drawer.Draw(Width, Height, mayKeep: false);
        var pixels = Rlgl.ReadScreenPixels(Width, Height);
        var image = new Raylib_cs.Image { Data = pixels, Width = Width, Height = Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
        byte* png;
        int length;
        fixed (byte* format = ".png"u8)
            png = Raylib.ExportImageToMemory(image, (sbyte*)format, &length);
        Raylib.UnloadImage(image);
        try
        {
            // As with the icon, the library itself can't write to every path on Windows.
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            File.WriteAllBytes(path, new ReadOnlySpan<byte>(png, length));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Write(LogType.Error, $"The picture {path} can't be saved: {exception.Message}");
        }

        Raylib.MemFree(png);
    }

    /// <summary>
    /// Showing a picture waits for the display, where the driver does as it is asked. Where it doesn't, and when nothing was shown, the time
    /// is passed here.
    /// </summary>
    public override void WaitForNextFrame()
    {
        const double minimisedRate = 10, leftToDisplay = 0.002;
        var rate = isMinimised ? minimisedRate : Screen.FrameRate > 0 ? Screen.FrameRate : DisplayRate;
        var rest = 1 / rate - Stopwatch.GetElapsedTime(frameStart).TotalSeconds;
        if (isMinimised)
            Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, rest)));
        else if (rest > leftToDisplay || rest > 0 && isKept)
            ListenUntil(1 / rate);
        frameStart = Stopwatch.GetTimestamp();
    }

    /// <summary>
    /// The library keeps only the last notch of the wheel and shows only one quick click, so it is asked again and again while there is time. An answer
    /// of the server ends the wait: the start asks a dozen questions, each after the answer to the last.
    /// </summary>
    void ListenUntil(double frameSeconds)
    {
        const int pollMilliseconds = 2;
        const double lastStretch = 0.0035;
        while (Rest() > lastStretch && !FrameLoop.HasNews)
        {
            Thread.Sleep(pollMilliseconds);
            Poll();
        }
        if (!FrameLoop.HasNews && Rest() is > 0 and var rest)
            Raylib.WaitTime(rest);

        double Rest() => frameSeconds - Stopwatch.GetElapsedTime(frameStart).TotalSeconds;
    }

    void Poll()
    {
        input.Poll();
        isClosed |= Raylib.WindowShouldClose();
        input.Read();
    }

    /// <summary>Does what the cross does. From any thread.</summary>
    public void Close() => isClosed = true;

    /// <summary>It is closed for the player, while the program still has something to end.</summary>
    public void Hide()
    {
        sounds.Pause();
        Raylib.SetWindowState(ConfigFlags.HiddenWindow);
    }

    /// <summary>A virtual display names no rate.</summary>
    static int DisplayRate => Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor()) is > 0 and var rate ? rate : 60;

    public void Dispose()
    {
        sounds.Dispose();
        column.Dispose();
        drawer.Dispose();
        Raylib.CloseWindow();
    }
}
