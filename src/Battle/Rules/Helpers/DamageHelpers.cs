using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>
/// How an attack becomes a hit, and what a hit does to an enemy. Every step is single precision and cut to a whole number at
/// once, and every call draws its chances in the same order: replays depend on both.
/// </summary>
public static partial class DamageHelpers
{
    /// <summary>An enemy's damage with what the level adds to it.</summary>
    public static int GetModifiedEnemyDamage(GameState state, int damage)
    {
        damage += state.Configuration.Modifiers.IncreaseEnemyDamage;
        return damage + (int)(state.Configuration.Modifiers.IncreaseEnemyDamagePercent * damage);
    }

    public static int GetModifiedEnemyRangedDamage(GameState gameState, int enemyId, int enemyLevel) =>
        GetModifiedEnemyDamage(gameState, gameState.DescriptionsProvider.GetEnemy(enemyId)!.GetLevel(enemyLevel).RangedDamage);

    public static int GetModifiedEnemyMeleeDamage(GameState gameState, int enemyId, int enemyLevel) =>
        GetModifiedEnemyDamage(gameState, gameState.DescriptionsProvider.GetEnemy(enemyId)!.GetLevel(enemyLevel).MeleeDamage);

    public static int GetModifiedEnemyExplosionDamage(GameState gameState, int enemyId, int enemyLevel) =>
        GetModifiedEnemyDamage(gameState, gameState.DescriptionsProvider.GetEnemy(enemyId)!.GetLevel(enemyLevel).ExplosionDamage);

    /// <summary>Makes a hit of an attack. It always draws twice: for the killing blow, then for the head shot.</summary>
    public static DamageInfo GenerateDamage(GameState state, GenerateDamageInfo generateDamageInfo)
    {
        var hit = new DamageInfo
        {
            Ability = generateDamageInfo.Abilities,
            Damage = generateDamageInfo.Damage,
            PureDamage = generateDamageInfo.PureDamage,
            Kind = generateDamageInfo.Kind,
            IncreaseDamageToGround = generateDamageInfo.IncreaseDamageToGround,
            IncreaseDamageToMelee = generateDamageInfo.IncreaseDamageToMelee,
            IncreaseDamageToFly = generateDamageInfo.IncreaseDamageToFly,
            IncreaseDamageToRanged = generateDamageInfo.IncreaseDamageToRanged,
        };
        if (state.Random.NextBool(state.DescriptionsProvider.Constants.KillWhenHpLessPercentPercent))
            hit.KillWhenHpLessPercent = generateDamageInfo.KillWhenHpLessPercent;

        if (state.Random.NextFloat() <= generateDamageInfo.HeadShootPercent)
        {
            hit.Ability |= DamageAbility.IsHeadShot;
        }
        else if (generateDamageInfo.IsCritical)
        {
            hit.Ability |= DamageAbility.IsCritical;
            hit.Damage = (int)(hit.Damage * generateDamageInfo.CriticalDamagePercent + hit.Damage);
        }

        return hit;
    }

    public static void DamageToEnemy(GameState state, EntityId targetEnemy, DamageInfo damage, EntityId attackerId)
    {
        var enemies = state.Enemies;
        var description = Enemy.Description(state, targetEnemy);
        if (description.NpcType == NpcType.Npc || description.IgnoreToTarget)
            return;

        damage.Damage += GetBonus(description.Kind, damage);
        var health = enemies.Healths[targetEnemy];
        var oldHealth = health.Health;

        // A head shot kills an enemy at once if nothing has hit it from afar before. It never kills a boss at once.
        var isHeadShot = (damage.Ability & DamageAbility.IsHeadShot) != 0
            && !enemies.RecieveDamages[targetEnemy].HasDamage && description.NpcType != NpcType.Boss;
        if (isHeadShot)
            oldHealth = 0;
        else
            damage.Ability &= ~DamageAbility.IsHeadShot;

        health.Health = damage.KillWhenHpLessPercent * health.Total >= oldHealth ? 0 : Math.Max(0, oldHealth - damage.Damage);
        if (damage.Kind == DamageKind.Ranged)
            enemies.RecieveDamages[targetEnemy] = new EnemyRecieveDamageComponent { HasDamage = true };
        if (damage.Kind != DamageKind.Ability)
        {
            StatusHelper.Apply(state, targetEnemy, damage.Ability, damage.PureDamage);
            WeakenAttacks(state, targetEnemy, attackerId);
        }

        enemies.Healths[targetEnemy] = health;
        Report(state, targetEnemy, health, damage, attackerId);
        if (health.Health == 0 && !enemies.Immortals.Contains(targetEnemy))
            enemies.Dies[targetEnemy] = new DieComponent { Attacker = attackerId };
    }

    static int GetBonus(EnemyKind kind, in DamageInfo damage)
    {
        var bonus = 0;
        if ((kind & EnemyKind.Melee) != 0)
            bonus += damage.IncreaseDamageToMelee;
        if ((kind & EnemyKind.Range) != 0)
            bonus += damage.IncreaseDamageToRanged;
        if ((kind & EnemyKind.Ground) != 0)
            bonus += damage.IncreaseDamageToGround;
        if ((kind & EnemyKind.Fly) != 0)
            bonus += damage.IncreaseDamageToFly;
        return bonus;
    }

    // The attacks of an enemy are weakened once, however often it is hit.
    static void WeakenAttacks(GameState state, EntityId enemy, EntityId attacker)
    {
        if (!PlayerHelpers.HasPerk(state, attacker, PlayerPassiveAbility.DestroyingShoot) || state.Enemies.DescreaseDamages.Contains(enemy))
            return;

        var decrease = state.DescriptionsProvider.Constants.EnemyDamageDecreasePercent;
        state.Enemies.DescreaseDamages[enemy] = new EnemyDecreaseDamageComponent { DamageDecrease = decrease };
    }

    static void Report(GameState state, EntityId enemy, in HealthComponent health, in DamageInfo damage, EntityId attacker)
    {
        if (!state.Output.IsGenerate)
            return;

        state.Output.ReportHealth(enemy, health.Health, health.Total);
        var output = state.Output.Enqueue<DamageOutput>();
        output.Target = enemy;
        output.Attacker = attacker;
        output.Parent = damage.Parent;
        output.Damage = damage.Damage;
        output.Abilities = damage.Ability;
        output.Kind = damage.Kind;
    }
}
