using System.Numerics;
using Platform;

namespace Game.Utils.ExtensionMethods;

/// <summary>Offered to authors: what an orthographic camera sees.</summary>
public static class CameraEx
{
    /// <summary>Width and height of what an orthographic camera sees.</summary>
    public static Vector2 GetSize(this Camera camera) => new(camera.HalfHeight * camera.Aspect * 2, camera.HalfHeight * 2);

    /// <summary>The area that the camera would see on the whole screen, around its place in the world.</summary>
    public static Box OrthographicBounds(this Camera camera) => new(camera.Transform.Position, camera.SizeOnScreen());

    /// <summary>The area that the camera would see on the whole screen, around its place below its parent.</summary>
    public static Box LocalOrthographicBounds(this Camera camera) => new(camera.Transform.LocalPosition, camera.SizeOnScreen());

    static Vector3 SizeOnScreen(this Camera camera) => new(camera.HalfHeight * 2 * Screen.Width / Screen.Height, camera.HalfHeight * 2, 0);
}
