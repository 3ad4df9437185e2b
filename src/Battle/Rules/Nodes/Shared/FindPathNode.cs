using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.PathFinders;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes;

/// <summary>The obstacles that the walker may pass but shall not end on.</summary>
[Flags]
public enum DiscardMoveAbility { DiscardWater = 2, DiscardWall = 4 }

/// <summary>Finds a way for a move node to walk: picks an end, searches a path over the tiles, and shortens it where the node says so.</summary>
[Category(Categories.Behaviours)]
public abstract class FindPathNode<TInfo, TKind> : ActorNode<TInfo> where TInfo : class, IActorInfo where TKind : IActorKind<TInfo>
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<float> MoveDistance = new();

    protected abstract bool CanMoveDiagonals { get; }

    protected abstract Point2F? PickEnd(TInfo actor, ExecuteContext context);

    /// <summary>Shapes the path and hands it to the actor.</summary>
    protected abstract void Keep(TInfo actor, GameState state, PathSettings settings, List<Point2F> path, Point2F end, float distance);

    /// <summary>How far the end of the way keeps from the borders of its tile.</summary>
    protected virtual float MarginOf(TInfo actor, GameState state) => TKind.SizeOf(actor, state);

    protected sealed override void Execute(TInfo actor, ExecuteContext context) => context.Next(TryFind(actor, context) ? Success : Fail);

    protected static MoveAbility Without(MoveAbility ability, DiscardMoveAbility discarded)
    {
        if ((discarded & DiscardMoveAbility.DiscardWall) != 0)
            ability &= ~MoveAbility.MoveThroughWalls;
        if ((discarded & DiscardMoveAbility.DiscardWater) != 0)
            ability &= ~MoveAbility.MoveThroughWater;
        return ability;
    }

    bool TryFind(TInfo actor, ExecuteContext context)
    {
        if (PickEnd(actor, context) is not { } end)
            return false;

        var state = context.GameState;
        var settings = new PathSettings { MoveAbility = TKind.MoveAbilityOf(actor, state), MoveDiagonals = CanMoveDiagonals, Radius = MarginOf(actor, state) };
        var path = state.Pool.PopList<Point2F>(32);
        var isFound = state.PathFinder.Find(settings, actor.PositionComponent.Position, end, path);
        if (isFound)
            Keep(actor, state, settings, path, end, MoveDistance.Read(context));
        else
            state.Pool.PushList(path);
        return isFound;
    }
}
