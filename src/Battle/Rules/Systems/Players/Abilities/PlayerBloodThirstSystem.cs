using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Players.Abilities;

/// <summary>Heals a hero for each enemy it has killed. Who dies of a burn or a poison was killed by nobody.</summary>
public sealed class PlayerBloodThirstSystem : ISystem, ISystemInitialize
{
    Matcher<PlayerFilter> heroMatcher = null!;
    Matcher<EnemyFilter> dyingMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state)
    {
        heroMatcher = state.Players.CreateMatcher<PlayerFilter>();
        dyingMatcher = state.Enemies.CreateMatcher<EnemyFilter>();
    }

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        if (gameState.Enemies.Dies.Count == 0) return;

        using var heroes = heroMatcher.Select(gameState, out var heroFilter);
        using var enemies = dyingMatcher.Select(gameState, out var enemyFilter);
        foreach (var hero in heroes)
        {
            if (heroFilter.Abilities[hero.Index].Count(PlayerPassiveAbility.BloodThirst) == 0) continue;

            foreach (var enemy in enemies)
                if (enemyFilter.Dies[enemy.Index].Attacker == hero)
                    PlayerHelpers.BloodThirstHealth(gameState, hero);
        }
    }

    [Exclude(typeof(DieComponent))]
    public sealed class PlayerFilter
    {
        public PlayerAbilitiesComponent[] Abilities = null!;
    }

    public sealed class EnemyFilter
    {
        public DieComponent[] Dies = null!;
    }
}
