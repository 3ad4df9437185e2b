using System.Numerics;

namespace Platform;

/// <summary>A Catmull-Rom curve through points, measured in ten samples a segment so that it can be followed at an even speed.</summary>
sealed class SmoothPath
{
    const int SamplesPerSegment = 10;

    readonly Vector3[] samples;
    readonly float[] distances;

    public SmoothPath(Vector3[] points)
    {
        samples = new Vector3[(points.Length - 1) * SamplesPerSegment + 1];
        distances = new float[samples.Length];
        samples[0] = points[0];
        for (var i = 1; i < samples.Length; i++)
        {
            var (segment, part) = ((i - 1) / SamplesPerSegment, ((i - 1) % SamplesPerSegment + 1f) / SamplesPerSegment);
            samples[i] = Curve(points, segment, part);
            distances[i] = distances[i - 1] + Vector3.Distance(samples[i - 1], samples[i]);
        }
    }

    public Vector3 At(float share)
    {
        var wanted = share * distances[^1];
        var next = Array.BinarySearch(distances, wanted);
        if (next < 0)
            next = ~next;
        next = Math.Clamp(next, 1, Math.Max(1, samples.Length - 1));
        if (samples.Length == 1)
            return samples[0];

        var length = distances[next] - distances[next - 1];
        return length == 0 ? samples[next] : Vector3.Lerp(samples[next - 1], samples[next], (wanted - distances[next - 1]) / length);
    }

    static Vector3 Curve(Vector3[] points, int segment, float t)
    {
        var (b, c) = (points[segment], points[segment + 1]);
        var a = segment > 0 ? points[segment - 1] : b - (c - b);
        var d = segment + 2 < points.Length ? points[segment + 2] : c + (c - b);
        return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
    }
}
