using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Outputs;

/// <summary>A bullet exploded. The engine sends none.</summary>
public sealed class BulletExploudOutput : Output
{
    public Point2F Position;
    public float Radius;
    public float Duration;

    public override void Reset()
    {
        Position = default;
        Radius = default;
        Duration = default;
    }
}

/// <summary>An enemy prepares to explode, or explodes. The engine sends none.</summary>
public sealed class EnemyExplosionOutput : Output
{
    public enum ExplosionState { Preparing = 0, Explosion = 1 }

    public EntityId Owner;
    public ExplosionState State;
    public float SecondsToExplosion;
    public float DamageRange;
    public Point2F Position;

    public override void Reset()
    {
        Owner = default;
        State = default;
        SecondsToExplosion = default;
        DamageRange = default;
        Position = default;
    }
}

/// <summary>An enemy's aim line follows its target. The engine sends none.</summary>
public sealed class FollowTargetOutput : Output
{
    public UniqueId Owner;
    public bool Draw;
    public Point2F EndPosition;

    public override void Reset()
    {
        Owner = default;
        Draw = default;
        EndPosition = default;
    }
}

/// <summary>An entity stands here. The engine sends none.</summary>
public sealed class PositionOutput : Output
{
    public UniqueId UniqueId;
    public Point2F Position;

    public override void Reset()
    {
        UniqueId = default;
        Position = default;
    }
}
