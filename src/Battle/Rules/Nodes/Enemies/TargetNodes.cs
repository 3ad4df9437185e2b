using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>Takes the nearest hero for its target, of equally near ones the first. Without a distance however far it is.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class FindTargetNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<float> DistanceToFindTarget = new();

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        var state = context.GameState;
        var (nearest, nearestDistance) = (EntityId.Empty, float.MaxValue);
        var players = state.Pool.PopEntityIds(this);
        state.Players.Positions.GetEntities(players);
        foreach (var player in players)
        {
            var distance = MathHelpers.Distance(enemy.PositionComponent.Position, state.Players.Positions[player].Position);
            if (distance < nearestDistance) (nearest, nearestDistance) = (player, distance);
        }

        state.Pool.Return(players);

        var reach = DistanceToFindTarget.Read(context);
        if (nearestDistance > reach && MathF.Abs(reach) > float.Epsilon) nearest = EntityId.Empty;
        enemy.StateComponent.TargetId = nearest;
        context.Next(nearest == EntityId.Empty ? Fail : Success);
    }
}

/// <summary>Fixes the aim on a random point around the enemy.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class FixTargetPointAroundNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Next = new();
    [Field(0)] public float MinRadius;
    [Field(1)] public float MaxRadius;

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        var state = context.GameState;
        var angle = state.Random.Next(6.2831855f);
        var radius = state.Random.Next(MinRadius, MaxRadius);
        var point = MathHelpers.PolarFromRad(enemy.PositionComponent.Position, radius, angle);

        enemy.StateComponent.TargetFixedPosition = PositionHelper.ClampToLevel(state, point);
        enemy.StateComponent.IsTargetFixedPositionValid = true;
        context.Next(Next);
    }
}

/// <summary>Turns the enemy's looks toward its aim.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class RotateToTargetNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Next = new();

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        Report(enemy, context.GameState);
        context.Next(Next);
    }

    static void Report(EnemyInfo enemy, GameState state)
    {
        if (!state.Output.IsGenerate) return;

        var output = state.Output.Enqueue<RotateToPointOutput>();
        output.Actor = enemy.EntityId;
        if (enemy.StateComponent.IsTargetFixedPositionValid) output.Target = enemy.StateComponent.TargetFixedPosition;
        else if (state.Players.Contains(enemy.StateComponent.TargetId)) output.Target = state.Players.Positions[enemy.StateComponent.TargetId].Position;
    }
}
