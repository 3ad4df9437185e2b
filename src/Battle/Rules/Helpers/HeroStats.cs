/*
 * Adds up what a player's talents, weapon, armours and totems give into totals for attack, defence
 * and general values. Sum starts one HeroStats from the talents, then hands each item's level row
 * and a Boost to the matching Add overload, which adds onto that same struct. The overloads pass
 * the fields they share on to AddDefense and AddInfo. The weapon has to be looked up before the
 * totems, because their damage depends on its attack delay, and total health comes last, from the
 * finished sums.
 */
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Descriptions.Weapons;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>
/// The sums over talents, weapon, armours and totems. A talent raises the one value that each item is made for; which flag
/// raises which value is not always what the names suggest.
/// </summary>
struct HeroStats
{
    /// <summary>
    /// Flat amounts and percentages are summed in separate fields. Percentages from several items
    /// add up and do not compound: 0.1 and 0.1 give 0.2.
    /// </summary>
    public AttackInfo Attack;
    public DefenseInfo Defense;
    public PlayerInfo Info;

    /// <summary>
    /// Each id must be known to the provider, as the lookups are used without a null check. An
    /// item's level is used on Levels as it stands, with no shift by one.
    /// </summary>
    public static HeroStats Sum(GameState gameState, PlayerDescription description)
    {
        var provider = gameState.DescriptionsProvider;
        var talents = description.Talents;
        // The talents' own values go in without a boost. The flat cuts to contact damage and the
        // flat heart and coin amounts come from here alone; items add only to the percentages
        // beside them.
        var stats = new HeroStats
        {
            Attack = new AttackInfo { IncreaseDamage = talents.IncreaseDamage },
            Defense = new DefenseInfo
            {
                DecreaseDamageFromCollisionPercent = talents.DecreaseContactDamagePercent, DecreaseDamageFromCollision = talents.DecreaseContactDamage,
            },
            Info = new PlayerInfo
            {
                IncreaseMaxHp = talents.IncreaseMaxHp,
                IncreaseHpRecoveryFromHearts = talents.IncreaseHpRecoveryFromHearts,
                IncreaseHpRecoveryFromHeartsPercent = talents.IncreaseHpRecoveryFromHeartsPercent,
                IncreaseMoreCoins = talents.IncreaseMoreCoins,
                IncreaseMoreCoinsPercent = talents.IncreaseMoreCoinsPercent,
            },
        };

        var weapon = provider.GetWeapon(description.Weapon.Id)!;
        stats.Add(weapon.Levels[description.Weapon.Level], new Boost(weapon.MainSpecification, talents));
        // A null list counts as no armour. Items are not checked for duplicates, so the same
        // armour listed twice counts twice.
        foreach (var item in description.Armors ?? [])
        {
            var armor = provider.GetArmor(item.Id)!;
            stats.Add(armor.Levels[item.Level], new Boost(armor.MainSpecification, talents));
        }

        foreach (var item in description.Totems ?? [])
        {
            var totem = provider.GetTotem(item.Id)!;
            // The totem gets the weapon's plain delay, not one shortened by the attack speed
            // percentages summed so far, so the order of the totems does not change the result.
            stats.Add(totem.Levels[item.Level], new Boost(totem.MainSpecification, talents), weapon.DelayAttackTicks, provider.Constants.TicksPerSecond);
        }

        // Must follow all the Add calls, since it reads both health sums. With a base of 500, a
        // flat 100 and 0.1 in percent, health is 600 and the total 660: the percentage also
        // applies to the flat bonus, and the cast drops any fraction.
        float health = stats.Info.IncreaseMaxHp + provider.Constants.PlayerHealth;
        stats.Info.TotalHealth = (int)(health + stats.Info.IncreaseMaxHpPercent * health);
        return stats;
    }

    void Add(WeaponLevelDescription level, Boost boost)
    {
        Attack.IncreaseCriticalDamageChancePercent += boost.Of(SpecificationsType.IncreaseCriticalDamageChancePercent, level.IncreaseCriticalDamageChancePercent);
        Attack.IncreaseCriticalDamagePercent += boost.Of(SpecificationsType.IncreaseCriticalDamagePercent, level.IncreaseCriticalDamagePercent);
        // Added as it is, without Boost, so the talent does not raise it even if the weapon is
        // made for damage.
        Attack.IncreaseDamagePercent += level.IncreaseAttackDamagePercent;
        Attack.IncreaseDamageToMelee += boost.Of(SpecificationsType.IncreaseDamageToMelee, level.IncreaseDamageToMelee);
        Attack.IncreaseDamageToFly += boost.Of(SpecificationsType.IncreaseDamageToFly, level.IncreaseDamageToFly);
        Attack.IncreaseDamageToGround += boost.Of(SpecificationsType.IncreaseDamageToGround, level.IncreaseDamageToGround);
        Attack.IncreaseDamageToRanged += boost.Of(SpecificationsType.IncreaseDamageToRanged, level.IncreaseDamageToRanged);
        Attack.IncreaseAttackSpeedPercent += boost.Of(SpecificationsType.IncreaseAttackSpeedPercent, level.IncreaseAttackSpeedPercent);
        AddDefense(boost, level.DecreaseDamageFromCollisionPercent, level.DecreaseDamageFromProjectilesPercent, level.DecreaseDamagePercent, level.DodgeRarityPercent);
        AddInfo(boost, level.IncreaseMaxHp, level.IncreaseMaxHpPercent, level.IncreaseHpRecoveryFromHeartsPercent, level.IncreaseMoreCoinsPercent);
        // Flags are joined, so an ability that several items bring is held once and does not
        // stack.
        Info.Abilities |= level.Abilities;
    }

