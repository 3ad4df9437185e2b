/*
 * Queues the enemy's id, its target and its modified melee or ranged damage for the output, then
 * goes on to Next straight from OnEnter. It writes nothing to the enemy itself.
 */
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Customs;

/// <summary>Reports a sample of the enemy's damage.</summary>
[Category(Categories.Customs)]
public sealed class AnalyticsNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Next = new();
    [Field(0)] public AnalyticType Type;

    protected override void OnEnter(InputSlot? slot, EnemyInfo enemy, ExecuteContext context)
    {
        var state = context.GameState;
        // The damage is worked out only if output is wanted. The exit stands outside this check,
        // so the graph takes the same path with output on or off.
        if (state.Output.IsGenerate)
        {
            var output = state.Output.Enqueue<AnalyticOutput>();
            output.UniqueId = enemy.EntityId;
            output.Target = enemy.StateComponent.TargetId;
            output.Type = Type;
            // A type other than these two is still reported, with a value of 0.
            output.Value = Type switch
            {
                AnalyticType.MeleeDamage => DamageHelpers.GetModifiedEnemyMeleeDamage(state, enemy.Id, enemy.Level),
                AnalyticType.RangeDamage => DamageHelpers.GetModifiedEnemyRangedDamage(state, enemy.Id, enemy.Level),
                _ => 0,
            };
        }

        context.Next(Next);
    }
}
