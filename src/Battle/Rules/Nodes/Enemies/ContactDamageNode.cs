/*
 * Switches an enemy's contact damage off or on through its entry in IgnoreContactDamages, then
 * goes on at once. The entry stays after the enemy leaves this node.
 */
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>Makes touching the enemy harmless, or harmful again.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class ContactDamageNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Next = new();
    [Field(0)] public bool Ignore;

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        var ignored = context.GameState.Enemies.IgnoreContactDamages;
        // Being present is the whole mark, so the stored value is just default.
        if (Ignore)
            ignored[enemy.EntityId] = default;
        else
            ignored.Delete(enemy.EntityId);
        context.Next(Next);
    }
}
