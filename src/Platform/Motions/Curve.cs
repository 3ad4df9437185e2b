namespace Platform;

/// <summary>A point of a curve and how steeply the curve comes in and goes out.</summary>
public readonly record struct CurveKey(float Time, float Value, float In = 0, float Out = 0);

/// <summary>Values over time through keys; before the first and after the last it keeps their values.</summary>
public sealed class Curve(params CurveKey[] keys)
{
    public IReadOnlyList<CurveKey> Keys => keys;

    /// <summary>Straight from one point to the next.</summary>
    public static Curve Straight(params (float Time, float Value)[] points)
    {
        float Slope(int from) => from < 0 || from + 1 >= points.Length || points[from + 1].Time == points[from].Time ? 0
            : (points[from + 1].Value - points[from].Value) / (points[from + 1].Time - points[from].Time);
        return new([.. points.Select((p, i) => new CurveKey(p.Time, p.Value, Slope(i - 1), Slope(i)))]);
    }

    public float At(float time)
    {
        if (keys.Length == 0)
            return 0;
        if (time <= keys[0].Time)
            return keys[0].Value;
        if (time >= keys[^1].Time)
            return keys[^1].Value;

        var next = 1;
        while (keys[next].Time <= time)
            next++;
        var (a, b) = (keys[next - 1], keys[next]);
        var length = b.Time - a.Time;
        var t = (time - a.Time) / length;
        var (square, cube) = (t * t, t * t * t);
        return (2 * cube - 3 * square + 1) * a.Value + (cube - 2 * square + t) * length * a.Out
            + (3 * square - 2 * cube) * b.Value + (cube - square) * length * b.In;
    }
}
