using System.Diagnostics;
using Desktop.Gpu;
using Desktop.Interface;
using Desktop.Scenes;
using Desktop.Sound;
using Platform;
using Raylib_cs;

namespace Desktop;

/// <summary>The window: reads mouse and keyboard, draws the scene and the interface, plays the sounds.</summary>
public sealed class Window : Host, IDisposable
{
    const int LeastWidth = 270, LeastHeight = 480;

    /// <summary>After so many seconds an unchanged picture is drawn anew, in case the system has lost it.</summary>
    const double LongestKept = 1;

    readonly Atlas atlas;
    readonly GpuTextures textures = new();
    readonly QuadBatch quads;
    readonly SceneDrawer scene;
    readonly InterfaceDrawer flat;
    readonly List<Camera> cameras = [];
    readonly SmoothTargets smoothTargets = new();
    readonly Input input;
    readonly SoundPlayer sounds = new();
    bool hadFocus = true, isMinimised;
    long frameStart, lastDrawn;
    bool isKept;
    Shown shown;

    /// <exception cref="PlatformNotSupportedException">The machine can show no window.</exception>
    public Window(string title, int width, int height)
    {
        // The library does not report this; it ends the program.
        if (OperatingSystem.IsLinux() && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")))
            throw new PlatformNotSupportedException("No window can be opened: there is no display (DISPLAY is not set).");
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        // The frame loop pauses by itself when the window is minimised, and must not be held up inside the library.
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow);
        Raylib.InitWindow(width, height, title);
        if (!Raylib.IsWindowReady())
            throw new PlatformNotSupportedException("No window can be opened: the graphics driver offers no OpenGL 3.3.");
        FitOnMonitor(width, height);
        Raylib.SetWindowMinSize(LeastWidth, LeastHeight);
        Raylib.SetExitKey(KeyboardKey.Null);
        // Flat pictures have no back; the scene switches culling on for bodies and off again.
        Rlgl.DisableBackfaceCulling();
        input = new Input(this);
        atlas = new Atlas();
        quads = new QuadBatch();
        var art = new ArtPictures(atlas);
        scene = new SceneDrawer(quads, new SpaceDrawer(art, textures));
        flat = new InterfaceDrawer(quads, atlas, art, textures, scene);
        Resize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    /// <summary>On a low monitor the window begins smaller, in the same proportions, with room for title bar and task bar.</summary>
    static void FitOnMonitor(int width, int height)
    {
        var monitor = Raylib.GetCurrentMonitor();
        var room = (int)(Raylib.GetMonitorHeight(monitor) * 0.89f);
        if (room < LeastHeight || room >= height)
            return;
        var narrower = room * width / height;
        var corner = Raylib.GetMonitorPosition(monitor);
        Raylib.SetWindowSize(narrower, room);
        Raylib.SetWindowPosition((int)corner.X + (Raylib.GetMonitorWidth(monitor) - narrower) / 2, (int)corner.Y + room / 20);
    }

    /// <summary>Calls to the graphics card in the last frame.</summary>
    public int Calls { get; private set; }

    /// <summary>A machine without a graphics card begins with the middle quality, which it can draw fast enough.</summary>
    public override void Opened(Options options)
    {
        string[] software = ["llvmpipe", "softpipe", "SwiftShader", "Basic Render"];
        if (software.Any(name => Gl.Renderer.Contains(name, StringComparison.OrdinalIgnoreCase)))
            Platform.Screen.Quality = 1;
    }

    public override void ReadInput()
    {
        Raylib.PollInputEvents();
        if (Raylib.WindowShouldClose())
            FrameLoop.Quit();
        if (Raylib.IsWindowMinimized() != isMinimised)
        {
            isMinimised = !isMinimised;
            if (isMinimised)
            {
                sounds.Pause();
                Minimise();
            }
            else
                Restore();
        }
        // Some systems give a minimised window no size.
        if (!isMinimised)
            Resize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        if (Raylib.IsWindowFocused() != hadFocus)
            Focus(hadFocus = !hadFocus);
        input.Read();
    }

    public override string GraphicsName => Gl.Renderer;

    public override string GraphicsVendor => Gl.Vendor;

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
        get => Raylib.GetClipboardText_();
        set => Raylib.SetClipboardText(value);
    }

    public override void Draw()
    {
        isKept = !DrawFrame(mayKeep: true);
        if (!isKept)
            Raylib.SwapScreenBuffer();
        sounds.Follow(Sounds.Voices);
    }

