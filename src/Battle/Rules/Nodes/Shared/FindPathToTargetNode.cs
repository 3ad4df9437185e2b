using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.PathFinders;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes
{
    /// <summary>How far a way to a target leads: all the way, or until the end is in sight.</summary>
    public enum PathType { Default = 0, Partly = 1 }

    /// <summary>Finds a way to the corner of a tile near the target. Without a distance it leads all the way.</summary>
    public abstract class FindPathToTargetNode<TInfo, TKind> : FindPathNode<TInfo, TKind> where TInfo : class, IActorInfo where TKind : IActorKind<TInfo>
    {
        [Slot(5)] public readonly InputSlot<float> RandomRadius = new();

        [Field(0)] public PathType Path;
        [Field(1)] public bool MoveDiagonals;
        [Field(2)] public bool AddReversePath;
        [Field(3)] public DiscardMoveAbility DiscardType;

        protected sealed override bool CanMoveDiagonals => MoveDiagonals;

        protected sealed override Point2F? PickEnd(TInfo actor, ExecuteContext context)
        {
            var state = context.GameState;
            if (TKind.TargetPositionOf(actor, state) is not { } target)
                return null;

            return RandomTile.FreeNear(state, target, RandomRadius.Read(context), Without(TKind.MoveAbilityOf(actor, state), DiscardType));
        }

        protected sealed override void Keep(TInfo actor, GameState state, PathSettings settings, List<Point2F> path, Point2F end, float distance)
        {
            if (Path == PathType.Partly)
                CutAtSight(state, path, end);
            if (distance > 0f)
                state.PathFinder.Truncate(settings, path, distance);
            if (AddReversePath)
                AddWayBack(path);
            TKind.StoreWay(actor, state, path, goal: Point2F.Zero);
        }

        static void CutAtSight(GameState state, List<Point2F> path, Point2F end)
        {
            for (var i = 0; i < path.Count; i++)
                if (PhysicHelper.IsClear(state, path[i], end, CollisionMask.Obstacle))
                    path.RemoveRange(i + 1, path.Count - i - 1);
        }

        static void AddWayBack(List<Point2F> path)
        {
            for (var i = path.Count - 1; i >= 0; i--)
                path.Add(path[i]);
        }
    }
}

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours
{
    [Graph("Enemy"), ExecuteImmediately]
    public sealed class FindPathToTargetNode : FindPathToTargetNode<EnemyInfo, EnemyNode>;
}

namespace Kalvo.Engine.Game.Nodes.Buddies.Behaviours
{
    [Graph("Buddy")]
    public sealed class FindPathToTargetNode : FindPathToTargetNode<BuddyInfo, BuddyNode>;
}
