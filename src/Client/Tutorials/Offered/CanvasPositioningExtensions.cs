using System.Numerics;
using Platform;

namespace Game.Tutorials;

/// <summary>Offered to authors: where something in the world lies on a canvas, counted from the canvas's middle.</summary>
public static class CanvasPositioningExtensions
{
    /// <param name="camera">Without one, the camera that shows the world; where there is none, that of the canvas.</param>
    public static Vector3 WorldToCanvasPosition(this Canvas canvas, Vector3 world, Camera? camera = null) =>
        canvas.ViewportToCanvasPosition((camera ?? FindWorldCamera() ?? canvas.Camera!).ToViewport(world));

    /// <param name="viewport">In shares of the camera's picture.</param>
    public static Vector3 ViewportToCanvasPosition(this Canvas canvas, Vector3 viewport) =>
        new((viewport.AsVector2() - new Vector2(0.5f)) * ((UiRect)canvas.Transform).Size, 0);

    /// <summary>Of the cameras that neither draw into a texture nor show a canvas, the one that draws last.</summary>
    static Camera? FindWorldCamera() =>
        Camera.All.Where(camera => camera.Target == null && !Canvas.Tops.Any(top => top.Camera == camera)).MaxBy(camera => camera.Order);
}
