using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>Fixes the aim on a random point around the enemy.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class FixTargetPointAroundNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Next = new();
    [Field(0)] public float MinRadius;
    [Field(1)] public float MaxRadius;

    public override string? FindFault() => MinRadius <= MaxRadius ? null : "the least radius is greater than the greatest";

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
