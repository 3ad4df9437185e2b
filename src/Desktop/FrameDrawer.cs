using System.Diagnostics;
using System.Runtime.InteropServices;
using Desktop.Gpu;
using Desktop.Interface;
using Desktop.Scenes;
using Platform;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// Draws a frame: first what cameras see for textures, then for the window, then the interface over it. When only the interface shows and
/// it has not changed, the picture stays as it is, which spares a machine without a graphics card nearly all its work.
/// </summary>
sealed class FrameDrawer : IDisposable
{
    /// <summary>After so many seconds an unchanged picture is drawn anew, in case the system has lost it.</summary>
    const double LongestKept = 1;

    /// <summary>What decides how the interface looks, apart from the pixels that textures had before.</summary>
    readonly record struct Shown(int Signature, int Width, int Height, int Left, int Below, int Sent, int Generation);

    readonly Atlas atlas = new();
    readonly GpuTextures textures = new();
    readonly QuadBatch quads;
    readonly SmoothTargets smoothTargets = new();
    readonly SceneDrawer scene;
    readonly InterfaceDrawer flat;
    readonly List<Camera> forTextures = [], forWindow = [];
    long lastDrawn;
    Shown shown;

    public FrameDrawer()
    {
        // Flat pictures have no back, and figures leave theirs out by themselves.
        Rlgl.DisableBackfaceCulling();
        quads = new QuadBatch(atlas);
        var art = new ArtPictures(atlas);
        scene = new SceneDrawer(quads, new SpaceDrawer(art, textures), textures, smoothTargets);
        flat = new InterfaceDrawer(quads, atlas, art, textures, scene);
    }

    /// <summary>Calls to the graphics card in the last frame.</summary>
    public int Calls => quads.Calls + Gl.Calls;

    /// <summary>False when the picture before was kept.</summary>
    public bool Draw(int width, int height, bool mayKeep)
    {
        atlas.Trim(isUnseen: false);
        textures.Trim();
        quads.Calls = 0;
        Gl.Calls = 0;
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        scene.Prepare();
        FindCameras();
        foreach (var camera in forTextures)
            Render(camera);

        var drawn = Platform.Interface.Drawn;
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, width, height);
        if (forWindow.Count == 0 && !HasRenderers(drawn))
            return DrawInterfaceAlone(drawn, width, height, mayKeep);

        shown = default;
        if (forWindow.Count > 0)
            DrawScene(CollectionsMarshal.AsSpan(forWindow), width, height, frameBuffer: 0);
        else
            Clear();
        Rlgl.Viewport(0, 0, width, height);
        flat.Draw(drawn, width, height);
        quads.Flush();
        return true;
    }

    /// <summary>Draws what a camera sees into its texture.</summary>
    public void Render(Camera camera)
    {
        if (camera.Target.Live() is not { } texture)
            return;

        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        DrawScene([camera], texture.Width, texture.Height, textures.FrameOf(texture));
        Rlgl.DisableFramebuffer();
        // The texture has other pixels now, although nothing that shows it has changed.
        shown = default;
    }

    /// <summary>The window may have lost its picture, which is drawn anew then.</summary>
    public void ForgetPicture() => shown = default;

    /// <summary>To be called behind a loading screen.</summary>
    public void FreeMemory() => atlas.Trim(isUnseen: true);

    void FindCameras()
    {
        forTextures.Clear();
        forWindow.Clear();
        foreach (var camera in Camera.All)
            if (!IsOfCanvas(camera))
                (camera.Target.Live() != null ? forTextures : forWindow).Add(camera);
        forTextures.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        forWindow.Sort(static (a, b) => a.Order.CompareTo(b.Order));
    }

    /// <summary>Canvases are drawn over all scenes, so the order and target of their cameras have no effect.</summary>
    static bool IsOfCanvas(Camera camera)
    {
        for (var i = 0; i < Canvas.Tops.Count; i++)
            if (Canvas.Tops[i].Camera == camera)
                return true;
        return false;
    }

    static bool HasRenderers(IReadOnlyList<Drawn> drawn)
    {
        for (var i = 0; i < drawn.Count; i++)
            if (drawn[i].Component is Renderer)
                return true;
        return false;
    }

    bool DrawInterfaceAlone(IReadOnlyList<Drawn> drawn, int width, int height, bool mayKeep)
    {
        var callsBefore = quads.Calls;
        flat.Draw(drawn, width, height);
        if (quads.Calls != callsBefore)
        {
            // The batch ran full and has drawn a part already, onto a window that was not cleared.
            quads.Drop();
            Clear();
            flat.Draw(drawn, width, height);
            quads.Flush();
            shown = default;
            return true;
        }

        var now = new Shown(quads.Signature, width, height, Column.Left, Column.Below, textures.Sent, atlas.Generation);
        if (mayKeep && now == shown && Stopwatch.GetElapsedTime(lastDrawn).TotalSeconds < LongestKept)
        {
            quads.Drop();
            return false;
        }
        Clear();
        quads.Flush();
        // A picture that may not be kept is drawn for a file and never shows.
        shown = mayKeep ? now : default;
        lastDrawn = Stopwatch.GetTimestamp();
        return true;
    }

    /// <summary>Draws what the cameras see into a frame buffer, by way of a smooth picture where the machine can make one.</summary>
    void DrawScene(ReadOnlySpan<Camera> cameras, int width, int height, uint frameBuffer)
    {
        // What the first camera leaves out is black in the window, but a texture keeps its old pixels there. So such a texture gets no smooth picture,
        // which would still hold what was last drawn in it.
        var isFilled = cameras[0].Background != null && cameras[0].Viewport == new Rect(0, 0, 1, 1);
        var smooth = Quality.Current.HasSmoothEdges && (isFilled || frameBuffer == 0) ? smoothTargets.Find(width, height) : null;
        if (!isFilled && frameBuffer == 0)
        {
            Rlgl.EnableFramebuffer(smooth?.Frame ?? 0);
            Clear();
        }
        foreach (var camera in cameras)
        {
            scene.Draw(camera, smooth?.Frame ?? frameBuffer);
            flat.DrawStanding(camera);
        }
        smooth?.CopyTo(frameBuffer, width, height);
    }

    static void Clear()
    {
        Rlgl.ClearColor(0, 0, 0, 255);
        Rlgl.ClearScreenBuffers();
    }

    public void Dispose()
    {
        smoothTargets.Dispose();
        scene.Dispose();
        quads.Dispose();
        textures.Dispose();
        atlas.Dispose();
    }
}
