using System.Numerics;
using Desktop.Gpu;
using Platform;
using Platform.Models;
using Platform.Rooms;
using Raylib_cs;

namespace Desktop.Scenes;

/// <summary>
/// Draws what cameras see: first the shadows onto a map of the ground, then the solid figures with their dark lines, then what shines
/// through (sprites, lines, particles), the farthest first.
/// </summary>
sealed class SceneDrawer : IDisposable
{
    /// <summary>Widths of dark lines in the scene and on canvases, in pixels of a window that is 960 high.</summary>
    const float SceneLine = 1.7f, CanvasLine = 2.6f, LineWindow = 960;

    readonly ShaderProgram lit = Program(), lines = Program("LINE"), changed = Program("LOOKS"), changedLines = Program("LOOKS", "LINE");
    readonly ShaderProgram fading = Program("LOOKS", "DISSOLVE"), shade = Program("SHADOW");
    readonly GpuPalette palette = new();

    /// <summary>Figures in their own colours, those in others, those one can see through, and what belongs to a room.</summary>
    readonly FigureDrawer plain = new(), tinted = new(), clear = new(), still = new();
    readonly FigureDrawer[] all;
    readonly RoomDrawer rooms = new();
    readonly SpaceDrawer space;
    readonly QuadBatch quads;
    readonly Dictionary<Renderer, Figure> shapes = [];
    ShadowMap? shadows;

    public SceneDrawer(QuadBatch quads, SpaceDrawer space) => (this.quads, this.space, all) = (quads, space, [plain, tinted, clear, still]);

    static ShaderProgram Program(params string[] defines) => new("figure.vert", "figure.frag", [$"PALETTE_ROWS {GpuPalette.Rows}.0", .. defines]);

    /// <summary>How often the graphics card was called for figures since the last reset.</summary>
    public int Calls
    {
        get => all.Sum(static figures => figures.Calls);
        set
        {
            foreach (var figures in all)
                figures.Calls = value;
        }
    }

    /// <summary>Begins a frame: bones settle once, however many cameras look.</summary>
    public void Prepare()
    {
        foreach (var figures in all)
            figures.Trim();
        foreach (var renderer in Renderer.All)
            if (renderer is ModelRenderer { Figure: { } free, Carrier: null } model)
                free.Settle(Clock.RealFrameTime, model.Place);
        foreach (var renderer in Renderer.All)
            if (renderer is ModelRenderer { Figure: { } carried, Carrier: not null } model)
                carried.Settle(Clock.RealFrameTime, model.Place);
    }

