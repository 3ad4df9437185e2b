using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>Lets the views turn the enemy toward its aim.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class RotateToTargetNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Next = new();

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        ReportTurn(enemy, context.GameState, AimOf(enemy, context.GameState) ?? Point2F.Zero);
        context.Next(Next);
    }
}
