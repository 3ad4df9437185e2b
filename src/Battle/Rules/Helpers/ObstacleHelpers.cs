using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Obstacles;
using Kalvo.Engine.Game.Managers;

namespace Kalvo.Engine.Game.Helpers;

public static class ObstacleHelpers
{
    /// <summary>Puts an obstacle into the middle of its tile.</summary>
    public static void AddObstacle(GameState state, LevelObstacleDescription placed)
    {
        var type = state.DescriptionsProvider.GetObstacle(placed.Id).Type;
        var position = state.Converter.ToTileCenter(placed.X, placed.Y);
        var obstacle = state.CreateEntity<ObstacleEntityManager>();
        state.Obstacles.Obstacles[obstacle] = new ObstacleComponent { Id = placed.Id };
        state.Obstacles.ActorTypes[obstacle] = new ActorTypeComponent { Type = ActorType.Obstacle };
        state.Obstacles.Positions[obstacle] = new PositionComponent { Position = position };
        state.Obstacles.Physics[obstacle] = new PhysicComponent { Body = state.Physics.CreateObstacleBody(obstacle, position, type) };
    }
}
