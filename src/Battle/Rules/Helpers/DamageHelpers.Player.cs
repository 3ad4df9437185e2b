using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Components.Shareds;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>What a hit does to a hero.</summary>
public static partial class DamageHelpers
{
    public static void DamageToPlayer(GameState state, EntityId targetPlayer, DamageInfo damage, EntityId attackerId)
    {
        var players = state.Players;
        var constants = state.DescriptionsProvider.Constants;

        // The pause between hits begins even when this one is then ignored or dodged.
        if (players.RemainingTickToDamage[targetPlayer].Tick > 0)
            return;

        players.RemainingTickToDamage[targetPlayer] = new RemainingTickToDamageComponent { Tick = constants.PlayerTicksBetweenDamage };

        if (players.Immortals.Contains(targetPlayer) || players.Revives.Contains(targetPlayer) || IsRoomPeaceful(state))
            return;

        var abilities = players.Abilities[targetPlayer];
        var defense = players.DefenseInfos[targetPlayer].DefenseInfo;
        if (state.Random.NextBool(defense.DodgeRarityPercent + constants.PlayerDodgeChance * abilities.Count(PlayerPassiveAbility.Dodge)))
        {
            if (state.Output.IsGenerate)
                state.Output.Enqueue<DodgeOutput>().Target = targetPlayer;
            return;
        }

        if ((players.PlayerInfos[targetPlayer].PlayerInfo.Abilities & ArmorAbilities.FreezeEnemiesThatHitYou) != 0)
            FreezeHelper.FreezeEnemy(state, attackerId);

        damage.Damage = Weaken(state, targetPlayer, Defend(state, defense, damage, attackerId));
        StartBoosts(state, targetPlayer, abilities);
        Hurt(state, targetPlayer, damage, attackerId);
    }

    // Once no fighter is in the room or on the way, nothing hurts a hero any more, unless the level allows it.
    static bool IsRoomPeaceful(GameState state) =>
        !state.HasFighters() && state.Spawns.Enemies.Count == 0 && state.LevelDescription.Extra is not { CanDamageOnEnemiesEmpty: true };

    static int Defend(GameState state, in DefenseInfo defense, in DamageInfo hit, EntityId attacker)
    {
        var damage = hit.Damage;
        if (state.Enemies.Contains(attacker) && state.Enemies.DescreaseDamages.TryGet(attacker, out var decrease))
            damage = (int)(damage - decrease.DamageDecrease * damage);
        damage = (int)(damage - defense.DecreaseDamagePercent * damage);
        damage = hit.Kind switch
        {
            DamageKind.Melee => (int)(damage - defense.DecreaseDamageFromCollisionPercent * damage - defense.DecreaseDamageFromCollision),
            DamageKind.Ranged => (int)(damage - defense.DecreaseDamageFromProjectilesPercent * damage),
            _ => damage,
        };
        return Math.Max(state.DescriptionsProvider.Constants.MinDamageToPlayer, damage);
    }

    // Hits in quick succession fade: each deals a share of the one before it, however strong it is by itself.
    static int Weaken(GameState state, EntityId player, int damage)
    {
        var constants = state.DescriptionsProvider.Constants;
        if (state.Players.DamageDecrease.TryGet(player, out var window))
            damage = Math.Max((int)(constants.PlayerProjectileDecreaseDamage * window.Damage), constants.MinDamageToPlayer);
        else
            window.CooldownTicks = window.TicksLeft = constants.DecDamageCooldownTicks;

        window.Damage = damage;
        state.Players.DamageDecrease[player] = window;
        return damage;
    }

    static void StartBoosts(GameState state, EntityId player, in PlayerAbilitiesComponent abilities)
    {
        var constants = state.DescriptionsProvider.Constants;
        if (abilities.Count(PlayerPassiveAbility.AttackBoostAfterDamage) > 0)
            state.Players.IncreaseDamage[player] = new IncreaseDamageAfterAttackComponent { TicksLeft = constants.AttackBoostAfterDamageTicks };
        if (abilities.Count(PlayerPassiveAbility.CriticalAfterDamage) > 0)
            state.Players.IncreaseCritical[player] = new IncreaseCritAfterAttackComponent { TicksLeft = constants.IncreaseCritAfterDamageTicks };
        if (abilities.Count(PlayerPassiveAbility.ImmortalAfterDamage) > 0)
            state.Players.ImmortalAfterDamage[player] = new ImmortalAfterDamageComponent { TicksLeft = constants.ImmortalAfterDamageTicks };
    }

    static void Hurt(GameState state, EntityId player, in DamageInfo damage, EntityId attacker)
    {
        var players = state.Players;
        var health = players.Healths[player];
        var oldHealth = health.Health;
        health.Health -= damage.Damage;
        if (health.Health < 0)
            health.Health = UseLastChance(state, player, oldHealth);

        players.ReceivedDamage[player] = new ReceivedDamageComponent { Damage = players.ReceivedDamage[player].Damage + damage.Damage };
        players.Healths[player] = health;
        if (state.Output.IsGenerate)
        {
            var output = state.Output.Enqueue<DamageOutput>();
            output.Target = player;
            output.Attacker = attacker;
            output.HealthReduced = oldHealth - health.Health;
            output.Damage = damage.Damage;
            output.Abilities = damage.Ability;
            output.Kind = damage.Kind;
        }

        if (health.Health == 0)
            Die(state, player, attacker, ref health);
        state.Output.ReportHealth(player, health.Health, health.Total);
    }

    // A blow that would more than kill leaves a little health, once in a while.
    static int UseLastChance(GameState state, EntityId player, int oldHealth)
    {
        if (state.Players.LastChance.Contains(player))
            return 0;

        var constants = state.DescriptionsProvider.Constants;
        state.Players.LastChance[player] = new PlayerLastChanceComponent
        {
            CooldownTicks = constants.LastChanceCooldownTicks, TicksLeft = constants.LastChanceCooldownTicks,
        };
        return Math.Max(1, (int)(constants.PlayerLastChanceHealthPercent * oldHealth));
    }

    static void Die(GameState state, EntityId player, EntityId attacker, ref HealthComponent health)
    {
        var players = state.Players;
        var abilities = players.Abilities[player];
        if (abilities.Count(PlayerPassiveAbility.ExtraLife) > 0)
        {
            abilities.RemoveAbilities(PlayerPassiveAbility.ExtraLife);
            players.Abilities[player] = abilities;
            health.Health = health.Total;
            players.Healths[player] = health;
            state.Output.Enqueue<ExtraLifeOutput>().Target = player; // the only output that is made even without IsGenerate
            return;
        }

        // A revival brings the hero back to this place, with these perks and this full health.
        var index = players.Players[player].PlayerIndex;
        var positions = state.Shared.GetComponent<SharedPlayersDiePositionComponent>();
        positions.Set(index, players.Positions[player].Position);
        state.Shared.SetComponent(positions);
        var perks = state.Shared.GetComponent<SharedPlayerPassiveAbilitiesComponent>();
        perks.Set(index, abilities.Abilities);
        state.Shared.SetComponent(perks);
        var totals = state.Shared.GetComponent<SharedPlayersTotalHealthComponent>();
        totals.Set(index, health.Total);
        state.Shared.SetComponent(totals);
        players.Dies[player] = new DieComponent { Attacker = attacker };
    }
}
