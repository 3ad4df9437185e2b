using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Enemies.States;

/// <summary>Whether the enemy has a component.</summary>
[Category(Categories.States)]
public abstract class HasComponentNode : EnemyNode
{
    protected abstract ITable TableOf(GameState state);

    protected sealed override void GetValue(OutputSlot slot, EnemyInfo enemy, ExecuteContext context, ref SlotValue value) =>
        value.AsBool = TableOf(context.GameState).Contains(enemy.EntityId);
}

public sealed class IsBurningNode : HasComponentNode
{
    [Slot(0)] public readonly OutputSlot<bool> IsBurning = new();

    protected override ITable TableOf(GameState state) => state.Enemies.FireDamage;
}

public sealed class IsFrozenNode : HasComponentNode
{
    [Slot(0)] public readonly OutputSlot<bool> IsFrozen = new();

    protected override ITable TableOf(GameState state) => state.Enemies.Freeze;
}

public sealed class IsLightningNode : HasComponentNode
{
    [Slot(0)] public readonly OutputSlot<bool> IsLightning = new();

    protected override ITable TableOf(GameState state) => state.Enemies.LightningDamage;
}

public sealed class IsMovingNode : HasComponentNode
{
    [Slot(0)] public readonly OutputSlot<bool> IsMoving = new();

    protected override ITable TableOf(GameState state) => state.Enemies.MoveTargets;
}

public sealed class IsPoisonNode : HasComponentNode
{
    [Slot(0)] public readonly OutputSlot<bool> IsPoison = new();

    protected override ITable TableOf(GameState state) => state.Enemies.PoisonDamage;
}
