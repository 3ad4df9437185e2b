namespace Utils;

/// <summary>Offered to authors: angles, squares and ranges of numbers.</summary>
public static class Math2
{
    public const float PIf = MathF.PI;

    public static double DegToRad(double angle) => angle * Math.PI / 180;
    public static float DegToRad(float angle) => angle * PIf / 180;
    public static double RadToDeg(double angle) => angle * 57.29577951308232;
    public static float RadToDeg(float angle) => angle * 57.295776f;
    public static int CeilToInt(double value) => (int)Math.Ceiling(value);

    /// <summary>Both ends are in range.</summary>
    public static bool InRange(double value, double min, double max) => min <= value && value <= max;

    public static int Sqr(int value) => value * value;
    public static double Sqr(double value) => value * value;

    public static double EnsureRange(double value, double min, double max) =>
        max < min ? throw new ArgumentException(null, nameof(max)) : Math.Min(Math.Max(value, min), max);

    public static int Clamp(int value, int min, int max) => (int)EnsureRange(value, min, max);

    /// <summary>Limits the value to 0 to 1.</summary>
    public static double Clamp(double value) => value < 0 ? 0 : value > 1 ? 1 : value;

    public static double Clamp01(double value) => Clamp(value);
}
