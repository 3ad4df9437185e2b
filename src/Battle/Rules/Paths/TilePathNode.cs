using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.PathFinders.AStarPathfinder;

namespace Kalvo.Engine.Game.PathFinders;

/// <summary>One tile of the level and what stands on it.</summary>
public sealed class TilePathNode(int x, int y) : IPathNode<MoveAbility>
{
    public int X { get; } = x;
    public int Y { get; } = y;

    /// <summary>The entity that blocks the tile; the empty id when it is free.</summary>
    public EntityId Obstacle { get; set; }

    public ObstacleType ObstacleType { get; set; }

    /// <summary>The kind of an enemy that stands here for good.</summary>
    public EnemyType StaticEnemy { get; set; }

    /// <summary>The description of the obstacle or of the enemy.</summary>
    public int ObstacleId { get; set; }

    public bool IsWalkable(MoveAbility ability)
    {
        if (Obstacle == EntityId.Empty)
            return true;

        var isWall = ObstacleType == ObstacleType.Wall || StaticEnemy == EnemyType.ShootingWall;
        return (isWall && (ability & MoveAbility.MoveThroughWalls) != 0)
            || (ObstacleType == ObstacleType.Water && (ability & MoveAbility.MoveThroughWater) != 0);
    }
}
