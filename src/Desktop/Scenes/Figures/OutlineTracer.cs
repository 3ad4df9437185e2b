using System.Numerics;
using Platform.Models;

namespace Desktop.Scenes;

/// <summary>
/// Lays a band along the edges where a part's skin turns away from the eye. Its width is counted in pixels, so it is the same near and far.
/// The band slopes into the depth: against what lies far behind it has its full width, and it thins out like a brush stroke where one part
/// grows out of another.
/// </summary>
sealed class OutlineTracer
{
    /// <summary>How much deeper the outer side lies, for a figure of the size at which it was written.</summary>
    const float Slope = 0.02f;

    /// <summary>A sharp corner's tip reaches so many widths at most.</summary>
    const float LongestTip = 1.4f;

    /// <summary>An edge shorter than so many pixels has less say in the direction at its ends.</summary>
    const float SureLength = 1.5f;

    /// <summary>The band stays this far above the ground, or the ground would swallow the line under the feet.</summary>
    const float Clearance = 0.004f;

    /// <summary>A corner on the outline: the sum of its edges' outward directions, and the sum of their lengths.</summary>
    record struct Stop(int Corner, Vector2 Outwards, float Weight);

    readonly GrowingBuffer<Stop> stops = new();

    /// <summary>For each corner of the part, one more than the number of its stop; 0 off the outline.</summary>
    int[] stopAt = [];

    /// <param name="width">In pixels.</param>
    /// <param name="scale">The figure's size in the world.</param>
    /// <param name="hasHalo">Whether its outer half is a light line.</param>
    public void Add(MeshPart part, SeenPart seen, Viewpoint viewpoint, TriangleStream stream, float width, float scale, bool hasHalo = false)
    {
        if (stopAt.Length < part.Vertices.Length)
            stopAt = new int[part.Vertices.Length * 2];
        stops.Count = 0;
        var (first, isFront) = (stream.Corners.Count, seen.IsFront);
        foreach (ref readonly var edge in part.Edges.AsSpan())
        {
            if (isFront[edge.First] == isFront[edge.Second])
                continue;

            var along = (seen.Pixels[edge.To] - seen.Pixels[edge.From]) * (isFront[edge.First] ? seen.Front : -seen.Front);
            var outwards = new Vector2(along.Y, -along.X);
            outwards *= MathF.Min(SureLength / (outwards.Length() + 1e-9f), 1);
            var (from, to) = (first + 2 * Visit(edge.From, outwards), first + 2 * Visit(edge.To, outwards));
            var two = stream.Solids.Add(2);
            (two[0], two[1]) = (new MeshTriangle(from, to, to + 1), new MeshTriangle(from, to + 1, from + 1));
        }

        var band = stream.Corners.Add(stops.Count * 2);
        var skin = stream.Corners.All[seen.FirstCorner..];
        for (var i = 0; i < stops.Count; i++)
        {
            var (corner, outwards, weight) = stops.All[i];
            stopAt[corner] = 0;
            var length = outwards.Length() + 1e-9f;
            var aside = outwards * (MathF.Min(weight / length, LongestTip) / length * width * seen.Pixels[corner].Z);
            band[2 * i] = skin[corner] with { Gloss = FigureCorner.InnerLine };
            band[2 * i + 1] = skin[corner] with { Gloss = FigureCorner.OuterLine, Place = Beside(skin[corner].Place, aside, viewpoint, Slope * scale) };
            if (hasHalo)
                band[2 * i + 1].NormalZ = -short.MaxValue;
        }
    }

    int Visit(int corner, Vector2 outwards)
    {
        if (stopAt[corner] == 0)
        {
            stops.Add(1)[0] = new Stop(corner, Vector2.Zero, 0);
            stopAt[corner] = stops.Count;
        }
        ref var stop = ref stops.All[stopAt[corner] - 1];
        (stop.Outwards, stop.Weight) = (stop.Outwards + outwards, stop.Weight + outwards.Length());
        return stopAt[corner] - 1;
    }

    static Vector3 Beside(Vector3 inner, Vector2 aside, Viewpoint viewpoint, float depth)
    {
        var outer = inner + viewpoint.Right * aside.X + viewpoint.Up * aside.Y;
        var ray = viewpoint.Ray(outer);
        var standsOnGround = inner.Y > -Clearance && ray.Y < -0.1f;
        return outer + ray * (standsOnGround ? MathF.Min(depth, (Clearance - outer.Y) / ray.Y) : depth);
    }
}
