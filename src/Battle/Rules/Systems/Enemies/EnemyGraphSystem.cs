using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Damages;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Components.Shareds;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Systems.Enemies;

/// <summary>Runs the behaviour of every enemy that has one, is alive and not frozen.</summary>
public sealed class EnemyGraphSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> enemyMatcher = null!;
    EnemyInfo info = null!;

    public void OnInitialize(EngineContext context, GameState state)
    {
        enemyMatcher = state.Enemies.CreateMatcher<Filter>();
        info = new EnemyInfo(state.Enemies.StateBehaviour, state.Enemies.Positions);
    }

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        if (gameState.Shared.Contains<SharedDebugIsDisableEnemyBehaviourComponent>())
            return;

        using var enemies = enemyMatcher.Select(gameState);
        foreach (var id in enemies)
        {
            var enemy = gameState.Enemies.Enemies[id];
            if (gameState.DescriptionsProvider.GetGraphByEnemyId(enemy.Id) is not { } graph)
                continue;

            info.EntityId = id;
            info.Id = enemy.Id;
            info.Level = enemy.Level;
            graph.Execute(gameState.Enemies.NodeGraph, id, tick, gameState, info);
        }
    }

    [Exclude(typeof(DieComponent))]
    [Exclude(typeof(FreezeComponent))]
    public sealed class Filter
    {
        public NodeGraphComponent[] Cursors = null!;
        public EnemyStateBehaviourComponent[] States = null!;
        public EnemyComponent[] Enemies = null!;
        public PositionComponent[] Positions = null!;
    }
}
