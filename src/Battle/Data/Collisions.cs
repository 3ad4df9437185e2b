using Kalvo.Engine.Descriptions.Enemies;

namespace Kalvo.Engine.Descriptions;

public enum ObstacleType { None = 0, Water = 1, Wall = 2 }

/// <summary>Obstacles that a body passes.</summary>
[Flags]
public enum MoveAbility : byte { Undefined = 0, MoveThroughWalls = 1, MoveThroughWater = 2, MoveThroughEnemy = 4 }

/// <summary>What a physics body is (its category) and what it collides with (its mask).</summary>
[Flags]
public enum CollisionMask
{
    Undefined = 0,
    World = 1,
    WallObstacle = 2,
    WaterObstacle = 4,
    Enemy = 8,
    Player = 16,
    Pet = 32,
    EnemyStatic = 64,
    BulletPlayer = 128,
    BulletEnemy = 256,
    Ability = 512,
    PlayerShield = 1024,

    /// <summary>Not a bit of its own: the bits of <see cref="World"/> and <see cref="PlayerShield"/>.</summary>
    Buddy = World | PlayerShield,
    AllBullets = BulletPlayer | BulletEnemy,
    Obstacle = WallObstacle | WaterObstacle,
    All = 2047,
}

public static class CollisionMaskEx
{
    public static CollisionMask ToCategoryBits(this EnemyType type) => type switch
    {
        EnemyType.Saw or EnemyType.Spikes or EnemyType.Spears => CollisionMask.EnemyStatic,
        EnemyType.ShootingWall => CollisionMask.WallObstacle,
        _ => CollisionMask.Enemy,
    };

    public static CollisionMask ToCategoryBits(this EnemyType type, NpcType npcType)
    {
        var category = type.ToCategoryBits();
        return category == CollisionMask.Enemy && npcType == NpcType.Npc ? CollisionMask.EnemyStatic : category;
    }

    public static CollisionMask ToMask(this EnemyType type) => type switch
    {
        EnemyType.Saw or EnemyType.Spikes or EnemyType.Spears => CollisionMask.World | CollisionMask.Obstacle | CollisionMask.Player,
        EnemyType.ShootingWall => CollisionMask.Enemy | CollisionMask.Player | CollisionMask.BulletPlayer,
        _ => CollisionMask.World | CollisionMask.Obstacle | CollisionMask.BulletPlayer,
    };

    public static CollisionMask ToCategoryBits(this ObstacleType type) => type switch
    {
        ObstacleType.Water => CollisionMask.WaterObstacle,
        ObstacleType.Wall => CollisionMask.WallObstacle,
        _ => CollisionMask.World,
    };

    public static CollisionMask ToMask(this ObstacleType type) => type == ObstacleType.Water
        ? CollisionMask.Enemy | CollisionMask.Player
        : CollisionMask.Enemy | CollisionMask.Player | CollisionMask.AllBullets;

    /// <summary>The width of a physics filter.</summary>
    public static ushort ToUShort(this CollisionMask mask) => unchecked((ushort)mask);

    public static CollisionMask Add(this CollisionMask origin, CollisionMask mask) => origin | mask;
    public static CollisionMask Remove(this CollisionMask origin, CollisionMask mask) => origin & ~mask;
}

public static class MoveAbilityHelper
{
    public static CollisionMask ToCollisionMask(this MoveAbility ability) => (CollisionMask)(((int)ability & 7) << 1);
}
