using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Enemies;

public struct EnemyComponent : IComponent
{
    public int Id;
    public int Level;
    public int ObjectId;
}

/// <summary>What the enemy's behaviour remembers from tick to tick.</summary>
public struct EnemyStateBehaviourComponent : IComponent
{
    public int RemainingTicks;
    public bool NodeActivated;
    public EntityId TargetId;

    /// <summary>A point to aim at in place of the target, when <see cref="IsTargetFixedPositionValid"/>.</summary>
    public Point2F TargetFixedPosition;
    public bool IsTargetFixedPositionValid;

    /// <summary>The first line of its aim preview.</summary>
    public EntityId TrajectoryRoot;
}

/// <summary>The target that the enemy walks to.</summary>
public struct EnemyMoveTargetComponent : IMoveTarget
{
    public EntityId Target;
    public List<Point2F> Path { get; set; }
    public int CurrentIndex { get; set; }

    public sealed class Hook(EntityStatePool pool) : MoveTargetHook<EnemyMoveTargetComponent>(pool);
}

/// <summary>The obstacles that the enemy can cross at present.</summary>
public struct EnemyMoveAbilityComponent : IComponent
{
    public MoveAbility MoveAbility;
}

/// <summary>The enemy that brought this one.</summary>
public struct EnemyParentComponent : IComponent
{
    public EntityId Parent;
}

/// <summary>Marks an enemy at which players don't aim.</summary>
public struct EnemyIgnoreTargetComponent : IComponent;

/// <summary>It doesn't keep the level from being cleared.</summary>
public struct EnemyIgnoreToExitComponent : IComponent;

/// <summary>Marks an enemy whose touch doesn't hurt.</summary>
public struct EnemyIgnoreContactDamageComponent : IComponent;

public struct EnemyHideComponent : IComponent;

/// <summary>It took ranged damage; from then on a head shot no longer kills it outright.</summary>
public struct EnemyRecieveDamageComponent : IComponent
{
    public bool HasDamage;
}

public struct EnemyDecreaseDamageComponent : IComponent
{
    public float DamageDecrease;
}

/// <summary>A character, whom the hero meets and doesn't fight.</summary>
public struct NpcComponent : IComponent
{
    public PlayerIndex PlayerIndex;
    public EnemyType EnemyType;
}

public struct NpcInteractionComponent : IComponent
{
    public int RemainingTicks;
}

public enum SpearsState { Activate = 0, Active = 1, Disactivate = 2, Disactive = 3 }

/// <summary>A trap that goes through its four states again and again.</summary>
public struct EnemySpearsComponent : IComponent
{
    public int ActivateTicks;
    public int ActiveTicks;
    public int DeactivateTicks;
    public int DeactivatedTicks;
    public int DamageCooldown;
    public int StartDelay;
    public int TicksLeft;
    public int DamageCooldownLeft;
    public SpearsState State;
}
