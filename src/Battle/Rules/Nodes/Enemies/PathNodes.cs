using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.PathFinders;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>Finds a way that a <see cref="MoveNode"/> can walk.</summary>
[Category(Categories.Behaviours)]
public abstract class FindPathNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<float> MoveDistance = new();

    protected sealed override void Execute(EnemyInfo enemy, ExecuteContext context) => context.Next(TryFind(enemy, context) ? Success : Fail);

    protected abstract bool TryPickEnd(EnemyInfo enemy, ExecuteContext context, out Point2F end);

    protected abstract bool CanMoveDiagonals { get; }

    protected abstract void Shape(GameState state, PathSettings settings, List<Point2F> path, Point2F end, float distance);

    bool TryFind(EnemyInfo enemy, ExecuteContext context)
    {
        if (!TryPickEnd(enemy, context, out var end)) return false;

        var state = context.GameState;
        var settings = new PathSettings
        {
            MoveAbility = MoveAbilityOf(enemy, state),
            MoveDiagonals = CanMoveDiagonals,
            Radius = Description(enemy, state).Size,
        };
        var path = state.Pool.PopList<Point2F>(32);
        if (!state.PathFinder.Find(settings, enemy.PositionComponent.Position, end, path))
        {
            state.Pool.PushList(path);
            return false;
        }

        Shape(state, settings, path, end, MoveDistance.Read(context));
        state.Enemies.MoveTargets[enemy.EntityId] = new EnemyMoveTargetComponent { Target = enemy.StateComponent.TargetId, Path = path };
        return true;
    }
}

[ExecuteImmediately]
public sealed class FindPathToTargetNode : FindPathNode
{
    [Slot(5)] public readonly InputSlot<float> RandomRadius = new();
    [Field(0)] public PathType Path;
    [Field(1)] public bool MoveDiagonals;
    [Field(2)] public bool AddReversePath;
    [Field(3)] public DiscardMoveAbility DiscardType;

    protected override bool CanMoveDiagonals => MoveDiagonals;

    protected override bool TryPickEnd(EnemyInfo enemy, ExecuteContext context, out Point2F end)
    {
        end = default;
        var state = context.GameState;
        var target = enemy.StateComponent.TargetId;
        return state.Players.Contains(target)
            && Paths.TryPickCornerNear(
                state, state.Players.Positions[target].Position, RandomRadius.Read(context), MoveAbilityOf(enemy, state).Without(DiscardType), out end);
    }

    protected override void Shape(GameState state, PathSettings settings, List<Point2F> path, Point2F end, float distance)
    {
        if (Path == PathType.Partly) Paths.CutAtSight(state, path, end);
        if (distance > 0f) state.PathFinder.Truncate(settings, path, distance);
        if (AddReversePath) Paths.AddWayBack(path);
    }
}

/// <summary>Finds a way to somewhere around. Without a distance the enemy stays where it is.</summary>
[ExecuteImmediately]
public sealed class FindPathToRandomPositionNode : FindPathNode
{
    [Slot(5)] public readonly InputSlot<float> SearchRadius = new();
    [Field(0)] public bool MoveDiagonals;
    [Field(1)] public DiscardMoveAbility DiscardType;

    protected override bool CanMoveDiagonals => MoveDiagonals;

    protected override bool TryPickEnd(EnemyInfo enemy, ExecuteContext context, out Point2F end)
    {
        end = enemy.PositionComponent.Position;
        var ability = MoveAbilityOf(enemy, context.GameState).Without(DiscardType);
        return RandomTile.TryPick(context.GameState, SearchRadius.Read(context), 0f, ref end, ability);
    }

    protected override void Shape(GameState state, PathSettings settings, List<Point2F> path, Point2F end, float distance) =>
        state.PathFinder.Truncate(settings, path, distance);
}
