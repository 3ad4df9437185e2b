using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Enemies;

namespace Kalvo.Engine.Game.Systems.TrajectoryLines;

/// <summary>The aim lines of an enemy go with it.</summary>
public sealed class TrajectoryLineDieSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> dyingMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => dyingMatcher = state.Enemies.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var enemies = dyingMatcher.Select(gameState, out var filter);
        foreach (var enemy in enemies)
        {
            var lines = gameState.Pool.PopEntityIds(this);
            CollectLines(gameState, filter.StateBehaviours[enemy.Index].TrajectoryRoot, lines);
            foreach (var line in lines) gameState.TrajectoryLines.Delete(line);
            gameState.Pool.Return(lines);
        }
    }

    /// <summary>Appends the lines of a chain, up to the first that is already gone.</summary>
    public static void CollectLines(GameState state, EntityId root, EntityList result)
    {
        for (var line = root; state.TrajectoryLines.Contains(line); line = state.TrajectoryLines.TrajectoryLines[line].Next)
            result.Add(line);
    }

    public sealed class Filter
    {
        public EnemyStateBehaviourComponent[] StateBehaviours = null!;
        public DieComponent[] Dies = null!;
    }
}
