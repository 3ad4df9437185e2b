/*
 * Branches on how near a buddy is to its owner, and supplies distances to the owner and to the
 * target. The two flow nodes decide in Execute and share IsNearOwner: one passes the buddy's
 * present position, the other the end of its stored way. The two state nodes have no flow; they
 * work out their number in GetValue from current positions. A missing owner makes the flow nodes
 * take Fail and the owner distance NaN.
 */
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Buddies.Behaviours
{
    [Category(Categories.Behaviours)]
    public sealed class IfNearPlayerRadiusNode : BuddyNode
    {
        [Slot(0)] public readonly InputFlow Prev = new();
        [Slot(1)] public readonly OutputFlow Success = new();
        [Slot(2)] public readonly OutputFlow Fail = new();
        [Slot(3)] public readonly InputSlot<float> SearchRadius = new();

        protected override void Execute(BuddyInfo buddy, ExecuteContext context) =>
            context.Next(IsNearOwner(buddy, context, buddy.PositionComponent.Position, SearchRadius) ? Success : Fail);

        /// <summary>
        /// The limit is the buddy's own size plus the slot value, and the limit itself still counts
        /// as near: size 0.5 and radius 3 accept a distance of 3.5. The owner check comes first, so
        /// the position lookup and the slot read are skipped when the owner is absent.
        /// </summary>
        internal static bool IsNearOwner(BuddyInfo buddy, ExecuteContext context, Point2F place, InputSlot<float> searchRadius)
        {
            var state = context.GameState;
            return IsOwnerPresent(buddy, state)
                && MathHelpers.Distance(state.Players.Positions[buddy.Owner].Position, place) <= Description(buddy, state).Size + searchRadius.Read(context);
        }
    }

    /// <summary>Whether the end of the buddy's way is near the owner and lets it shoot at the target.</summary>
    [Category(Categories.Behaviours)]
    public sealed class CanAttackAndNearPlayerNode : BuddyNode
    {
        [Slot(0)] public readonly InputFlow Prev = new();
        [Slot(1)] public readonly OutputFlow Success = new();
        [Slot(2)] public readonly OutputFlow Fail = new();
        [Slot(3)] public readonly InputSlot<float> SearchRadius = new();

        protected override void Execute(BuddyInfo buddy, ExecuteContext context)
        {
            // Both tests below judge this end point, not the place where the buddy stands now.
            var place = context.GameState.Buddies.MoveTargets[buddy.EntityId].TargetPoint;
            // The sight test runs only when the end point is near the owner.
            var isGood = IfNearPlayerRadiusNode.IsNearOwner(buddy, context, place, SearchRadius)
                && CanAttackEnemyNode.IsTargetInSight(buddy, context.GameState, place);
            context.Next(isGood ? Success : Fail);
        }
    }
}

namespace Kalvo.Engine.Game.Nodes.Buddies.States
{
    /// <summary>No number while the owner is gone.</summary>
    [Category(Categories.States)]
    public sealed class DistanceToPlayerNode : BuddyNode
    {
        [Slot(0)] public readonly OutputSlot<float> DistanceToPlayer = new();

        protected override void GetValue(OutputSlot slot, BuddyInfo buddy, ExecuteContext context, ref SlotValue value)
        {
            var players = context.GameState.Players;
            // NaN makes every <, <=, >, >= and == comparison false, so a missing owner passes
            // neither a "closer than" nor a "farther than" test.
            value.AsFloat = players.Contains(buddy.Owner)
                ? MathHelpers.Distance(players.Positions[buddy.Owner].Position, buddy.PositionComponent.Position)
                : float.NaN;
        }
    }

    /// <summary>No number without a target.</summary>
    [Category(Categories.States)]
    public sealed class DistanceToTargetNode : BuddyNode
    {
        [Slot(0)] public readonly OutputSlot<float> DistanceToTarget = new();

        protected override void GetValue(OutputSlot slot, BuddyInfo buddy, ExecuteContext context, ref SlotValue value)
        {
            var enemies = context.GameState.Enemies;
            // The id may outlive the enemy it names, so it is looked up among the living entries
            // before its position is read.
            var target = buddy.StateComponent.TargetId;
            value.AsFloat = enemies.Contains(target)
                ? MathHelpers.Distance(enemies.Positions[target].Position, buddy.PositionComponent.Position)
                : float.NaN;
        }
    }
}
