using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Players;

/// <summary>
/// A standing hero with a target counts down and shoots, again and again. A delay of n ticks fires on run n + 1, counting
/// the run that starts it.
/// </summary>
public sealed class PlayerAttackSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> heroMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => heroMatcher = state.Players.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var heroes = heroMatcher.Select(gameState, out var filter);
        foreach (var hero in heroes)
            Attack(gameState, hero, filter.Targets[hero.Index].Target);
    }

    static void Attack(GameState gameState, EntityId hero, EntityId target)
    {
        var attacks = gameState.Players.Attacks;
        if (!gameState.Contains(target) || gameState.Enemies.IgnoreTargets.Contains(target))
        {
            gameState.Players.Targets.Delete(hero);
            attacks.Delete(hero);
            return;
        }

        if (!attacks.TryGet(hero, out var attack))
        {
            attack.TicksToAttack = Player.WeaponFirstDelayTicksToAttack(gameState, hero);
            GenerateOutput(gameState, hero, target, attack.TicksToAttack, isCritical: false);
        }

        if (attack.TicksToAttack > 0)
        {
            attack.TicksToAttack--;
        }
        else
        {
            var damage = Player.GenerateDamage(gameState, hero);
            if (gameState.Random.NextFloat() <= damage.CriticalChange)
                damage.IsCritical = true;
            Player.AttackEnemy(gameState, hero, target, damage);
            attack.TicksToAttack = Player.WeaponDelayTicksToAttack(gameState, hero);

            // The announcement of the next shot tells whether the one just fired was critical.
            GenerateOutput(gameState, hero, target, attack.TicksToAttack, damage.IsCritical);
        }

        attacks[hero] = attack;
    }

    static void GenerateOutput(GameState gameState, EntityId hero, EntityId target, int ticks, bool isCritical)
    {
        if (!gameState.Output.IsGenerate)
            return;

        var output = gameState.Output.Enqueue<PrepareToAttackOutput>();
        output.UniqueId = hero;
        output.Target = target;
        output.PrepareTicks = ticks;
        output.IsCriticalDamage = isCritical;
    }

    [Exclude(typeof(MoveIntentComponent))]
    [Exclude(typeof(PlayerStopAttackComponent))]
    [Exclude(typeof(DieComponent))]
    public sealed class Filter
    {
        public TargetComponent[] Targets = null!;
    }
}
