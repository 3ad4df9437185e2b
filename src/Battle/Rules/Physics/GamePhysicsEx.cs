using Kalvo.Engine.Game.Objects;
using nkast.Aether.Physics2D.Common;

namespace Kalvo.Engine.Game.Physics;

public static class GamePhysicsEx
{
    /// <summary>Every point goes into the library this way. The library takes not-a-number without an error, and then loses all its bodies.</summary>
    public static Vector2 ToVec2(this Point2F point)
    {
        Contract.True(float.IsFinite(point.X) && float.IsFinite(point.Y), "A position or a velocity is not a number");
        return new Vector2(point.X, point.Y);
    }

    public static Point2F ToPoint2F(this Vector2 vector) => new(vector.X, vector.Y);

    public static float Dot(this Vector2 a, Vector2 b) => a.X * b.X + a.Y * b.Y;
}
