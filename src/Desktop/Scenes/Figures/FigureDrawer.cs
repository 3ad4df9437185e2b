using System.Numerics;
using Desktop.Gpu;
using Platform.Models;
using Raylib_cs;

namespace Desktop.Scenes;

/// <summary>Draws figures of all kinds in a few calls, however many there are.</summary>
sealed class FigureDrawer : IDisposable
{
    /// <summary>Figures that one program draws. A machine without a graphics card pays for every line of a program, so each has only what it needs.</summary>
    sealed class Batch(params string[] defines)
    {
        public readonly ShaderProgram Program =
            new("figure.vert", "figure.frag", [$"PALETTE_ROWS {GpuPalette.Rows}.0", $"TONE_STEPS {FigureCorner.ToneSteps}.0", .. defines]);

        public readonly TriangleStream Stream = new();
    }

    /// <summary>Figures in their own colours, those in others, those in somebody's shadow, and those one can see through.</summary>
    readonly Batch plain = new(), changed = new("LOOKS"), shaded = new("LOOKS", $"SHADED {ShadowMap.Height}.0"), faint = new("LOOKS", "FAINT");

    /// <summary>The shapes of figures that show through what hides them.</summary>
    readonly Batch hidden = new("LOOKS", "SHAPE");

    readonly Batch[] batches;
    readonly List<ShownFigure> figures = [];
    readonly FigureTracer tracer = new();
    readonly GpuPalette palette = new();
    readonly LookTable looks = new();
    uint shadowTexture;

    public FigureDrawer() => batches = [plain, changed, shaded, faint, hidden];

    /// <summary>Forgets the figures that were added.</summary>
    public void Clear() => figures.Clear();

    public void Add(in ShownFigure figure) => figures.Add(figure);

    /// <summary>Adds a piece of scenery. Its line is thinner, so that those who fight stand out from it.</summary>
    public void Add(Figure figure, in Matrix4x4 world, bool receivesShadow) =>
        Add(new ShownFigure(figure, world, FigureLook.Plain) { Line = 0.75f, ReceivesShadow = receivesShadow });

    /// <summary>Puts all figures in place as they are seen now, and sends them to the graphics card.</summary>
    /// <param name="shadows">Null where no shadows fall on figures.</param>
    public void Trace(in SceneView view, ShadowMap? shadows = null)
    {
        looks.Clear();
        foreach (var batch in batches)
            batch.Stream.Clear();
        foreach (var figure in figures)
        {
            if (!figure.MayShowIn(view.Viewpoint))
                continue;

            var shadeFrom = figure.ReceivesShadow ? shadows?.ShadeOver(figure, view.Light.Sun) : null;
            var batch = figure.Look.IsFaint ? faint : shadeFrom != null ? shaded : figure.Look == FigureLook.Plain ? plain : changed;
            tracer.Trace(figure, view, batch.Stream, batch == plain ? default : looks.Add(figure.Look, shadeFrom ?? 0));
            if (figure.Hidden is { } shape)
                tracer.Trace(figure, view, hidden.Stream, looks.Add(shape, 0));
        }
        foreach (var batch in batches)
            batch.Stream.Upload();
        looks.Upload();
        shadowTexture = shadows?.Texture ?? 0;
        palette.Update(ModelBook.Standard.Palette);
    }

    /// <summary>The corners of the box round all that was traced, in the world.</summary>
    public (Vector3 Lower, Vector3 Upper) Bounds()
    {
        var (lower, upper) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var batch in batches)
            foreach (ref readonly var corner in batch.Stream.Corners.All)
                (lower, upper) = (Vector3.MinNative(lower, corner.Place), Vector3.MaxNative(upper, corner.Place));
        return (lower, upper);
    }

    public void DrawSolid(in SceneView view)
    {
        foreach (var batch in (ReadOnlySpan<Batch>)[plain, changed, shaded])
            if (Begin(batch, view))
            {
                batch.Stream.DrawSolids();
                batch.Stream.DrawFilms();
            }
    }

    /// <summary>Their depth is drawn first, so that one sees through a figure and not into it.</summary>
    public void DrawFaint(in SceneView view)
    {
        if (!Begin(faint, view))
            return;

        Rlgl.ColorMask(false, false, false, false);
        faint.Stream.DrawSolids();
        Rlgl.ColorMask(true, true, true, true);
        faint.Stream.DrawSolids();
        faint.Stream.DrawFilms();
    }

    /// <summary>Draws the shapes of hidden figures where something stands in front of them.</summary>
    public void DrawHidden(in SceneView view)
    {
        // A figure's own limbs don't count: what hides it is nearer by a fourteenth of the way to the eye at least.
        const float thickness = 0.15f;
        if (!Begin(hidden, view))
            return;

        var nearer = view.Viewpoint.ToClip;
        nearer.M43 -= thickness;
        hidden.Program.Set("toClip", nearer);
        Rlgl.DisableDepthMask();
        Gl.DrawOnlyBehind(true);
        hidden.Stream.DrawSolids();
        Gl.DrawOnlyBehind(false);
        Rlgl.EnableDepthMask();
    }

    bool Begin(Batch batch, in SceneView view)
    {
        if (batch.Stream.IsEmpty)
            return false;

        view.Begin(batch.Program);
        var key = KeyLight(view);
        batch.Program.Set("key", key);
        batch.Program.Set("mirror", Vector3.Normalize(key + new Vector3(0, 0.1f, 0.12f)));
        batch.Program.SetTexture("looks", 1, looks.Texture);
        batch.Program.SetTexture("palette", 2, palette.Texture);
        batch.Program.SetTexture("shadows", 3, shadowTexture);
        return true;
    }

    /// <summary>The way to the light in the picture's space: from above, as in a drawing, and from the side on which the sun stands.</summary>
    static Vector3 KeyLight(in SceneView view) =>
        Vector3.Normalize(new Vector3(Vector3.Dot(view.Light.Sun, Vector3.Normalize(view.Viewpoint.Right)), 0.62f, 0.68f));

    public void Dispose()
    {
        foreach (var batch in batches)
        {
            batch.Program.Dispose();
            batch.Stream.Dispose();
        }
        palette.Dispose();
        looks.Dispose();
    }
}
