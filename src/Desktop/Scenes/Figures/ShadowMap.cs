using System.Numerics;
using Desktop.Gpu;
using Platform;
using Platform.Models;
using Raylib_cs;

namespace Desktop.Scenes;

/// <summary>
/// The shadows on the ground, as a picture of the ground from above: every figure is pushed down along the light. Where a figure has
/// its dark line, its shadow has a rim that fades out, so the map may be coarse and the shadows are still soft and calm.
/// </summary>
sealed class ShadowMap(GpuTextures textures) : IDisposable
{
    /// <summary>The width of the fading rim, in cells; but never below so many pixels of the map.</summary>
    const float Rim = 0.11f, LeastRim = 1.3f;

    /// <summary>The height that the map spans.</summary>
    public const int Height = 8;

    /// <summary>The map is too coarse for a figure to shade itself or others of its height: only things that are higher by this much shade it.</summary>
    const float Headroom = 0.15f;

    readonly ShaderProgram program = new("shadow.vert", "shadow.frag", $"HEIGHT {Height}.0");

    /// <summary>The figures on the map, each with the box round it when it is pushed along the light and keeps its height.</summary>
    readonly List<(Figure Figure, Vector3 Lower, Vector3 Upper)> prints = [];

    readonly List<ShownFigure> figures = [];
    readonly FigureTracer tracer = new();
    readonly TriangleStream stream = new();
    RenderTexture? map;

    /// <summary>The map as it was last drawn; red is the share of shadow, green the height of what throws it.</summary>
    public uint Texture => textures[map!].Texture;

    /// <summary>The part of the ground that a camera sees: its lower corner, and one over its size.</summary>
    public static Vector4 GroundSeenBy(Camera camera)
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
        lower = Vector2.Round(lower / step, MidpointRounding.ToNegativeInfinity) * step;
        upper = Vector2.Round(upper / step, MidpointRounding.ToPositiveInfinity) * step;
        return new Vector4(lower, 1 / MathF.Max(upper.X - lower.X, 1), 1 / MathF.Max(upper.Y - lower.Y, 1));
    }

    public void Clear() => figures.Clear();

    public void Add(in ShownFigure figure)
    {
        if (figure.Look is { Opacity: > 0.4f, Gone: < 0.6f, IsBubble: false })
            figures.Add(figure);
    }

    /// <summary>Draws the map anew and leaves it bound.</summary>
    public void Draw(in SceneView view)
    {
        var size = view.Quality.ShadowPixels;
        var sun = new Viewpoint(OntoGround(view.Light.Sun, view.Ground), new Vector2(size));
        var rim = MathF.Max(Rim * sun.PixelsPerUnit(Vector3.Zero), LeastRim);
        stream.Clear();
        prints.Clear();
        foreach (var figure in figures)
        {
            if (!figure.MayShowIn(view.Viewpoint))
                continue;

            var first = stream.Corners.Count;
            tracer.TraceShadow(figure, sun, stream, rim);
            if (view.Quality.ShadesFigures)
                NotePrint(figure.Figure, stream.Corners.All[first..], Slant(view.Light.Sun));
        }
        stream.Upload();

        Rlgl.EnableFramebuffer(textures.FrameOf(ref map, size, size));
        Rlgl.Viewport(0, 0, size, size);
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
        program.Use();
        program.Set("toClip", sun.ToClip);
        stream.DrawSolids();
    }

    /// <summary>The height from which on things on the map shade a figure; null when nothing that high is between it and the sun.</summary>
    public float? ShadeOver(in ShownFigure figure, Vector3 sun)
    {
        var mesh = figure.Figure.Model.Mesh;
        var box = Box.Between(mesh.Lower, mesh.Upper).Moved(figure.World * Slant(sun));
        var lower = box.Lower;
        var upper = box.Upper;
        var from = 0f;
        foreach (var print in prints)
            if (print.Figure == figure.Figure)
            {
                lower = print.Lower;
                upper = print.Upper;
                from = print.Upper.Y + Headroom;
            }
        foreach (var (_, least, most) in prints)
            if (most.Y > from && least.X < upper.X && most.X > lower.X && least.Z < upper.Z && most.Z > lower.Z)
                return from;
        return null;
    }

    void NotePrint(Figure figure, ReadOnlySpan<FigureCorner> corners, in Matrix4x4 slant)
    {
        var (lower, upper) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (ref readonly var corner in corners)
        {
            var place = Vector3.Transform(corner.Place, slant);
            (lower, upper) = (Vector3.MinNative(lower, place), Vector3.MaxNative(upper, place));
        }
        prints.Add((figure, lower, upper));
    }

    static Matrix4x4 Slant(Vector3 sun) => Matrix4x4.Identity with { M21 = -sun.X / sun.Y, M23 = -sun.Z / sun.Y };

    static Matrix4x4 OntoGround(Vector3 sun, Vector4 ground) =>
        new Matrix4x4(1, 0, 0, 0, -sun.X / sun.Y, -sun.Z / sun.Y, -1f / Height, 0, 0, 1, 0, 0, -ground.X, -ground.Y, 0, 1)
        * Matrix4x4.CreateScale(ground.Z * 2, ground.W * 2, 1) * Matrix4x4.CreateTranslation(-1, -1, 0);

    public void Dispose()
    {
        program.Dispose();
        stream.Dispose();
    }
}
