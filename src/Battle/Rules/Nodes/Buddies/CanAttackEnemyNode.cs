using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Buddies.Behaviours;

/// <summary>Whether no wall stands between the buddy and its target.</summary>
[Category(Categories.Behaviours)]
public sealed class CanAttackEnemyNode : BuddyNode
{
    [Slot(0)] public readonly OutputSlot<bool> CanAttack = new();

    protected override void GetValue(OutputSlot slot, BuddyInfo buddy, ExecuteContext context, ref SlotValue value) =>
        value.AsBool = IsTargetInSight(buddy, context.GameState, buddy.PositionComponent.Position);
}
