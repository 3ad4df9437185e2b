using Kalvo.Engine.Game.Components.Buddies;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.PathFinders;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Buddies.Behaviours;

/// <summary>Finds a way to a free place near the owner.</summary>
[Category(Categories.Behaviours)]
public sealed class FindPointInPlayerRadiusNode : BuddyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<float> MoveDistance = new();
    [Slot(5)] public readonly InputSlot<float> SearchRadius = new();
    [Field(0)] public bool MoveDiagonals;

    protected override void Execute(BuddyInfo buddy, ExecuteContext context)
    {
        var state = context.GameState;
        var isFound = false;
        if (IsOwnerPresent(buddy, state))
        {
            var ability = Description(buddy, state).MoveAbility;
            var target = state.Players.Positions[buddy.Owner].Position;
            isFound = BuddyHelpers.GetRandomPosition(state, SearchRadius.Read(context), ref target, ability)
                && BuddyWay.TryStore(buddy, state, target, new PathSettings { MoveAbility = ability, MoveDiagonals = MoveDiagonals }, MoveDistance.Read(context));
        }

        context.Next(isFound ? Success : Fail);
    }
}

/// <summary>Finds a way to a free place around the buddy. Without a distance the buddy stays where it is.</summary>
[Category(Categories.Behaviours)]
public sealed class FindPathToRandomPositionNode : BuddyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<float> MoveDistance = new();
    [Slot(5)] public readonly InputSlot<float> SearchRadius = new();
    [Field(0)] public bool MoveDiagonals;
    [Field(1)] public DiscardMoveAbility DiscardType;

    protected override void Execute(BuddyInfo buddy, ExecuteContext context)
    {
        var state = context.GameState;
        var description = Description(buddy, state);
        var settings = new PathSettings { MoveAbility = description.MoveAbility, MoveDiagonals = MoveDiagonals, Radius = description.Size };
        var target = buddy.PositionComponent.Position;
        var isFound = BuddyHelpers.GetRandomPosition(state, SearchRadius.Read(context), ref target, description.MoveAbility)
            && BuddyWay.TryStore(buddy, state, target, settings, MoveDistance.Read(context), isAlwaysCut: true);
        context.Next(isFound ? Success : Fail);
    }
}

/// <summary>Finds a way to the buddy's target.</summary>
[Category(Categories.Behaviours)]
public sealed class FindPathToTargetNode : BuddyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<float> MoveDistance = new();
    [Slot(5)] public readonly InputSlot<float> RandomRadius = new();
    [Field(0)] public PathType Path;
    [Field(1)] public bool MoveDiagonals;
    [Field(2)] public bool AddReversePath;
    [Field(3)] public DiscardMoveAbility DiscardType;

    protected override void Execute(BuddyInfo buddy, ExecuteContext context) => context.Next(TryFind(buddy, context) ? Success : Fail);

    bool TryFind(BuddyInfo buddy, ExecuteContext context)
    {
        var state = context.GameState;
        var target = buddy.StateComponent.TargetId;
        if (!state.Enemies.Contains(target)) return false;

        var description = Description(buddy, state);
        var ability = description.MoveAbility.Without(DiscardType);
        if (!Paths.TryPickCornerNear(state, state.Enemies.Positions[target].Position, RandomRadius.Read(context), ability, out var end)) return false;

        var settings = new PathSettings { MoveAbility = description.MoveAbility, MoveDiagonals = MoveDiagonals, Radius = description.Size };
        var path = state.Pool.PopList<Point2F>(32);
        if (!state.PathFinder.Find(settings, buddy.PositionComponent.Position, end, path))
        {
            state.Pool.PushList(path);
            return false;
        }

        if (Path == PathType.Partly) Paths.CutAtSight(state, path, end);
        var distance = MoveDistance.Read(context);
        if (distance > 0f) state.PathFinder.Truncate(settings, path, distance);
        if (AddReversePath) Paths.AddWayBack(path);
        state.Buddies.MoveTargets[buddy.EntityId] = new BuddyMoveTargetComponent { Path = path };
        return true;
    }
}

static class BuddyWay
{
    /// <summary>Makes a way to that point the buddy's own; without a distance it leads all the way, unless it is to be cut always.</summary>
    public static bool TryStore(BuddyInfo buddy, GameState state, Point2F target, PathSettings settings, float distance, bool isAlwaysCut = false)
    {
        var path = state.Pool.PopList<Point2F>(32);
        if (!state.PathFinder.Find(settings, buddy.PositionComponent.Position, target, path))
        {
            state.Pool.PushList(path);
            return false;
        }

        if (distance > 0f || isAlwaysCut) state.PathFinder.Truncate(settings, path, distance);
        state.Buddies.MoveTargets[buddy.EntityId] = new BuddyMoveTargetComponent { TargetPoint = target, Path = path };
        return true;
    }
}
