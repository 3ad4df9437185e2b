using System.Numerics;
using Desktop.Gpu;
using Platform;
using Platform.Models;
using Platform.Rooms;
using Raylib_cs;

namespace Desktop.Scenes;

/// <summary>
/// Draws what cameras see: first the shadows onto a map of the ground, then the solid figures with their dark lines, then the ground, then
/// what shines through (faint figures, sprites, lines, particles).
/// </summary>
sealed class SceneDrawer : IDisposable
{
    /// <summary>The width of dark lines, in pixels of a picture that is 960 high.</summary>
    const float LineWidth = 1.8f, LinePicture = 960;

    readonly FigureDrawer figures = new();
    readonly RoomDrawer rooms = new();
    readonly ShadowMap shadows;
    readonly PortraitDrawer portraits;
    readonly SpaceDrawer space;
    readonly QuadBatch quads;

    public SceneDrawer(QuadBatch quads, SpaceDrawer space, GpuTextures textures, SmoothTargets smoothTargets)
    {
        this.quads = quads;
        this.space = space;
        shadows = new ShadowMap(textures);
        portraits = new PortraitDrawer(figures, quads, textures, smoothTargets);
    }

    /// <summary>Begins a frame: bones settle once, however many cameras look, and carriers before what they carry.</summary>
    public void Prepare()
    {
        foreach (var isCarried in (ReadOnlySpan<bool>)[false, true])
            foreach (var renderer in Renderer.All)
                if (renderer is ModelRenderer model && model.Carrier != null == isCarried)
                    model.Settle(Clock.RealFrameTime);
    }

    /// <summary>Draws into a frame buffer and leaves that bound.</summary>
    public void Draw(Camera camera, uint frame)
    {
        var (light, area) = (Gather(camera), camera.Pixels);
        var toClip = ToClip(camera);
        var view = new SceneView(
            new Viewpoint(toClip, area.Size), light, Quality.Current, ShadowMap.GroundSeenBy(camera), LineWidth * MathF.Max(area.Height / LinePicture, 0.8f));
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableColorBlend();
        shadows.Draw(view);

        Rlgl.EnableFramebuffer(frame);
        Rlgl.Viewport((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        Clear(camera, area);
        figures.Trace(view, view.Quality.ShadesFigures ? shadows : null);
        figures.DrawSolid(view);
        rooms.Draw(view.Begin, shadows.Texture, Clock.Now);

        Rlgl.EnableColorBlend();
        figures.DrawHidden(view);
        figures.DrawFaint(view);
        Rlgl.DisableDepthMask();
        quads.Use(toClip);
        space.Draw(camera, quads);
        quads.Flush();
        Rlgl.EnableDepthMask();
        Rlgl.DisableDepthTest();
        Rlgl.DisableShader();
    }

    /// <summary>Draws the sprites, lines and particles of some layers over all that is drawn already, as a camera that fills the window sees them.</summary>
    public void DrawOver(Camera camera, int layers, float opacity)
    {
        space.Clear();
        foreach (var renderer in Renderer.All)
            if ((layers & 1 << renderer.Object.Layer) != 0 && !space.IsFlat(renderer))
                space.Add(renderer);
        quads.Use(ToClip(camera));
        space.Draw(camera, quads, opacity);
    }

    /// <summary>Draws something that stands between the graphics of a canvas.</summary>
    public void DrawFlat(Renderer renderer, in Drawn drawn, int width, int height)
    {
        // What the canvas does to the object's own space, it does to the world as well.
        var own = renderer.Transform.World;
        if (!Matrix3x2.Invert(new Matrix3x2(own.M11, own.M12, own.M21, own.M22, own.M41, own.M42), out var back))
            return;

        var place = back * drawn.Place;
        const float depth = 1 / 4000f;
        var toPixels = new Matrix4x4(place.M11, place.M12, 0, 0, place.M21, place.M22, 0, 0, 0, 0, depth, 0, place.M31, place.M32, 0, 1);
        var toClip = toPixels * new Matrix4x4(2f / width, 0, 0, 0, 0, 2f / height, 0, 0, 0, 0, 1, 0, -1, -1, 0, 1);
        if (renderer is ModelRenderer or ShapeRenderer)
            portraits.Draw(renderer, new Viewpoint(toClip, new Vector2(width, height)), drawn.Tint);
        else
        {
            quads.Use(toClip);
            space.Draw(renderer, new SpaceDrawer.Sight(Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ, null, drawn.Tint.A), quads);
        }
    }

    /// <summary>Hands all that the camera shows to those who draw it, and tells the light in which it stands.</summary>
    SceneLight Gather(Camera camera)
    {
        figures.Clear();
        shadows.Clear();
        rooms.Clear();
        space.Clear();
        var light = SceneLight.Current;
        foreach (var renderer in Renderer.All)
        {
            if ((camera.Layers & 1 << renderer.Object.Layer) == 0 || space.IsFlat(renderer))
                continue;
            if (renderer is Room room)
            {
                rooms.Add(room, camera, figures);
                light = room.Light ?? light;
            }
            else if (ShownFigure.Of(renderer) is not { } shown)
                space.Add(renderer);
            else
            {
                figures.Add(shown with { ReceivesShadow = renderer.ReceivesShadow });
                if (renderer.CastsShadow)
                    shadows.Add(shown);
            }
        }
        return light;
    }

    /// <summary>The graphics card counts depth from -1.</summary>
    static Matrix4x4 ToClip(Camera camera) => camera.View * camera.Lens * new Matrix4x4(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 2, 0, 0, 0, -1, 1);

    static void Clear(Camera camera, Rect area)
    {
        var (packed, hasColour) = (QuadBatch.Pack(camera.Background ?? default), camera.Background != null);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        Rlgl.ClearColor((byte)packed, (byte)(packed >> 8), (byte)(packed >> 16), (byte)(packed >> 24));
        Rlgl.ColorMask(hasColour, hasColour, hasColour, hasColour);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
        Rlgl.DisableScissorTest();
    }

    public void Dispose()
    {
        figures.Dispose();
        rooms.Dispose();
        shadows.Dispose();
    }
}
