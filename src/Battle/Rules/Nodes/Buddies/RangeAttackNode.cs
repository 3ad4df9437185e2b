/*
 * Lets the buddy attack once when IsReadyToAttack holds, then leaves in the same run, by Success
 * after an attack and by Fail otherwise, so it never waits here for readiness.
 */
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Buddies.Behaviours;

/// <summary>Fires the buddy's own weapon at its target.</summary>
[Category(Categories.Behaviours)]
public sealed class RangeAttackNode : BuddyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(4)] public readonly OutputFlow Fail = new();

    protected override void Execute(BuddyInfo buddy, ExecuteContext context)
    {
        var canAttack = IsReadyToAttack(buddy, context.GameState);
        // The answer found before the attack also picks the exit.
        if (canAttack)
            Buddy.AttackEnemy(context.GameState, buddy.EntityId, TargetOf(buddy));
        context.Next(canAttack ? Success : Fail);
    }
}
