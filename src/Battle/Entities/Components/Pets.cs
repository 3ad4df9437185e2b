using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Pets;

public struct PetComponent : IComponent
{
    public int Id;
    public int Level;
    public EntityId Owner;
    public PlayerIndex PlayerIndex;
}

/// <summary>What the pet's behaviour remembers from tick to tick.</summary>
public struct PetStateBehaviourComponent : IComponent
{
    public int RemainingTicks;
    public EntityId TargetId;
    public int NodeIndex;
}

/// <summary>Where the pet walks.</summary>
public struct PetMoveTargetComponent : IMoveTarget
{
    public Point2F TargetPoint;
    public List<Point2F> Path { get; set; }
    public int CurrentIndex { get; set; }

    public sealed class Hook(EntityStatePool pool) : MoveTargetHook<PetMoveTargetComponent>(pool);
}
