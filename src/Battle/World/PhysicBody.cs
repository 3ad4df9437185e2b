using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;

namespace Kalvo.Engine.Game.Objects;

/// <summary>The handle of a rigid body in components. Index 0 names none.</summary>
public struct PhysicBody
{
    public int Index;
    public CollisionMask Mask;
    public CollisionMask CategoryBits;
}

/// <summary>What a rigid body stands for. The physics world and the rules share one object for each body.</summary>
public sealed class PhysicBodyOwner(EntityId entityId, int componentTypeIndex, PhysicBodyOwnerType type)
{
    public EntityId EntityId = entityId;

    /// <summary>The component table that owns the body, when one does.</summary>
    public int ComponentTypeIndex = componentTypeIndex;
    public PhysicBodyOwnerType Type = type;
    public CollisionMask StopOnTouchCategory;

    /// <summary>A bullet stops when it touches one of these, once no bounce is left.</summary>
    public CollisionMask StopOnTouchMask;

    /// <summary>Bodies that never stop the bullet.</summary>
    public HashSet<int> ExcludeList { get; } = [];

    /// <summary>Bodies that began touching this one in the present tick.</summary>
    public HashSet<int> BeginContacts { get; } = [];

    /// <summary>Bounces left to a bullet.</summary>
    public int StopOnTouchCount;
    public bool CanBeVelocityZero;

    public PhysicBodyOwner(PhysicBodyOwnerType type) : this(EntityId.Empty, 0, type) { }

    public PhysicBodyOwner(EntityId entityId, PhysicBodyOwnerType type) : this(entityId, 0, type) { }
}

public enum PhysicBodyOwnerType
{
    Undefined = 0,
    World = 1,
    Wall = 2,
    Water = 3,
    Player = 4,
    Pet = 5,
    Enemy = 6,
    Npc = 7,
    Buddy = 8,
    EnemyStatic = 9,
    ExitDoorSensor = 10,
    Bullet = 11,
    PlayerAbility = 12,
    PlayerShield = 13,
}

public static class PhysicBodyOwnerTypeEx
{
    public static PhysicBodyOwnerType ToBodyType(this ObstacleType type) => type switch
    {
        ObstacleType.Water => PhysicBodyOwnerType.Water,
        ObstacleType.Wall => PhysicBodyOwnerType.Wall,
        _ => PhysicBodyOwnerType.Undefined,
    };
}
