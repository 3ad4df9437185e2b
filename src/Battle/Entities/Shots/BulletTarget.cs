using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Managers;

/// <summary>One planned bullet of a volley.</summary>
public struct BulletTarget
{
    public Point2F StartPosition;
    public Point2F EndPosition;
    public Point2F Normal;

    /// <summary>The bullet is fired.</summary>
    public bool Result;
    public bool Main;
    public int DecreasedDamage;

    public static BulletTarget From(PhysicHelper.FindWallResult wall, Point2F start, bool main, int decreasedDamage) => new()
    {
        StartPosition = start,
        EndPosition = wall.Point,
        Normal = wall.Normal,
        Result = wall.Result,
        Main = main,
        DecreasedDamage = decreasedDamage,
    };
}
