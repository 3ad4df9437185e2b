using System.Numerics;

namespace Game.Utils.ExtensionMethods;

/// <summary>Offered to authors: angles, single axes and other forms of vectors in a plane.</summary>
public static class Vector2Ex
{
    extension(Vector2 v)
    {
        /// <summary>The angle between two directions, 0 to 180 degrees.</summary>
        public float ToAngle180(Vector2 axis) => Vector3Ex.Angle(v.ToV3XY(), axis.ToV3XY());

        /// <summary>The counter-clockwise angle from the axis, 0 to 360 degrees.</summary>
        public float ToAngle360(Vector2 axis) => v.IsClockwiseOf(axis) ? 360 - v.ToAngle180(axis) : v.ToAngle180(axis);

        /// <summary>The counter-clockwise angle from the axis, -180 to 180 degrees.</summary>
        public float ToAngleNegative180(Vector2 axis) => v.IsClockwiseOf(axis) ? -v.ToAngle180(axis) : v.ToAngle180(axis);

        public Vector3 ToV3XY() => new(v.X, v.Y, 0);
        public Vector3 ToV3XZ() => new(v.X, 0, v.Y);
        public Vector2 Add(float number) => v + new Vector2(number);
        public Vector2 Add(Vector2 other) => v + other;
        public Vector2 Mult(Vector3 other) => new(v.X * other.X, v.Y * other.Y);
        public Vector2 WithX(float x) => v with { X = x };
        public Vector2 WithY(float y) => v with { Y = y };
        public Vector2 ShiftX(float x) => v with { X = v.X + x };
        public Vector2 Abs() => Vector2.Abs(v);

        /// <summary>Halves go to the even neighbour.</summary>
        public Vector2 Round() => new(MathF.Round(v.X), MathF.Round(v.Y));

        /// <summary>A random vector whose components lie between 0 and this one's.</summary>
        public Vector2 RandomTo() => new(v.X.RandomTo(), v.Y.RandomTo());

        public Vector2 InvertX() => v with { X = -v.X };
        public Vector2 InvertY() => v with { Y = -v.Y };

        bool IsClockwiseOf(Vector2 axis) => v.X * axis.Y - v.Y * axis.X > 0;
    }
}

/// <summary>Offered to authors: single axes and other forms of vectors in space.</summary>
public static class Vector3Ex
{
    extension(Vector3 v)
    {
        public Vector2 ToV2FromXY() => new(v.X, v.Y);
        public Vector2 ToV2FromXZ() => new(v.X, v.Z);
        public Vector3 Add(float number) => v + new Vector3(number);
        public Vector3 Add(Vector3 other) => v + other;
        public Vector3 Mult(Vector3 other) => v * other;
        public Vector3 Div(Vector3 other) => v / other;
        public Vector3 WithX(float x) => v with { X = x };
        public Vector3 WithY(float y) => v with { Y = y };
        public Vector3 WithZ(float z) => v with { Z = z };
        public Vector3 Abs() => Vector3.Abs(v);

        /// <summary>Halves go to the even neighbour.</summary>
        public Vector3 Round() => new(MathF.Round(v.X), MathF.Round(v.Y), MathF.Round(v.Z));

        /// <summary>A random vector whose components lie between 0 and this one's.</summary>
        public Vector3 RandomTo() => new(v.X.RandomTo(), v.Y.RandomTo(), v.Z.RandomTo());
    }

    /// <summary>The angle between two directions, 0 to 180 degrees; 0 when one of them has no length.</summary>
    public static float Angle(Vector3 a, Vector3 b)
    {
        var lengths = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return lengths < 1e-15f ? 0 : global::Utils.Math2.RadToDeg(MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1f, 1f)));
    }
}
