using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Buddies;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Buddies;

/// <summary>What a buddy can do. Most of it needs an owner who is still there.</summary>
[Graph("Buddy")]
public abstract class BuddyNode : ActorNode<BuddyInfo>, ICompanionKind<BuddyInfo>
{
    public static float SizeOf(BuddyInfo buddy, GameState state) => state.DescriptionsProvider.GetBuddy(buddy.Id)!.Size;

    public static MoveAbility MoveAbilityOf(BuddyInfo buddy, GameState state) => state.DescriptionsProvider.GetBuddy(buddy.Id)!.MoveAbility;

    public static EntityId OwnerOf(BuddyInfo buddy) => buddy.Owner;

    public static EntityId TargetOf(BuddyInfo buddy) => buddy.StateComponent.TargetId;

    public static Point2F? TargetPositionOf(BuddyInfo buddy, GameState state) => PositionHelper.Find(state, TargetOf(buddy));

    public static bool TryFindTarget(BuddyInfo buddy, GameState state, EntityList enemies, bool ignoreObstacle, float distance)
    {
        var isFound = FindTargetHelper.FindBuddyTarget(state, enemies, buddy.EntityId, ignoreObstacle, distance);
        if (isFound)
            buddy.StateComponent.TargetId = state.Buddies.Targets[buddy.EntityId].Target;
        return isFound;
    }

    public static bool TryPickPlace(GameState state, float radius, ref Point2F place, MoveAbility ability) =>
        BuddyHelpers.GetRandomPosition(state, radius, ref place, ability);

    public static void StoreWay(BuddyInfo buddy, GameState state, List<Point2F> path, Point2F goal) =>
        state.Buddies.MoveTargets[buddy.EntityId] = new BuddyMoveTargetComponent { TargetPoint = goal, Path = path };

    /// <summary>Whether both its owner and its target are still there.</summary>
    internal static bool IsReadyToAttack(BuddyInfo buddy, GameState state) => state.Players.Contains(buddy.Owner) && state.Enemies.Contains(TargetOf(buddy));

    /// <summary>Whether no wall stands between a place and the buddy's target.</summary>
    internal static bool IsTargetInSight(BuddyInfo buddy, GameState state, Point2F from) =>
        TargetPositionOf(buddy, state) is { } target && PhysicHelper.IsClear(state, from, target, CollisionMask.WallObstacle);
}
