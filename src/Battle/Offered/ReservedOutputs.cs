using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Outputs;

/// <summary>Offered to authors: an enemy prepares to explode, or explodes. The engine sends none.</summary>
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

/// <summary>Offered to authors: an enemy's aim line follows its target. The engine sends none.</summary>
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
