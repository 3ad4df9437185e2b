using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components;

// A component without fields is a mark: all that counts is whether the entity has it.

public struct ActorTypeComponent : IComponent
{
    public ActorType Type;
}

public struct PositionComponent : IComponent
{
    public Point2F Position;
}

/// <summary>Where the entity was before its latest step.</summary>
public struct PreviousPositionComponent : IComponent
{
    public Point2F Position;
}

public struct HealthComponent : IComponent
{
    public int Health;
    public int Total;
}

/// <summary>The entity is to be removed; <see cref="Hit"/> and <see cref="RangeDisappear"/> tell the views how it ends.</summary>
public struct DieComponent : IComponent
{
    public EntityId Attacker;
    public bool Hit;
    public bool RangeDisappear;
}

/// <summary>Takes no damage.</summary>
public struct ImmortalComponent : IComponent;

/// <summary>The shown position of the enemy must be refreshed.</summary>
public struct InvalidPositionComponent : IReportMark;

public struct ObjectIdComponent : IComponent
{
    public ObjectId ObjectId;
    public ObjectId OwnerId;
}

public struct OwnerComponent : IComponent
{
    public EntityId Id;

    public readonly bool MayHaveAnOwner => Id.Id > 0;

    public static implicit operator int(OwnerComponent owner) => owner.Id.Id;
}

public struct PhysicComponent : IComponent
{
    public PhysicBody Body;
}

/// <summary>The target that the entity attacks.</summary>
public struct TargetComponent : IComponent
{
    public EntityId Target;
}

/// <summary>Where an actor walks. The path is borrowed from the world's pool; the table's hook returns it.</summary>
public interface IMoveTarget : IComponent
{
    List<Point2F>? Path { get; }

    /// <summary>The point of the path that was reached last.</summary>
    int CurrentIndex { get; set; }
}
