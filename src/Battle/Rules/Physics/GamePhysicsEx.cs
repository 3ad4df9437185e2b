using Kalvo.Engine.Game.Objects;
using nkast.Aether.Physics2D.Common;

namespace Kalvo.Engine.Game.Physics;

public static class GamePhysicsEx
{
    public static Vector2 ToVec2(this Point2F point) => new(point.X, point.Y);

    public static Point2F ToPoint2F(this Vector2 vector) => new(vector.X, vector.Y);

    public static float Dot(this Vector2 a, Vector2 b) => a.X * b.X + a.Y * b.Y;
}
