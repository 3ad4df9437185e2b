using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>Winds up for an attack. A wait of n ends on run n + 1.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class PrepareToAttackNode : EnemyNode
{
    public enum TargetType
    {
        /// <summary>The aim stays as it is.</summary>
        Nothing = 0,

        /// <summary>The aim follows the target.</summary>
        Target = 1,

        /// <summary>The aim is fixed on where the target is now.</summary>
        Point = 2,
    }

    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<int> Ticks = new();
    [Slot(4)] public readonly InputSlot<bool> Discard = new();
    [Field(0)] public TargetType Target;

    protected override void OnEnter(InputSlot? slot, EnemyInfo enemy, ExecuteContext context)
    {
        var state = context.GameState;
        var ticks = Ticks.Read(context);
        ref var behaviour = ref enemy.StateComponent;
        behaviour.RemainingTicks = ticks;
        if (!state.Contains(behaviour.TargetId))
        {
            context.Next(Fail);
            return;
        }

        if (Target != TargetType.Nothing)
            behaviour.IsTargetFixedPositionValid = Target == TargetType.Point;
        if (Target == TargetType.Point)
            behaviour.TargetFixedPosition = state.Players.Positions[behaviour.TargetId].Position;
        if (!state.Output.IsGenerate)
            return;

        var output = state.Output.Enqueue<PrepareToAttackOutput>();
        output.UniqueId = enemy.EntityId;
        output.PrepareTicks = ticks;
        output.Target = behaviour.TargetId;
        output.TargetFixedPosition = behaviour.TargetFixedPosition;
        output.IsTargetFixedPositionValid = behaviour.IsTargetFixedPositionValid;
    }

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        var state = context.GameState;
        if (Discard.Read(context) || !state.Contains(enemy.StateComponent.TargetId))
            context.Next(Fail);
        else if (--enemy.RemainingTicks < 0)
            context.Next(Success);
        else if (!enemy.StateComponent.IsTargetFixedPositionValid && state.Output.IsGenerate)
        {
            var target = enemy.StateComponent.TargetId;
            var output = state.Output.Enqueue<PrepareToAttackUpdateOutput>();
            output.UniqueId = enemy.EntityId;
            output.Target = target;
            output.TargetFixedPosition = state.Players.Positions[target].Position;
        }
    }
}
