using System.Numerics;
using Desktop.Gpu;
using Platform;
using Platform.Models;
using Raylib_cs;

namespace Desktop.Scenes;

/// <summary>
/// Draws a figure that stands on a canvas, with all that it carries. It is drawn aside with smooth edges and then laid on the canvas like any
/// picture, so masks cut it and groups fade it.
/// </summary>
sealed class PortraitDrawer(FigureDrawer figures, QuadBatch quads, GpuTextures textures, SmoothTargets smoothTargets)
{
    /// <summary>Dark lines are this share of a figure's unit wide, within limits in pixels of a window that is 960 high.</summary>
    const float LineShare = 0.022f, ThinnestLine = 1.6f, ThickestLine = 3, LineWindow = 960;

    /// <summary>A canvas has neither haze nor dark corners, even if the last room had them.</summary>
    static readonly SceneLight light = new() { HazeRange = new Vector3(0, 1, 0), Corners = 0 };

    RenderTexture? picture;

    public void Draw(Renderer renderer, Viewpoint viewpoint, Colour tint)
    {
        if (renderer is ModelRenderer { Carrier: not null } || ShownFigure.Of(renderer) is not { } figure)
            return;

        figures.Clear();
        figures.Add(figure);
        foreach (var other in Renderer.All)
            if (other is ModelRenderer { Carrier: { } carrier } && carrier == renderer && ShownFigure.Of(other) is { } carried)
                figures.Add(carried);

        var window = viewpoint.Size.Y / LineWindow;
        var line = Math.Clamp(LineShare * figure.Scale * viewpoint.PixelsPerUnit(Vector3.Zero), ThinnestLine * window, ThickestLine * window);
        var view = new SceneView(viewpoint, light, Quality.Current, default, line);
        figures.Trace(view);
        if (Covered(viewpoint) is not { } area)
            return;

        // What waits to be drawn may be the figure before this one, in the same picture.
        quads.Flush();
        var (width, height) = ((int)viewpoint.Size.X, (int)viewpoint.Size.Y);
        DrawAside(view, area, textures.FrameOf(ref picture, width, height));
        var colour = QuadBatch.Pack(tint);
        quads.UsePixels(width, height);
        quads.Add(textures[picture].Part(new Rect(area.Corner / viewpoint.Size, area.Size / viewpoint.Size)), area, colour, colour);
    }

    /// <summary>The whole pixels of the window that the traced figures touch, if any.</summary>
    Rect? Covered(Viewpoint viewpoint)
    {
        var (lower, upper) = figures.Bounds();
        if (lower.X > upper.X)
            return null;

        var box = Box.Between(lower, upper).Moved(viewpoint.ToPixels);
        var from = Vector2.Max(Vector2.Round(box.Lower.AsVector2() + viewpoint.Size / 2) - Vector2.One, Vector2.Zero);
        var to = Vector2.Min(Vector2.Round(box.Upper.AsVector2() + viewpoint.Size / 2) + Vector2.One, viewpoint.Size);
        return to.X > from.X && to.Y > from.Y ? new Rect(from, to - from) : null;
    }

    void DrawAside(in SceneView view, Rect area, uint frame)
    {
        var (width, height) = ((int)view.Viewpoint.Size.X, (int)view.Viewpoint.Size.Y);
        var target = smoothTargets.Find(width, height);
        Rlgl.EnableFramebuffer(target?.Frame ?? frame);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
        Rlgl.EnableDepthTest();
        figures.DrawSolid(view);
        figures.DrawFaint(view);
        Rlgl.DisableDepthTest();
        target?.CopyTo(frame, width, height);
        Rlgl.DisableScissorTest();
        Rlgl.DisableFramebuffer();
    }
}
