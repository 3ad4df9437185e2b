using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.PathFinders;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes
{
    /// <summary>Finds a way to the middle of a free tile around the actor. Without a distance the actor stays where it is.</summary>
    public abstract class FindPathToPlaceNode<TInfo, TKind> : FindPathNode<TInfo, TKind> where TInfo : class, IActorInfo where TKind : IActorKind<TInfo>
    {
        [Slot(5)] public readonly InputSlot<float> SearchRadius = new();

        [Field(0)] public bool MoveDiagonals;

        protected sealed override bool CanMoveDiagonals => MoveDiagonals;

        protected virtual DiscardMoveAbility Discarded => 0;

        protected virtual Point2F? CentreOf(TInfo actor, GameState state) => actor.PositionComponent.Position;

        protected sealed override Point2F? PickEnd(TInfo actor, ExecuteContext context)
        {
            var state = context.GameState;
            if (CentreOf(actor, state) is not { } place)
                return null;

            return TKind.TryPickPlace(state, SearchRadius.Read(context), ref place, Without(TKind.MoveAbilityOf(actor, state), Discarded)) ? place : null;
        }

        protected override void Keep(TInfo actor, GameState state, PathSettings settings, List<Point2F> path, Point2F end, float distance)
        {
            state.PathFinder.Truncate(settings, path, distance);
            TKind.StoreWay(actor, state, path, end);
        }
    }

    /// <summary>Finds a way to the middle of a free tile around a companion's owner.</summary>
    public abstract class FindPathToOwnerNode<TInfo, TKind> : FindPathToPlaceNode<TInfo, TKind>
        where TInfo : class, IActorInfo where TKind : ICompanionKind<TInfo>
    {
        protected sealed override Point2F? CentreOf(TInfo companion, GameState state) => PositionHelper.Find(state, TKind.OwnerOf(companion));

        protected sealed override float MarginOf(TInfo companion, GameState state) => 0f;
    }
}

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours
{
    [Graph("Enemy"), ExecuteImmediately]
    public sealed class FindPathToRandomPositionNode : FindPathToPlaceNode<EnemyInfo, EnemyNode>
    {
        [Field(1)] public DiscardMoveAbility DiscardType;

        protected override DiscardMoveAbility Discarded => DiscardType;
    }
}

namespace Kalvo.Engine.Game.Nodes.Pets.Behaviours
{
    [Graph("Pet"), ExecuteImmediately]
    public sealed class FindPointInPlayerRadius : FindPathToOwnerNode<PetInfo, PetNode>;
}

namespace Kalvo.Engine.Game.Nodes.Buddies.Behaviours
{
    [Graph("Buddy")]
    public sealed class FindPathToRandomPositionNode : FindPathToPlaceNode<BuddyInfo, BuddyNode>
    {
        /// <summary>Stored graphs hold this field, but a buddy ignores it.</summary>
        [Field(1)] public DiscardMoveAbility DiscardType;
    }

    /// <summary>Unlike a pet, a buddy without a distance goes all the way.</summary>
    [Graph("Buddy")]
    public sealed class FindPointInPlayerRadiusNode : FindPathToOwnerNode<BuddyInfo, BuddyNode>
    {
        protected override void Keep(BuddyInfo buddy, GameState state, PathSettings settings, List<Point2F> path, Point2F end, float distance) =>
            base.Keep(buddy, state, settings, path, end, distance > 0f ? distance : float.MaxValue);
    }
}
