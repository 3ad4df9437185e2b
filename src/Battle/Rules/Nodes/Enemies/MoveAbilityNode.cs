using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>Changes what the enemy's ways may lead through. Its body collides as before.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class MoveAbilityNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Next = new();
    [Field(0)] public MoveAbility Ability;

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        context.GameState.Enemies.MoveAbilities[enemy.EntityId] = new EnemyMoveAbilityComponent { MoveAbility = Ability };
        context.Next(Next);
    }
}
