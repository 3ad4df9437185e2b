using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>
/// Chooses whom to shoot at: the nearest enemy in plain sight or, where none is in sight, the nearest of all. Only walls
/// block the sight.
/// </summary>
public static class FindTargetHelper
{
    public struct SortEnemiesStruct
    {
        public EntityId Id;
        public float Distance;

        /// <summary>The enemy is in plain sight.</summary>
        public bool CanDamage;
    }

    /// <summary>Gives each hero the best target, or none when it is too far away, and starts its wait for the next shot anew.</summary>
    public static void FindPlayerTarget(
        EntityList players, EntityList enemies, PositionComponent[] playerPositions, PositionComponent[] enemyPositions, GameState gameState)
    {
        if (players.Count == 0 || enemies.Count == 0)
            return;

        foreach (var player in players)
        {
            gameState.Players.Attacks.Delete(player);
            var (target, distance) = FindNearest(gameState, enemies, playerPositions[player.Index].Position, enemyPositions);
            if (distance > gameState.DescriptionsProvider.Constants.PlayerFindTargetMaxDistance)
                target = EntityId.Empty;
            SetTarget(gameState, gameState.Players.Targets, player, target);
        }
    }

    /// <summary>False, with nothing changed, when no enemy is near enough; a distance of 0 sets no limit.</summary>
    public static bool FindPetTarget(GameState state, EntityList enemies, EntityId pet, bool ignoreObstacle, float distanceToFindTarget) =>
        FindTarget(state, enemies, pet, state.Pets.Positions[pet].Position, state.Pets.Targets, ignoreObstacle, distanceToFindTarget);

    /// <inheritdoc cref="FindPetTarget"/>
    public static bool FindBuddyTarget(GameState state, EntityList enemies, EntityId buddy, bool ignoreObstacle, float distanceToFindTarget) =>
        FindTarget(state, enemies, buddy, state.Buddies.Positions[buddy].Position, state.Buddies.Targets, ignoreObstacle, distanceToFindTarget);

    /// <summary>Appends those nearer than the distance, the nearest first.</summary>
    public static void SortEnemiesByDistance(
        GameState gameState, EntityList targets, Point2F attackerPosition,
        float maxDistance, PositionComponent[] targetPositions, RawList<SortEnemiesStruct> result)
    {
        foreach (var target in targets)
        {
            var position = targetPositions[target.Index].Position;
            var distance = MathHelpers.Distance(attackerPosition, position);
            if (distance < maxDistance)
                result.Add(new SortEnemiesStruct { Id = target, Distance = distance, CanDamage = CanDamage(attackerPosition, position, gameState) });
        }

        QuickSortEnemies.QuickSort(result.Items, 0, result.Count - 1);
    }

    /// <summary>Whether no wall stands between the points.</summary>
    public static bool CanDamage(Point2F start, Point2F end, GameState gameState)
    {
        if (start == end)
            return true;

        var walls = gameState.Walls.Walls.RawComponents.AsSpan(0, gameState.Walls.Walls.Count);
        foreach (ref var wall in walls)
            if (MathHelpers.IsLineRecIntersect(start, end, wall.P0, wall.P1, wall.P2, wall.P3))
                return false;
        return true;
    }

    static bool FindTarget(
        GameState state, EntityList enemies, EntityId shooter,
        Point2F position, ITable<TargetComponent> targets, bool ignoreObstacle, float distanceToFindTarget)
    {
        var enemyPositions = state.Enemies.Positions.RawComponents;
        var (target, distance) = ignoreObstacle
            ? FindNearestAnywhere(enemies, position, enemyPositions)
            : FindNearest(state, enemies, position, enemyPositions);
        if (IsTooFar(distance, distanceToFindTarget) || target == EntityId.Empty)
            return false;

        SetTarget(state, targets, shooter, target);
        return true;
    }

    static (EntityId Enemy, float Distance) FindNearest(GameState gameState, EntityList enemies, Point2F position, PositionComponent[] enemyPositions)
    {
        var sorted = gameState.Pool.PopRawList<SortEnemiesStruct>(enemies.Count);
        SortEnemiesByDistance(gameState, enemies, position, float.MaxValue, enemyPositions, sorted);
        var best = FirstInSight(sorted);
        gameState.Pool.PushRawList(sorted);
        return (best.Id, best.Distance);
    }

    /// <summary>The first that is in plain sight, else the first of all, else an empty entry.</summary>
    internal static SortEnemiesStruct FirstInSight(RawList<SortEnemiesStruct> sorted)
    {
        foreach (var enemy in sorted)
            if (enemy.CanDamage)
                return enemy;
        return sorted.Count > 0 ? sorted[0] : default;
    }

    /// <summary>The nearest target, in sight or not; of equally near ones the first.</summary>
    internal static (EntityId Target, float Distance) FindNearestAnywhere(EntityList targets, Point2F position, PositionComponent[] targetPositions)
    {
        var (nearest, nearestDistance) = (EntityId.Empty, float.MaxValue);
        foreach (var target in targets)
        {
            var distance = MathHelpers.Distance(position, targetPositions[target.Index].Position);
            if (distance < nearestDistance)
                (nearest, nearestDistance) = (target, distance);
        }

        return (nearest, nearestDistance);
    }

    /// <summary>A reach of 0 is no limit.</summary>
    internal static bool IsTooFar(float distance, float reach) => distance > reach && MathF.Abs(reach) > float.Epsilon;

    static void SetTarget(GameState gameState, ITable<TargetComponent> targets, EntityId shooter, EntityId target)
    {
        if (targets[shooter].Target != target && gameState.Output.IsGenerate)
        {
            var output = gameState.Output.Enqueue<TargetOutput>();
            output.Owner = shooter;
            output.Target = target;
        }

        targets[shooter] = new TargetComponent { Target = target };
    }

    /// <summary>These exact steps decide which of two equally near enemies comes first, and battles rely on that.</summary>
    public static class QuickSortEnemies
    {
        public static void QuickSort(SortEnemiesStruct[] array, int start, int end)
        {
            while (start < end)
            {
                var pivot = Partition(array, start, end);
                QuickSort(array, start, pivot - 1);
                start = pivot + 1;
            }
        }

        public static int Partition(SortEnemiesStruct[] array, int start, int end)
        {
            var place = start;
            for (var i = start; i < end; i++)
                if (SortFunction(array[i], array[end]) < 0)
                {
                    (array[i], array[place]) = (array[place], array[i]);
                    place++;
                }

            (array[end], array[place]) = (array[place], array[end]);
            return place;
        }

        public static int SortFunction(in SortEnemiesStruct left, in SortEnemiesStruct right) => left.Distance.CompareTo(right.Distance);
    }
}
