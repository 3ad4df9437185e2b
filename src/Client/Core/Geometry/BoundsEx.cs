using System.Numerics;
using Platform;

namespace Game.Utils.ExtensionMethods;

public static class BoundsEx
{
    public static Rect ToRect(this Box box) => new(box.Lower.ToV2FromXY(), box.Size.ToV2FromXY());
    public static Box ToBounds(this Rect rect) => new(rect.Centre.ToV3XY(), rect.Size.ToV3XY());

    /// <summary>A point inside with two decimals; the same seed gives the same point, and "random" another one each time.</summary>
    public static Vector3 GetRandomPoint(this Box box, string seed)
    {
        if (seed == "random") seed = Clock.SinceStart.ToString();

        var random = new Random(Hash(seed));
        return new Vector3(Next(box.Lower.X, box.Upper.X), Next(box.Lower.Y, box.Upper.Y), Next(box.Lower.Z, box.Upper.Z));

        float Next(float min, float max) => random.Next((int)(min * 100), (int)(max * 100)) / 100f;
    }

    // The runtime's own hash differs with every start.
    static int Hash(string text) => text.Aggregate(17, (hash, letter) => unchecked(hash * 31 + letter));
}

public static class CameraEx
{
    /// <summary>Width and height of what an orthographic camera sees.</summary>
    public static Vector2 GetSize(this Camera camera) => new(camera.HalfHeight * camera.Aspect * 2, camera.HalfHeight * 2);

    /// <summary>What it would see on the whole screen, around its place in the world.</summary>
    public static Box OrthographicBounds(this Camera camera) => new(camera.Transform.Position, camera.SizeOnScreen());

    /// <summary>The same around its place below its parent.</summary>
    public static Box LocalOrthographicBounds(this Camera camera) => new(camera.Transform.LocalPosition, camera.SizeOnScreen());

    static Vector3 SizeOnScreen(this Camera camera) => new(camera.HalfHeight * 2 * Screen.Width / Screen.Height, camera.HalfHeight * 2, 0);
}
