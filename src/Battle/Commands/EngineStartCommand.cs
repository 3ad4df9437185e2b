using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Components.Walls;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Commands;

/// <summary>
/// Builds the level: obstacles, enemies, the path grid, heroes. Its output is queued before those of the build, but shows the finished level.
/// </summary>
public sealed class EngineStartCommand : EngineInputCommand<StartInput>
{
    protected override void Execute(StartInput input, EngineContext context, GameState state)
    {
        var configuration = context.Configuration;
        var output = state.Output.IsGenerate ? state.Output.Enqueue<StartOutput>() : null;
        state.Shared.SetComponent(LootHelper.GetMaxLoot(configuration.LootLimitation));

        foreach (var obstacle in configuration.LevelDescription.Obstacles ?? [])
            AddObstacle(state, obstacle);
        foreach (var enemy in configuration.LevelDescription.Enemies ?? [])
            EnemyHelpers.StartAddEnemy(state, enemy);
        state.PathFinder.Initialize();
        foreach (var player in configuration.PlayersDescription)
            PlayerHelpers.AddPlayer(state, player, new Point2F(player.X, player.Y), player.Health, spawnPets: true);

        output?.InitializeFrom(state);
    }

    static void AddObstacle(GameState state, LevelObstacleDescription placed)
    {
        ObstacleHelpers.AddObstacle(state, placed);
        if (state.DescriptionsProvider.GetObstacle(placed.Id).Type != ObstacleType.Wall)
            return;

        state.Walls.Walls[state.CreateEntity<WallEntityManager>()] = new WallComponent
        {
            P0 = new Point2F(placed.X, placed.Y),
            P1 = new Point2F(placed.X + 1, placed.Y),
            P2 = new Point2F(placed.X, placed.Y + 1),
            P3 = new Point2F(placed.X + 1, placed.Y + 1),
        };
    }
}
