using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes
{
    /// <summary>No number without a target: every comparison with it is false.</summary>
    [Category(Categories.States)]
    public abstract class DistanceToTargetNode<TInfo, TKind> : ActorNode<TInfo> where TInfo : class, IActorInfo where TKind : IActorKind<TInfo>
    {
        [Slot(0)] public readonly OutputSlot<float> DistanceToTarget = new();

        protected sealed override void GetValue(OutputSlot slot, TInfo actor, ExecuteContext context, ref SlotValue value) =>
            value.AsFloat = TKind.TargetPositionOf(actor, context.GameState) is { } target
                ? MathHelpers.Distance(target, actor.PositionComponent.Position)
                : float.NaN;
    }
}

namespace Kalvo.Engine.Game.Nodes.Enemies.States
{
    [Graph("Enemy")]
    public sealed class DistanceToTargetNode : DistanceToTargetNode<EnemyInfo, EnemyNode>;
}

namespace Kalvo.Engine.Game.Nodes.Buddies.States
{
    [Graph("Buddy")]
    public sealed class DistanceToTargetNode : DistanceToTargetNode<BuddyInfo, BuddyNode>;
}
