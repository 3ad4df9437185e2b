using System.Numerics;
using Game.Utils.ExtensionMethods;

namespace Utils
{
    /// <summary>Offered to authors: takes vectors apart and puts their components together in another order.</summary>
    public static class Vector3Extension
    {
        extension(Vector3 target)
        {
            public Vector3 XFrom(Vector3 from) => target with { X = from.X };
            public Vector3 YFrom(Vector3 from) => target with { Y = from.Y };
            public Vector3 ZFrom(Vector3 from) => target with { Z = from.Z };
            public Vector3 SetX(float x) => target with { X = x };
            public Vector3 SetY(float y) => target with { Y = y };
            public Vector3 SetZ(float z) => target with { Z = z };
            public Vector2 ToVector2FromXZ() => target.xz();

            public Vector3 xyz() => target;
            public Vector3 xzy() => new(target.X, target.Z, target.Y);
            public Vector3 zxy() => new(target.Z, target.X, target.Y);
            public Vector3 zyx() => new(target.Z, target.Y, target.X);
            public Vector3 yxz() => new(target.Y, target.X, target.Z);
            public Vector3 yzx() => new(target.Y, target.Z, target.X);

            public Vector2 xy() => new(target.X, target.Y);
            public Vector2 xz() => new(target.X, target.Z);
            public Vector2 yx() => new(target.Y, target.X);
            public Vector2 yz() => new(target.Y, target.Z);
            public Vector2 zx() => new(target.Z, target.X);
            public Vector2 zy() => new(target.Z, target.Y);

            /// <summary>The counter-clockwise angle from the axis, 0 to 360 degrees.</summary>
            public float ToAngle360(Vector2 axis)
            {
                var angle = Vector3Ex.Angle(target, axis.ToV3XY());
                return target.X * axis.Y - target.Y * axis.X > 0 ? 360 - angle : angle;
            }
        }

        extension(DVector3 target)
        {
            public DVector3 XFrom(DVector3 from) => target with { x = from.x };
            public DVector3 YFrom(DVector3 from) => target with { y = from.y };
            public DVector3 ZFrom(DVector3 from) => target with { z = from.z };
            public DVector3 SetX(float x) => target with { x = x };
            public DVector3 SetY(float y) => target with { y = y };
            public DVector3 SetZ(float z) => target with { z = z };
            public Vector2 ToVector2FromXZ() => new((float)target.x, (float)target.z);
        }
    }
}

namespace Game.Extensions
{
    /// <summary>Offered to authors: two components of a vector in any order.</summary>
    public static class Vector3Extension
    {
        public static Vector2 ToVector2FromXY(this Vector3 target) => new(target.X, target.Y);
        public static Vector2 ToVector2FromYX(this Vector3 target) => new(target.Y, target.X);
        public static Vector2 ToVector2FromYZ(this Vector3 target) => new(target.Y, target.Z);
        public static Vector2 ToVector2FromZX(this Vector3 target) => new(target.Z, target.X);
        public static Vector2 ToVector2FromZY(this Vector3 target) => new(target.Z, target.Y);
        public static Vector3 Mult(Vector3 target, Vector3 other) => target * other;
    }
}
