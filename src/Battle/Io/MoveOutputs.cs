using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Outputs;

/// <summary>An enemy or a character appeared during play.</summary>
public sealed class SpawnEnemyOutput : Output
{
    public UniqueId UniqueId;
    public int Id;
    public int Level;
    public Point2F Position;
    public int Health;
    public int TotalHealth;

    public override void Reset()
    {
        UniqueId = default;
        Id = default;
        Level = default;
        Position = default;
        Health = default;
        TotalHealth = default;
    }
}

/// <summary>An enemy will appear here.</summary>
public sealed class EnemySpawnPointOutput : Output
{
    public Point2F Position;
    public int Ticks;

    public override void Reset()
    {
        Position = default;
        Ticks = default;
    }
}

/// <summary>A bullet was fired. When an enemy fired it, AnalyticDamage is the enemy's damage.</summary>
public sealed class SpawnBulletOutput : Output
{
    public UniqueId Id;
    public int BulletId;
    public Point2F Position;
    public Point2F TargetPosition;
    public Point2F ExactTargetPosition;
    public bool IsFire;
    public bool IsFreeze;
    public bool IsPoison;
    public bool IsLightning;
    public EntityId Attacker;
    public int AnalyticDamage;

    public override void Reset()
    {
        Id = default;
        BulletId = default;
        Position = default;
        TargetPosition = default;
        ExactTargetPosition = default;
        IsFire = default;
        IsFreeze = default;
        IsPoison = default;
        IsLightning = default;
        Attacker = default;
        AnalyticDamage = default;
    }
}

/// <summary>The line of the shot just fired.</summary>
public sealed class BulletTargetOutput : Output
{
    public Point2F From;
    public Point2F To;

    public override void Reset()
    {
        From = default;
        To = default;
    }
}

/// <summary>A hit is on its way: from a bullet, or from an attack on a point.</summary>
public sealed class SpawnDamageOutput : Output
{
    public UniqueId UniqueId;
    public Point2F Position;
    public int BulletId;
    public int PointAttackId;

    public override void Reset()
    {
        UniqueId = default;
        Position = default;
        BulletId = default;
        PointAttackId = default;
    }
}

/// <summary>Loot dropped; it flies from where the enemy died to where it will lie.</summary>
public sealed class SpawnLootOutput : Output
{
    public UniqueId UniqueId;
    public int LootId;
    public LootType LootType;
    public Point2F Position;
    public Point2F SourcePosition;
    public int Count;

    public override void Reset()
    {
        UniqueId = default;
        LootId = default;
        LootType = default;
        Position = default;
        SourcePosition = default;
        Count = default;
    }
}

/// <summary>An entity left the world.</summary>
public sealed class DeleteOutput : Output
{
    public UniqueId UniqueId;
    public bool Hit;
    public bool RangeDisappear;

    public override void Reset()
    {
        UniqueId = default;
        Hit = default;
        RangeDisappear = default;
    }
}

/// <summary>An entity now stands here.</summary>
public sealed class MoveOutput : Output
{
    public UniqueId UniqueId;
    public Point2F Position;

    public override void Reset()
    {
        UniqueId = default;
        Position = default;
    }
}

/// <summary>An enemy, pet or buddy now follows this path; an empty one means that it stops.</summary>
public sealed class MovePathOutput : Output
{
    public UniqueId Target;
    public readonly List<Point2F> Path = new(32);

    /// <summary>Copies a path; one with fewer than two points counts as no path.</summary>
    public void CopyFrom(List<Point2F>? path)
    {
        Path.Clear();
        if (path is { Count: > 1 })
            Path.AddRange(path);
    }

    public override void Reset()
    {
        Target = default;
        Path.Clear();
    }
}

/// <summary>An entity sets off.</summary>
public sealed class StartMoveOutput : Output
{
    public UniqueId UniqueId;

    public override void Reset() => UniqueId = default;
}

/// <summary>An entity stops.</summary>
public sealed class StopMoveOutput : Output
{
    public UniqueId UniqueId;

    public override void Reset() => UniqueId = default;
}

/// <summary>An enemy turns toward a point.</summary>
public sealed class RotateToPointOutput : Output
{
    public UniqueId Actor;
    public Point2F Target;

    public override void Reset()
    {
        Actor = default;
        Target = default;
    }
}
