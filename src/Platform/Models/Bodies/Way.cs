using System.Numerics;

namespace Platform.Models;

/// <summary>A few points through which a smooth curve runs; at those marked as corners it may turn sharply.</summary>
sealed class Way(Way.Point[] points)
{
    public readonly record struct Point(Vector3 Place, bool IsCorner);

    public IEnumerable<Vector3> Places => points.Select(point => point.Place);

    public (Vector3 Lower, Vector3 Upper) Bounds => (Places.Aggregate(Vector3.Min), Places.Aggregate(Vector3.Max));

    public Vector3 Centre => Places.Aggregate(Vector3.Add) / points.Length;

    /// <summary>For each point of a line, the share of its length that lies before it.</summary>
    public static float[] Shares(List<Vector3> line)
    {
        var reach = new float[line.Count];
        for (var i = 1; i < line.Count; i++)
            reach[i] = reach[i - 1] + Vector3.Distance(line[i - 1], line[i]);
        return [.. reach.Select(length => length / reach[^1])];
    }

    /// <summary>Where a line leads at one of its points.</summary>
    public static Vector3 Direction(List<Vector3> line, int at) => Vector3.Normalize(line[Math.Min(at + 1, line.Count - 1)] - line[Math.Max(at - 1, 0)]);

    /// <summary>The curve from the first point to the last, as finely as the grain asks, and with no edge above the longest.</summary>
    public List<Vector3> Open(float grain, float longest = float.MaxValue) => [.. Curve(isClosed: false, grain, longest), points[^1].Place];

    /// <summary>The curve as a ring, which returns to its first point.</summary>
    public List<Vector3> Closed(float grain, float longest) => [.. Curve(isClosed: true, grain, longest)];

    IEnumerable<Vector3> Curve(bool isClosed, float grain, float longest)
    {
        for (var i = 0; i < points.Length - (isClosed ? 0 : 1); i++)
        {
            var (from, to) = (At(i).Place, At(i + 1).Place);
            var (length, chord) = (Vector3.Distance(from, to), Vector3.Normalize(to - from));
            var (leaving, arriving) = (Tangent(i, isClosed), Tangent(i + 1, isClosed));
            // Towards a corner the curve goes on as the arc that it began.
            var (first, last) = (leaving ?? Mirrored(arriving ?? chord, chord), arriving ?? Mirrored(leaving ?? chord, chord));
            var bend = Angle(first, chord) + Angle(chord, last);
            var steps = Math.Max(bend < 0.01f ? 1 : Body.Steps(length / bend, bend, grain), (int)MathF.Ceiling(length / longest));

            // With handles of this length the curve is as good as a circle's arc.
            var handle = length / (3 * MathF.Pow(MathF.Cos(MathF.Min(bend, MathF.PI) / 4), 2));
            for (var step = 0; step < steps; step++)
                yield return Bezier(from, from + first * handle, to - last * handle, to, step / (float)steps);
        }
    }

    Point At(int number) => points[(number + points.Length) % points.Length];

    /// <summary>Null at a corner and at an open end.</summary>
    Vector3? Tangent(int number, bool isClosed)
    {
        if (At(number).IsCorner || !isClosed && (number == 0 || number == points.Length - 1))
            return null;

        var sum = Vector3.Normalize(At(number).Place - At(number - 1).Place) + Vector3.Normalize(At(number + 1).Place - At(number).Place);
        return sum.LengthSquared() > 1e-6f ? Vector3.Normalize(sum) : null;
    }

    static Vector3 Mirrored(Vector3 direction, Vector3 axis) => -Vector3.Reflect(direction, axis);

    static float Angle(Vector3 a, Vector3 b) => MathF.Acos(Math.Clamp(Vector3.Dot(a, b), -1, 1));

    static Vector3 Bezier(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t)
    {
        var u = 1 - t;
        return u * u * u * a + 3 * u * t * (u * b + t * c) + t * t * t * d;
    }
}
