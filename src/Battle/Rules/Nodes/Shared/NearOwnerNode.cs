using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes
{
    /// <summary>Whether a companion is within a radius of its owner; its own size is added to that.</summary>
    [Category(Categories.Behaviours)]
    public abstract class NearOwnerNode<TInfo, TKind> : ActorNode<TInfo> where TInfo : class, IActorInfo where TKind : ICompanionKind<TInfo>
    {
        [Slot(0)] public readonly InputFlow Prev = new();
        [Slot(1)] public readonly OutputFlow Success = new();
        [Slot(2)] public readonly OutputFlow Fail = new();
        [Slot(3)] public readonly InputSlot<float> SearchRadius = new();

        protected override void Execute(TInfo companion, ExecuteContext context) =>
            context.Next(IsNearOwner(companion, context, companion.PositionComponent.Position) ? Success : Fail);

        protected bool IsNearOwner(TInfo companion, ExecuteContext context, Point2F place) =>
            PositionHelper.Find(context.GameState, TKind.OwnerOf(companion)) is { } owner
            && MathHelpers.Distance(owner, place) <= TKind.SizeOf(companion, context.GameState) + SearchRadius.Read(context);
    }
}

namespace Kalvo.Engine.Game.Nodes.Pets.Behaviours
{
    [Graph("Pet")]
    public sealed class IfNearPlayerRadiusNode : NearOwnerNode<PetInfo, PetNode>;
}

namespace Kalvo.Engine.Game.Nodes.Buddies.Behaviours
{
    [Graph("Buddy")]
    public sealed class IfNearPlayerRadiusNode : NearOwnerNode<BuddyInfo, BuddyNode>;

    /// <summary>Whether the end of the buddy's way is near the owner and lets it shoot at the target.</summary>
    [Graph("Buddy")]
    public sealed class CanAttackAndNearPlayerNode : NearOwnerNode<BuddyInfo, BuddyNode>
    {
        protected override void Execute(BuddyInfo buddy, ExecuteContext context)
        {
            var place = context.GameState.Buddies.MoveTargets[buddy.EntityId].TargetPoint;
            context.Next(IsNearOwner(buddy, context, place) && BuddyNode.IsTargetInSight(buddy, context.GameState, place) ? Success : Fail);
        }
    }
}
