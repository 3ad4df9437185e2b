using System.Numerics;

namespace Platform.Rooms;

/// <summary>
/// The net that drifts over every liquid, as a picture that repeats without a seam. Each pixel tells how far it lies inside its mesh, so
/// that a shader can cut seams and plates of any width from it, sharp at any size.
/// </summary>
public static class Ripples
{
    /// <summary>Pixels and meshes along each side.</summary>
    public const int Size = 256, Meshes = 8;

    /// <summary>One byte for each pixel: 0 on a seam, 255 deep inside the widest meshes.</summary>
    public static byte[] Paint()
    {
        var random = new Random(5);
        var middles = new Vector2[Meshes * Meshes];
        for (var i = 0; i < middles.Length; i++)
            middles[i] = new Vector2(0.5f + random.Off(0.36f), 0.5f + random.Off(0.36f));

        var pixels = new byte[Size * Size];
        Parallel.For(0, Size, y =>
        {
            for (var x = 0; x < Size; x++)
                pixels[y * Size + x] = (byte)(Math.Clamp(Depth(new Vector2(x, y) * Meshes / Size, middles), 0, 1) * 255);
        });
        return pixels;
    }

    static float Depth(Vector2 place, Vector2[] middles)
    {
        const float roundness = 7;
        Span<float> distances = stackalloc float[25];
        for (var i = 0; i < distances.Length; i++)
        {
            var (x, y) = ((int)place.X + i % 5 - 2, (int)place.Y + i / 5 - 2);
            distances[i] = Vector2.Distance(place, new Vector2(x, y) + middles[(y + Meshes) % Meshes * Meshes + (x + Meshes) % Meshes]);
        }
        distances.Sort();

        // The nearest borders count together, which rounds the corners of a mesh.
        var nearness = 0f;
        foreach (var distance in distances[1..5])
            nearness += MathF.Exp((distances[0] - distance) * roundness);

        // A slow swell lets seams break off here and grow thick there.
        var turn = place * MathF.Tau / Meshes;
        var swell = MathF.Sin(turn.X * 2 + MathF.Sin(turn.Y * 3)) * MathF.Sin(turn.Y * 2 + MathF.Cos(turn.X) * 2);
        return 0.2f - MathF.Log(nearness) / roundness + swell * 0.14f;
    }
}
