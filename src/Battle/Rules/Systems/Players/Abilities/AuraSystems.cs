using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Players.Abilities;

/// <summary>An armour that does something to the enemies around its wearer, every so often.</summary>
public abstract class AuraSystem(ArmorAbilities armor) : ISystem, ISystemInitialize
{
    Matcher<PlayerFilter> heroMatcher = null!;
    Matcher<TargetableEnemies> enemyMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state)
    {
        heroMatcher = state.Players.CreateMatcher<PlayerFilter>();
        enemyMatcher = state.Enemies.CreateMatcher<TargetableEnemies>();
    }

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var constants = gameState.DescriptionsProvider.Constants;
        if (tick % PeriodOf(constants) != 0)
            return;

        using var heroes = heroMatcher.Select(gameState, out var heroFilter);
        foreach (var hero in heroes)
        {
            if ((heroFilter.Abilities[hero.Index].ArmorAbilities & armor) == 0)
                continue;

            using var enemies = enemyMatcher.Select(gameState, out var enemyFilter);
            foreach (var enemy in enemies)
                if (IsReached(constants, MathHelpers.Distance(heroFilter.Positions[hero.Index].Position, enemyFilter.Positions[enemy.Index].Position)))
                    Touch(gameState, enemy, Player.DamageWithoutAbilities(gameState, hero));
        }
    }

    protected abstract int PeriodOf(ConstantDescription constants);

    protected abstract bool IsReached(ConstantDescription constants, float distance);

    protected abstract void Touch(GameState gameState, EntityId enemy, int strength);

    [Exclude(typeof(DieComponent))]
    public sealed class PlayerFilter
    {
        public PlayerAbilitiesComponent[] Abilities = null!;
        public PositionComponent[] Positions = null!;
    }
}

/// <summary>Sets fire to the enemies up to its radius; one that burns already burns on, no stronger than before.</summary>
public sealed class PlayerFlameDamageNearbySystem() : AuraSystem(ArmorAbilities.FlameDamageNearby)
{
    protected override int PeriodOf(ConstantDescription constants) => constants.FlameDamageNearbyDelayTick;

    protected override bool IsReached(ConstantDescription constants, float distance) => distance <= constants.FlameNearbyDamageRadius;

    protected override void Touch(GameState gameState, EntityId enemy, int strength) => StatusHelper.Apply(gameState, enemy, DamageAbility.Fire, strength);
}

/// <summary>Strikes the enemies nearer than its radius; one exactly at the radius is spared.</summary>
public sealed class PlayerLightningDamageNearbySystem() : AuraSystem(ArmorAbilities.LightningDamageNearby)
{
    protected override int PeriodOf(ConstantDescription constants) => constants.LightningDamageNearbyDelayTicks;

    protected override bool IsReached(ConstantDescription constants, float distance) => distance < constants.LightningNearbyDamageRadius;

    protected override void Touch(GameState gameState, EntityId enemy, int strength)
    {
        if (!gameState.Enemies.LightningDamage.Contains(enemy))
            StatusHelper.Apply(gameState, enemy, DamageAbility.Lightning, strength);
    }
}