    /// <summary>Draws into the frame buffer that is bound; the area is in its pixels.</summary>
    public void Draw(Camera camera, Rect area, int quality, Action bindTarget)
    {
        foreach (var figures in all)
            figures.Clear();
        rooms.Clear();
        space.Clear();
        var light = SceneLight.Current;
        foreach (var renderer in Renderer.All)
        {
            if ((camera.Layers & 1 << renderer.Object.Layer) == 0 || space.IsFlat(renderer))
                continue;
            if (renderer is Room room)
            {
                rooms.Add(room, camera, still);
                light = room.Light ?? light;
            }
            else
                Sort(renderer);
        }
        // The graphics card counts depth from -1.
        var toClip = camera.View * camera.Lens * new Matrix4x4(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 2, 0, 0, 0, -1, 1);
        var view = new SceneView(
            -camera.Transform.Forward, toClip, area, light, GroundArea(camera), SceneLine * MathF.Max(area.Height / LineWindow, 0.6f));
        foreach (var figures in all)
            figures.Upload(view);
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableColorBlend();

        var hasShadows = quality > 0;
        if (hasShadows)
        {
            shadows ??= new ShadowMap(1024);
            shadows.Begin();
            Rlgl.DisableBackfaceCulling();
            Begin(shade, view);
            plain.Draw(shade);
            tinted.Draw(shade);
            bindTarget();
        }
        Rlgl.Viewport((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        Clear(camera, area);

        Rlgl.EnableBackfaceCulling();
        DrawFigures(plain, lit, lines, view);
        DrawFigures(still, lit, lines, view);
        DrawFigures(tinted, changed, changedLines, view);
        Rlgl.DisableBackfaceCulling();
        rooms.Draw(program => Begin(program, view), hasShadows ? shadows!.Texture : null, Clock.Now);

        Rlgl.EnableColorBlend();
        Rlgl.EnableBackfaceCulling();
        DrawFigures(clear, fading, null, view);
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthMask();
        quads.Use(toClip);
        space.Draw(camera, quads);
        quads.Flush();
        Rlgl.EnableDepthMask();
        Rlgl.DisableDepthTest();
        Rlgl.DisableShader();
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
        var sight = new SpaceDrawer.Sight(Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ, null, drawn.Tint.A);
        if (renderer is not (ModelRenderer or ShapeRenderer))
        {
            quads.Use(toClip);
            space.Draw(renderer, sight, quads);
            return;
        }
        quads.Flush();
        foreach (var figures in all)
            figures.Clear();
        Sort(renderer, drawn.Tint.A);
        QuadBatch.Cut(drawn.Clip);
        ClearDepth();
        Rlgl.EnableDepthTest();
        Rlgl.EnableBackfaceCulling();
        // A canvas has neither haze nor dark corners.
        var light = SceneLight.Current with { HazeRange = new Vector3(0, 1, 0), Corners = 0, Sunlight = Vector3.One };
        var view = new SceneView(-Vector3.UnitZ, toClip, new Rect(0, 0, width, height), light, default, CanvasLine * height / LineWindow);
        foreach (var figures in all)
            figures.Upload(view);
        DrawFigures(plain, lit, lines, view);
        DrawFigures(tinted, changed, changedLines, view);
        DrawFigures(clear, fading, null, view);
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.DisableShader();
        QuadBatch.Cut(null);
    }

    void Sort(Renderer renderer, float opacity = 1)
    {
        var (figure, place) = renderer switch
        {
            ModelRenderer { Figure: { } own } model => (own, model.Place),
            ShapeRenderer shape => (ShapeFigure(shape), shape.Transform.World),
            _ => (null, default),
        };
        if (figure == null)
        {
            space.Add(renderer);
            return;
        }
        var look = renderer.Shared.Length == 0 ? FigureLook.Plain : FigureLook.Of(renderer.Shared[0], Clock.Now);
        look = look with { Opacity = look.Opacity * opacity };
        if (look.Opacity > 0 && look.Gone < 1)
            (look.Opacity < 1 || look.Gone > 0 ? clear : look == FigureLook.Plain ? plain : tinted).Add(figure, place, look);
    }

    Figure? ShapeFigure(ShapeRenderer shape)
    {
        var name = $"shape-{shape.Shape.ToString().ToLowerInvariant()}";
        if (!shapes.TryGetValue(shape, out var figure) || figure.Model.Name != name)
        {
            if (ModelBook.Standard.Find(name) is not { } model)
                return null;
            foreach (var old in shapes.Keys.Where(old => old.Live() == null).ToList())
                shapes.Remove(old);
            shapes[shape] = figure = new Figure(model);
        }
        return figure;
    }

    void DrawFigures(FigureDrawer figures, ShaderProgram faces, ShaderProgram? hull, in SceneView view)
    {
        if (figures.IsEmpty)
            return;
        // Colours come with the models, and those may have been built a moment ago.
        palette.Update(ModelBook.Standard.Palette);
        const int front = 0, back = 1;
        foreach (var (program, hidden) in ((ShaderProgram?, int)[])[(faces, front), (hull, back)])
        {
            if (program == null)
                continue;
            Rlgl.SetCullFace(hidden);
            Begin(program, view);
            program.SetTexture("palette", 2, palette.Texture);
            figures.Draw(program);
        }
    }

    static void Begin(ShaderProgram program, in SceneView view)
    {
        var (light, pixel) = (view.Light, new Vector2(2 / view.Area.Width, 2 / view.Area.Height));
        program.Use();
        program.Set("toClip", view.ToClip);
        program.Set("sun", light.Sun);
        program.Set("ground", view.Ground);
        program.Set("lineWidth", pixel * view.LineWidth);
        program.Set("sunlight", light.Sunlight);
        program.Set("rimLight", light.Rim);
        program.Set("haze", light.Haze);
        program.Set("hazeRange", light.HazeRange with { Y = 1 / (light.HazeRange.Y - light.HazeRange.X) });
        program.Set("corners", new Vector4(pixel, light.Corners, 0));
    }

    /// <summary>The part of the ground that the camera sees: its lower corner, and one over its size.</summary>
    static Vector4 GroundArea(Camera camera)
    {
        const float farthest = 45, step = 2;
        var (lower, upper) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var corner = 0; corner < 4; corner++)
        {
            var from = camera.FromViewport(new Vector3(corner & 1, corner >> 1, camera.Near));
            var way = Vector3.Normalize(camera.FromViewport(new Vector3(corner & 1, corner >> 1, camera.Near * 2 + 1)) - from);
            var distance = way.Y < -0.01f ? MathF.Min(-from.Y / way.Y, farthest) : farthest;
            var point = from + way * MathF.Max(distance, 0);
            lower = Vector2.Min(lower, new Vector2(point.X, point.Z));
            upper = Vector2.Max(upper, new Vector2(point.X, point.Z));
        }
        // Whole steps keep the shadows from trembling while the camera moves.
        lower = Floor(lower / step) * step;
        upper = -Floor(-upper / step) * step;
        return new Vector4(lower, 1 / MathF.Max(upper.X - lower.X, 1), 1 / MathF.Max(upper.Y - lower.Y, 1));

        static Vector2 Floor(Vector2 v) => new(MathF.Floor(v.X), MathF.Floor(v.Y));
    }

    static void Clear(Camera camera, Rect area)
    {
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        var packed = QuadBatch.Pack(camera.Background ?? default);
        Rlgl.ClearColor((byte)packed, (byte)(packed >> 8), (byte)(packed >> 16), (byte)(packed >> 24));
        if (camera.Background == null)
            ClearDepth();
        else
            Rlgl.ClearScreenBuffers();
        Rlgl.DisableScissorTest();
    }

    static void ClearDepth()
    {
        Rlgl.ColorMask(false, false, false, false);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
    }

    public void Dispose()
    {
        foreach (var program in (ShaderProgram[])[lit, lines, changed, changedLines, fading, shade])
            program.Dispose();
        foreach (var figures in all)
            figures.Dispose();
        palette.Dispose();
        rooms.Dispose();
        shadows?.Dispose();
    }
}