    /// <summary>
    /// Armour is the one kind of item that adds to the flat IncreaseDamage, on top of the talents'
    /// amount. It brings no attack speed and no bonus against particular kinds of enemies.
    /// </summary>
    void Add(ArmorLevelDescription level, Boost boost)
    {
        Attack.IncreaseDamage += boost.Of(SpecificationsType.IncreaseDamage, level.IncreaseDamage);
        Attack.IncreaseCriticalDamageChancePercent += boost.Of(SpecificationsType.IncreaseCriticalDamageChancePercent, level.IncreaseCriticalDamageChancePercent);
        Attack.IncreaseCriticalDamagePercent += boost.Of(SpecificationsType.IncreaseCriticalDamagePercent, level.IncreaseCriticalDamagePercent);
        AddDefense(boost, level.DecreaseDamageFromCollisionPercent, level.DecreaseDamageFromProjectilesPercent, level.DecreaseDamagePercent, level.DodgeRarityPercent);
        AddInfo(boost, level.IncreaseMaxHp, level.IncreaseMaxHpPercent, level.IncreaseHpRecoveryFromHeartsPercent, level.IncreaseMoreCoinsPercent);
        Info.Abilities |= level.Abilities;
    }

    // A totem's damage per second becomes damage per shot.
    void Add(TotemLevelDescription level, Boost boost, int attackTicks, int ticksPerSecond)
    {
        Attack.IncreaseCriticalDamageChancePercent += boost.Of(SpecificationsType.IncreaseCriticalDamageChancePercent, level.IncreaseCriticalDamageChancePercent);
        Attack.IncreaseCriticalDamagePercent += boost.Of(SpecificationsType.IncreaseCriticalDamagePercent, level.IncreaseCriticalDamagePercent);
        Attack.IncreaseDamagePercent += boost.Of(SpecificationsType.IncreaseDamagePercent, level.IncreaseDamagePercent);
        // Multiplying before dividing keeps the precision: a delay of 15 ticks, 10 damage per
        // second and 20 ticks per second give 150 / 20 = 7 per shot, while 15 / 20 first would
        // give 0. The boost is applied to the already rounded value.
        Attack.IncreaseDamageToMelee += boost.Of(SpecificationsType.IncreaseDamageToMelee, attackTicks * level.IncreaseDPSToMelee / ticksPerSecond);
        Attack.IncreaseDamageToFly += boost.Of(SpecificationsType.IncreaseDamageToFly, attackTicks * level.IncreaseDPSToFly / ticksPerSecond);
        Attack.IncreaseDamageToGround += boost.Of(SpecificationsType.IncreaseDamageToGround, attackTicks * level.IncreaseDPSToGround / ticksPerSecond);
        Attack.IncreaseDamageToRanged += boost.Of(SpecificationsType.IncreaseDamageToRanged, attackTicks * level.IncreaseDPSToRanged / ticksPerSecond);
        Attack.IncreaseAttackSpeedPercent += boost.Of(SpecificationsType.IncreaseAttackSpeedPercent, level.IncreaseAttackSpeedPercent);
        AddDefense(boost, level.DecreaseDamageFromCollisionPercent, level.DecreaseDamageFromProjectilesPercent, level.DecreaseDamagePercent, level.DodgeRarityPercent);
        AddInfo(boost, level.IncreaseMaxHp, level.IncreaseMaxHpPercent, level.IncreaseHpRecoveryFromHeartsPercent, level.IncreaseMoreCoinsPercent);
    }

    /// <summary>
    /// Shared by all three Add overloads. The four floats are told apart by position only, so a
    /// swapped pair would still compile.
    /// </summary>
    void AddDefense(Boost boost, float fromCollision, float fromProjectiles, float fromAll, float dodge)
    {
        Defense.DecreaseDamageFromCollisionPercent += boost.Of(SpecificationsType.DecreaseDamageFromCollisionPercent, fromCollision);
        Defense.DecreaseDamageFromProjectilesPercent += boost.Of(SpecificationsType.DecreaseDamageFromProjectilesPercent, fromProjectiles);
        Defense.DecreaseDamagePercent += boost.Of(SpecificationsType.DecreaseDamagePercent, fromAll);
        Defense.DodgeRarityPercent += boost.Of(SpecificationsType.DodgeRarityPercent, dodge);
    }

    void AddInfo(Boost boost, int maxHp, float maxHpPercent, float heartsPercent, float coinsPercent)
    {
        Info.IncreaseMaxHp += boost.Of(SpecificationsType.IncreaseMaxHp, maxHp);
        // Uses the same flag as the flat amount above, so an item made for IncreaseMaxHp is
        // matched on both its flat and its percentage health.
        Info.IncreaseMaxHpPercent += boost.Of(SpecificationsType.IncreaseMaxHp, maxHpPercent);
        Info.IncreaseHpRecoveryFromHeartsPercent += boost.Of(SpecificationsType.IncreaseHpRecoveryFromHeartsPercent, heartsPercent);
        Info.IncreaseMoreCoinsPercent += boost.Of(SpecificationsType.IncreaseMoreCoinsPercent, coinsPercent);
    }

    /// <summary>What the talent adds to the values of one item.</summary>
    readonly struct Boost(SpecificationsType main, PlayerTalents talents)
    {
        /// <summary>
        /// The argument's type picks the overload: whole amounts such as health and damage stay
        /// int, percentages stay float. The item's main specification goes along with the value's
        /// own type, so that the two can be compared.
        /// </summary>
        public int Of(SpecificationsType type, int value) => SpecificationHelper.Calculate(main, type, value, talents.IncreaseMainSpecificationPercent);

        public float Of(SpecificationsType type, float value) => SpecificationHelper.Calculate(main, type, value, talents.IncreaseMainSpecificationPercent);
    }
}
