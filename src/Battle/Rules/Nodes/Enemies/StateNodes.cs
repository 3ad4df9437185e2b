using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Systems;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Enemies.States;

[Category(Categories.States)]
public sealed class ContactsNode : EnemyNode
{
    [Slot(0)] public readonly OutputSlot<bool> IsContactedWithTarget = new();
    [Slot(1)] public readonly OutputSlot<bool> IsContactedWithAnyPlayer = new();

    protected override void GetValue(OutputSlot slot, EnemyInfo enemy, ExecuteContext context, ref SlotValue value)
    {
        var state = context.GameState;
        if (slot == IsContactedWithTarget)
            value.AsBool = IsTargetInContact(enemy, state);
        else if (slot == IsContactedWithAnyPlayer)
            value.AsBool = state.Physics.IsContactedWith(Body(enemy, state), PhysicBodyOwnerType.Player);
    }

    static bool IsTargetInContact(EnemyInfo enemy, GameState state)
    {
        using var players = state.Contacts(Body(enemy, state), PhysicBodyOwnerType.Player, isTouching: false);
        return players.Entities.Contains(enemy.StateComponent.TargetId);
    }
}

/// <summary>How many of the enemies that this one called are still there.</summary>
[Category(Categories.States)]
public sealed class EnemyChildrenCountNode : EnemyNode
{
    [Slot(0)] public readonly OutputSlot<int> Count = new();

    protected override void GetValue(OutputSlot slot, EnemyInfo enemy, ExecuteContext context, ref SlotValue value)
    {
        var parents = context.GameState.Enemies.Parents;
        using var called = parents.Owners(context.GameState);
        var count = 0;
        foreach (var child in called)
            if (parents[child].Parent == enemy.EntityId)
                count++;
        value.AsInt = count;
    }
}

/// <summary>How many enemies of a kind there are; without a kind all of them, traps and this one too.</summary>
[Category(Categories.States)]
public sealed class EnemyCountNode : EnemyNode
{
    [Slot(0)] public readonly OutputSlot<int> Count = new();
    [Field(0)] public int EnemyId;

    protected override void GetValue(OutputSlot slot, EnemyInfo enemy, ExecuteContext context, ref SlotValue value) =>
        value.AsInt = EnemyId > 0 ? CountKind(context.GameState) : context.GameState.Enemies.Count;

    int CountKind(GameState state)
    {
        var count = 0;
        foreach (var other in state.Enemies)
            if (state.Enemies.Enemies[other].Id == EnemyId)
                count++;
        return count;
    }
}

[Category(Categories.States)]
public sealed class EnemyEntityIdNode : EnemyNode
{
    [Slot(0)] public readonly OutputSlot<EntityId> EntityId = new();

    protected override void GetValue(OutputSlot slot, EnemyInfo enemy, ExecuteContext context, ref SlotValue value) => value.AsEntityId = enemy.EntityId;
}

/// <summary>The length of the enemy's whole way, including the part that is done already.</summary>
[Category(Categories.States)]
public sealed class EnemyPathDistanceNode : EnemyNode
{
    [Slot(0)] public readonly OutputSlot<float> Distance = new();

    protected override void GetValue(OutputSlot slot, EnemyInfo enemy, ExecuteContext context, ref SlotValue value)
    {
        var path = context.GameState.Enemies.MoveTargets[enemy.EntityId].Path;
        var distance = 0f;
        for (var i = 1; i < path?.Count; i++)
            distance += MathHelpers.Distance(path[i - 1], path[i]);
        value.AsFloat = distance;
    }
}

/// <summary>Whether a target was chosen, even if it is gone by now.</summary>
[Category(Categories.States)]
public sealed class HasTargetNode : EnemyNode
{
    [Slot(0)] public readonly OutputSlot<bool> HasTarget = new();

    protected override void GetValue(OutputSlot slot, EnemyInfo enemy, ExecuteContext context, ref SlotValue value) =>
        value.AsBool = enemy.StateComponent.TargetId != EntityId.Empty;
}

[Category(Categories.States)]
public sealed class HealthNode : EnemyNode
{
    [Slot(0)] public readonly OutputSlot<float> Health = new();
    [Slot(1)] public readonly OutputSlot<float> TotalHealth = new();

    protected override void GetValue(OutputSlot slot, EnemyInfo enemy, ExecuteContext context, ref SlotValue value)
    {
        var health = context.GameState.Enemies.Healths[enemy.EntityId];
        if (slot == Health)
            value.AsFloat = health.Health;
        else if (slot == TotalHealth)
            value.AsFloat = health.Total;
    }
}

[Category(Categories.States)]
public sealed class TargetEntityIdNode : EnemyNode
{
    [Slot(0)] public readonly OutputSlot<EntityId> EntityId = new();

    protected override void GetValue(OutputSlot slot, EnemyInfo enemy, ExecuteContext context, ref SlotValue value) =>
        value.AsEntityId = enemy.StateComponent.TargetId;
}