    /// <summary>Draws everything anew. When only the interface shows and it has not changed, the picture may stay; then the answer is false.</summary>
    bool DrawFrame(bool mayKeep)
    {
        atlas.Trim();
        textures.Trim();
        (quads.Calls, scene.Calls) = (0, 0);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        scene.Prepare();

        cameras.Clear();
        foreach (var camera in Camera.All)
            if (!IsOfCanvas(camera))
                cameras.Add(camera);
        cameras.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        foreach (var camera in cameras)
            if (camera.Target.Live() != null)
                Render(camera);
        var isNew = DrawWindow(mayKeep);
        Calls = quads.Calls + scene.Calls;
        return isNew;
    }

    public override void Render(Camera camera)
    {
        if (camera.Target.Live() is not { } target)
            return;
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        DrawScene([camera], target.Width, target.Height, textures.FrameOf(target));
        // The target has other pixels now, although nothing that shows it has changed.
        shown = default;
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, Width, Height);
    }

    /// <summary>Canvases are drawn over all scenes, whatever their cameras are told.</summary>
    static bool IsOfCanvas(Camera camera)
    {
        foreach (var canvas in Canvas.Tops)
            if (canvas.Camera == camera)
                return true;
        return false;
    }

    bool DrawWindow(bool mayKeep)
    {
        var seen = cameras.FindAll(static camera => camera.Target.Live() == null);
        var drawn = Platform.Interface.Drawn;
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, Width, Height);
        if (seen.Count > 0)
            DrawScene(seen, Width, Height, 0);
        else if (!drawn.Any(static one => one.Component is Renderer))
        {
            flat.Draw(drawn, Width, Height);
            var state = new Shown(quads.Signature, Width, Height, textures.Sent, atlas.Generation, cameras.Count);
            if (mayKeep && state == shown && cameras.Count == 0 && Stopwatch.GetElapsedTime(lastDrawn).TotalSeconds < LongestKept)
            {
                quads.Drop();
                return false;
            }
            shown = state;
            Clear();
            quads.Flush();
            lastDrawn = Stopwatch.GetTimestamp();
            return true;
        }
        else
            Clear();
        shown = default;
        Rlgl.Viewport(0, 0, Width, Height);
        flat.Draw(drawn, Width, Height);
        quads.Flush();
        return true;

        static void Clear()
        {
            Rlgl.ClearColor(0, 0, 0, 255);
            Rlgl.ClearScreenBuffers();
        }
    }

    /// <summary>What decides how the interface looks, apart from the pixels that textures had before.</summary>
    readonly record struct Shown(int Signature, int Width, int Height, int Sent, int Generation, int Cameras);

    /// <summary>Draws what the cameras see into a frame buffer, by way of a smooth picture where the machine can make one.</summary>
    void DrawScene(List<Camera> seen, int width, int height, uint target)
    {
        var smooth = Quality > 1 ? smoothTargets.Find(width, height) : null;
        foreach (var camera in seen)
        {
            Bind();
            scene.Draw(camera, camera.Pixels, Quality, Bind);
            flat.DrawStanding(camera);
        }
        smooth?.CopyTo(target);

        void Bind()
        {
            if (smooth != null)
                smooth.Begin();
            else
                Rlgl.EnableFramebuffer(target);
        }
    }

    static int Quality => Platform.Screen.Quality;

    /// <summary>Draws the game as it is now and saves that.</summary>
    public override unsafe void SavePicture(string path)
    {
        DrawFrame(mayKeep: false);
        var pixels = Rlgl.ReadScreenPixels(Width, Height);
        var image = new Raylib_cs.Image { Data = pixels, Width = Width, Height = Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        if (!Raylib.ExportImage(image, path))
            Log.Write(LogType.Error, $"The picture {path} can't be saved.");
        Raylib.UnloadImage(image);
    }

    /// <summary>The display paces the frames. While minimised there is nothing to wait for, and with a rate of its own the game waits itself.</summary>
    public override void WaitForNextFrame()
    {
        if (isMinimised)
            Thread.Sleep(50);
        else if (Platform.Screen.FrameRate > 0 || isKept)
        {
            var rate = Platform.Screen.FrameRate > 0 ? Platform.Screen.FrameRate : Math.Max(Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor()), 30);
            var rest = 1.0 / rate - Stopwatch.GetElapsedTime(frameStart).TotalSeconds;
            if (rest > 0)
                Raylib.WaitTime(rest);
        }
        frameStart = Stopwatch.GetTimestamp();
    }

    public void Dispose()
    {
        sounds.Dispose();
        smoothTargets.Dispose();
        scene.Dispose();
        quads.Dispose();
        textures.Dispose();
        atlas.Dispose();
        Raylib.CloseWindow();
    }
}
