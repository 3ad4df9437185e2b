using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>
/// The battle's plane geometry and number rules. A battle must give the same bits on every run, so the precision of each
/// step is part of its definition: angles go through double precision and are rounded once, everything else is float.
/// </summary>
public static class MathHelpers
{
    const float Pi = 3.1415927f;

    public static float Distance(Point2F from, Point2F to) => Distance(from.X, from.Y, to.X, to.Y);

    /// <summary>The distance in the plane: the heights do not count.</summary>
    public static float Distance(Point3F from, Point3F to) => Distance(from.X, from.Y, to.X, to.Y);

    public static float Distance(float fromX, float fromY, float toX, float toY)
    {
        float dx = toX - fromX, dy = toY - fromY;
        return MathF.Sqrt(dx * dx + dy * dy);
    }

    public static float Distance3(Point3F from, Point3F to) => Distance3(from.X, from.Y, from.Z, to.X, to.Y, to.Z);

    public static float Distance3(float fromX, float fromY, float fromZ, float toX, float toY, float toZ)
    {
        float dx = toX - fromX, dy = toY - fromY, dz = toZ - fromZ;
        return MathF.Sqrt(dx * dx + dy * dy + dz * dz);
    }

    /// <summary>The direction from one point to another in radians, from -pi to pi.</summary>
    public static float GetAngleRadian(Point2F from, Point2F to, bool invertX = false)
    {
        var dy = to.Y - from.Y;
        return (float)Math.Atan2(invertX ? -dy : dy, to.X - from.X);
    }

    public static float RadiansPoint(Point2F from, Point2F to) => GetAngleRadian(from, to);

    /// <summary>A heading from 0 to 360 degrees, with the Y axis pointing down.</summary>
    public static float Degrees(float fromX, float fromY, float toX, float toY)
    {
        var degrees = (float)Math.Atan2(-(toY - fromY), toX - fromX) / Pi * 180f;
        if (degrees < 0f)
            return degrees + 360f;
        return degrees > 360f ? degrees - (int)(degrees / 360f) * 360f : degrees;
    }

    public static float DegreesPoint(Point2F from, Point2F to) => Degrees(from.X, from.Y, to.X, to.Y);

    public static float Rad2Deg(float rad) => rad / Pi * 180f;

    public static float Deg2Rad(float deg) => deg / 180f * Pi;

    public static Point2F PolarRad(float length, float angle) =>
        new((float)(Math.Cos(angle) * length), (float)(Math.Sin(angle) * length));

    public static Point2F PolarDeg(float length, float angle) => PolarRad(length, angle * Pi / 180f);

    public static Point2F PolarFromRad(Point2F start, float length, float angle) => start + PolarRad(length, angle);

    public static Point2F PolarFromDeg(Point2F start, float length, float angle) => start + PolarDeg(length, angle);

    /// <summary>The point at that distance from <paramref name="from"/>, in the direction of <paramref name="to"/>.</summary>
    public static Point2F PolarByPoints(Point2F from, Point2F to, float distance) =>
        from + PolarRad(distance, GetAngleRadian(from, to));

    public static Point2F ScaleLine(Point2F from, Point2F to, float scale) =>
        from + PolarRad(Distance(from, to) * scale, GetAngleRadian(from, to));

    public static Matrix2x2 RotateMatrix(float rad)
    {
        float cos = (float)Math.Cos(rad), sin = (float)Math.Sin(rad);
        return new Matrix2x2(cos, sin, -sin, cos);
    }

    /// <summary>The point turned about the origin, from the X axis towards the Y axis.</summary>
    public static Point2F Rotate(Point2F point, float rad) => RotateMatrix(rad).Multiply(point);

    public static float Dot(Point2F a, Point2F b) => a.X * b.X + a.Y * b.Y;

    public static float Clamp(float input, float left, float right) => input < left ? left : input > right ? right : input;

    public static bool InRange(float value, float min, float max)
    {
        Contract.True(min < max);
        return min <= value && value <= max;
    }

    public static float GetRatio(float value, float min, float max) => (value - min) / (max - min);

