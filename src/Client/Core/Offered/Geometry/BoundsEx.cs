using System.Numerics;
using Platform;

namespace Game.Utils.ExtensionMethods;

/// <summary>Offered to authors: boxes and rectangles made of each other, and random points in a box.</summary>
public static class BoundsEx
{
    public static Rect ToRect(this Box box) => new(box.Lower.ToV2FromXY(), box.Size.ToV2FromXY());
    public static Box ToBounds(this Rect rect) => new(rect.Centre.ToV3XY(), rect.Size.ToV3XY());

    /// <summary>A point inside with two decimals; the same seed gives the same point, and "random" another one each time.</summary>
    public static Vector3 GetRandomPoint(this Box box, string seed)
    {
        if (seed == "random")
            seed = Clock.SinceStart.ToString();

        var random = new Random(Hash(seed));
        return new Vector3(Next(box.Lower.X, box.Upper.X), Next(box.Lower.Y, box.Upper.Y), Next(box.Lower.Z, box.Upper.Z));

        float Next(float min, float max) => random.Next((int)(min * 100), (int)(max * 100)) / 100f;
    }

    // The runtime's own hash differs with every start.
    static int Hash(string text) => text.Aggregate(17, (hash, letter) => unchecked(hash * 31 + letter));
}
