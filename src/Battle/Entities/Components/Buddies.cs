using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Buddies;

public struct BuddyComponent : IComponent
{
    public int Id;
    public PlayerIndex PlayerIndex;
    public EntityId Owner;

    /// <summary>Its place among the buddies of its owner's set-up.</summary>
    public int Index;
}

/// <summary>What the buddy's behaviour remembers from tick to tick.</summary>
public struct BuddyStateBehaviourComponent : IComponent
{
    public int RemainingTicks;
    public EntityId TargetId;
    public bool IsFirstAttack;
    public int NodeIndex;
}

/// <summary>Where the buddy walks.</summary>
public struct BuddyMoveTargetComponent : IMoveTarget
{
    public Point2F TargetPoint;
    public List<Point2F> Path { get; set; }
    public int CurrentIndex { get; set; }

    public sealed class Hook(EntityStatePool pool) : MoveTargetHook<BuddyMoveTargetComponent>(pool);
}

public struct BuddyAttackInfoComponent : IComponent
{
    public AttackInfo AttackInfo;
}