    public static float Interpolate(float left, float right, float amount) => right * amount + (1f - amount) * left;

    /// <summary>Halves go to the even neighbour.</summary>
    public static int RoundToInt(float value) => (int)Math.Round((double)value, MidpointRounding.ToEven);

    /// <summary>With d decimals the value is rounded in steps of 1 / (10 x d), not of 1 / 10^d: content is tuned to that.</summary>
    public static float Round(float value, int decimals)
    {
        if (decimals <= 0)
            return (float)Math.Round((double)value, MidpointRounding.ToEven);

        var scale = 10f * Math.Min(decimals, 7);
        return (float)Math.Round((double)(value * scale), MidpointRounding.ToEven) / scale;
    }

    /// <summary>Cuts towards zero, in the same steps as <see cref="Round"/>.</summary>
    public static float Floor(float value, int decimals)
    {
        if (decimals <= 0)
            return (int)value;

        var scale = decimals * 10f;
        return (int)(scale * value) / scale;
    }

    public static bool IsIntersectCircles(Point2F centre0, float radius0, Point2F centre1, float radius1) =>
        Distance(centre0, centre1) <= radius0 + radius1;

    /// <summary>Where the segments a and b cross.</summary>
    public static bool LineIntersects(Point2F a1, Point2F a2, Point2F b1, Point2F b2, out Point2F intersection)
    {
        intersection = Point2F.Zero;
        Point2F b = a2 - a1, d = b2 - b1;
        var den = b.X * d.Y - b.Y * d.X;
        if (den == 0f)
            return false;

        var c = b1 - a1;
        var t = (c.X * d.Y - c.Y * d.X) / den;
        if (t < 0f || t > 1f)
            return false;

        var u = (c.X * b.Y - c.Y * b.X) / den;
        if (u < 0f || u > 1f)
            return false;

        intersection = a1 + b * t;
        return true;
    }

    /// <summary>Whether the segments p1-p2 and p3-p4 cross, end points included; parallel ones never do.</summary>
    public static bool FastLineIntersection(Point2F p1, Point2F p2, Point2F p3, Point2F p4)
    {
        Point2F a = p2 - p1, b = p3 - p4, c = p1 - p3;
        var den = a.Y * b.X - a.X * b.Y;
        if (den == 0f)
            return false;

        var alpha = b.Y * c.X - b.X * c.Y;
        var beta = a.X * c.Y - a.Y * c.X;
        return den > 0f
            ? alpha >= 0f && alpha <= den && beta >= 0f && beta <= den
            : alpha <= 0f && alpha >= den && beta <= 0f && beta >= den;
    }

    /// <summary>Whether the segment p1-p2 touches the quadrilateral with these corners, in any order.</summary>
    public static bool IsLineRecIntersect(Point2F p1, Point2F p2, Point2F r1, Point2F r2, Point2F r3, Point2F r4)
    {
        if (AllAbove(MathF.Min(p1.X, p2.X), r1.X, r2.X, r3.X, r4.X) || AllBelow(MathF.Max(p1.X, p2.X), r1.X, r2.X, r3.X, r4.X) ||
            AllAbove(MathF.Min(p1.Y, p2.Y), r1.Y, r2.Y, r3.Y, r4.Y) || AllBelow(MathF.Max(p1.Y, p2.Y), r1.Y, r2.Y, r3.Y, r4.Y))
            return false;

        float dy = p2.Y - p1.Y, dx = p1.X - p2.X, e = p1.Y * p2.X - p1.X * p2.Y;
        float s1 = Side(r1), s2 = Side(r2), s3 = Side(r3), s4 = Side(r4);
        return !AllAbove(0f, s1, s2, s3, s4) && !AllBelow(0f, s1, s2, s3, s4);

        float Side(Point2F corner) => e + dy * corner.X + dx * corner.Y;
        static bool AllAbove(float value, float a, float b, float c, float d) => value > a && value > b && value > c && value > d;
        static bool AllBelow(float value, float a, float b, float c, float d) => value < a && value < b && value < c && value < d;
    }
}
