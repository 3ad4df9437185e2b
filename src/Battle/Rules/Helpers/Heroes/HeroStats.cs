/*
 * Works out the combined attack, defence and general values of a hero or companion from talents
 * and equipment. Sum seeds one HeroStats with the talents and runs each item through the Add
 * overload for its kind; those split the work among AddCritical, AddBonuses, AddDefense and
 * AddInfo, which all add onto the same struct. PlayerHelpers stores all three results on a new
 * hero, while BuddyHelpers passes default talents and keeps only Attack. The weapon comes first
 * because totems need its attack delay, and total health is taken once all items are in.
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
    /// These start from the talents and only grow by addition in the Add methods; of the
    /// percentages, only the one for maximum health is applied here, in TotalHealth.
    /// </summary>
    public AttackInfo Attack;
    public DefenseInfo Defense;
    public PlayerInfo Info;

    /// <summary>
    /// Neither sequence may be null, so a caller with no armour or totems passes an empty one.
    /// Empty slots must be left out beforehand, as BuddyHelpers does with id -1, because each item
    /// is looked up and used without a null check.
    /// </summary>
    public static HeroStats Sum(GameState gameState, PlayerTalents talents, Weapon weaponItem, IEnumerable<Armor> armors, IEnumerable<Totem> totems)
    {
        var provider = gameState.DescriptionsProvider;
        // Talents count at face value here and act a second time through Boost, by way of
        // IncreaseMainSpecificationPercent. With default talents both parts are zero, so a
        // companion gets only what its equipment gives.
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

        var weapon = provider.GetWeapon(weaponItem.Id)!;
        // Level goes to Levels unchanged, so it has to match an existing entry. The Boost is made
        // anew for each item because the main specification differs between items.
        stats.Add(weapon.Levels[weaponItem.Level], new Boost(weapon.MainSpecification, talents));
        foreach (var item in armors)
        {
            var armor = provider.GetArmor(item.Id)!;
            stats.Add(armor.Levels[item.Level], new Boost(armor.MainSpecification, talents));
        }

        foreach (var item in totems)
        {
            var totem = provider.GetTotem(item.Id)!;
            // DelayAttackTicks is the weapon's basic delay; attack speed bonuses, including the
            // totem's own, do not shorten it here.
            stats.Add(totem.Levels[item.Level], new Boost(totem.MainSpecification, talents), weapon.DelayAttackTicks, provider.Constants.TicksPerSecond);
        }

        float health = stats.Info.IncreaseMaxHp + provider.Constants.PlayerHealth;
        // The percentage works on base and flat bonus together: 400 + 50 with 0.25 gives 450 +
        // 112.5, cut to 562.
        stats.Info.TotalHealth = (int)(health + stats.Info.IncreaseMaxHpPercent * health);
        return stats;
    }

    void Add(WeaponLevelDescription level, Boost boost)
    {
        AddCritical(boost, level.IncreaseCriticalDamageChancePercent, level.IncreaseCriticalDamagePercent);
        Attack.IncreaseDamagePercent += level.IncreaseAttackDamagePercent; // never raised
        AddBonuses(boost, level.IncreaseDamageToMelee, level.IncreaseDamageToFly, level.IncreaseDamageToGround, level.IncreaseDamageToRanged);
        Attack.IncreaseAttackSpeedPercent += boost.Of(SpecificationsType.IncreaseAttackSpeedPercent, level.IncreaseAttackSpeedPercent);
        AddDefense(boost, level.DecreaseDamageFromCollisionPercent, level.DecreaseDamageFromProjectilesPercent,
            level.DecreaseDamagePercent, level.DodgeRarityPercent);
        AddInfo(boost, level.IncreaseMaxHp, level.IncreaseMaxHpPercent, level.IncreaseHpRecoveryFromHeartsPercent, level.IncreaseMoreCoinsPercent);
        // Joining flags makes repeats harmless: the same ability from weapon and armour is simply
        // set. Totems add none.
        Info.Abilities |= level.Abilities;
    }

    void Add(ArmorLevelDescription level, Boost boost)
    {
        // Weapons and totems leave this flat amount alone; only talents and armour feed it.
        Attack.IncreaseDamage += boost.Of(SpecificationsType.IncreaseDamage, level.IncreaseDamage);
        AddCritical(boost, level.IncreaseCriticalDamageChancePercent, level.IncreaseCriticalDamagePercent);
        AddDefense(boost, level.DecreaseDamageFromCollisionPercent, level.DecreaseDamageFromProjectilesPercent,
            level.DecreaseDamagePercent, level.DodgeRarityPercent);
        AddInfo(boost, level.IncreaseMaxHp, level.IncreaseMaxHpPercent, level.IncreaseHpRecoveryFromHeartsPercent, level.IncreaseMoreCoinsPercent);
        Info.Abilities |= level.Abilities;
    }

    // A totem's damage per second becomes damage per shot.
    void Add(TotemLevelDescription level, Boost boost, int attackTicks, int ticksPerSecond)
    {
        AddCritical(boost, level.IncreaseCriticalDamageChancePercent, level.IncreaseCriticalDamagePercent);
        Attack.IncreaseDamagePercent += boost.Of(SpecificationsType.IncreaseDamagePercent, level.IncreaseDamagePercent);
        // Converted before the boost, so the talent works on whole damage per shot and not on
        // damage per second.
        AddBonuses(boost, PerShot(level.IncreaseDPSToMelee), PerShot(level.IncreaseDPSToFly),
            PerShot(level.IncreaseDPSToGround), PerShot(level.IncreaseDPSToRanged));
        Attack.IncreaseAttackSpeedPercent += boost.Of(SpecificationsType.IncreaseAttackSpeedPercent, level.IncreaseAttackSpeedPercent);
        AddDefense(boost, level.DecreaseDamageFromCollisionPercent, level.DecreaseDamageFromProjectilesPercent,
            level.DecreaseDamagePercent, level.DodgeRarityPercent);
        AddInfo(boost, level.IncreaseMaxHp, level.IncreaseMaxHpPercent, level.IncreaseHpRecoveryFromHeartsPercent, level.IncreaseMoreCoinsPercent);

        // Whole-number division drops the rest: 7 ticks at 25 damage per second and 30 ticks per
        // second give 175 / 30 = 5. Small values can end at 0, as 7 * 4 / 30 does. A tick rate of
        // zero gives no bonus instead of a division error.
        int PerShot(int damagePerSecond) => ticksPerSecond == 0 ? 0 : attackTicks * damagePerSecond / ticksPerSecond;
    }

    void AddCritical(Boost boost, float chance, float damage)
    {
        Attack.IncreaseCriticalDamageChancePercent += boost.Of(SpecificationsType.IncreaseCriticalDamageChancePercent, chance);
        Attack.IncreaseCriticalDamagePercent += boost.Of(SpecificationsType.IncreaseCriticalDamagePercent, damage);
    }

    /// <summary>
    /// Takes damage per shot, which weapons supply directly and totems through PerShot. The order
    /// is melee, fly, ground, ranged; as all four are int, a mix-up would compile unnoticed.
    /// </summary>
    void AddBonuses(Boost boost, int toMelee, int toFly, int toGround, int toRanged)
    {
        Attack.IncreaseDamageToMelee += boost.Of(SpecificationsType.IncreaseDamageToMelee, toMelee);
        Attack.IncreaseDamageToFly += boost.Of(SpecificationsType.IncreaseDamageToFly, toFly);
        Attack.IncreaseDamageToGround += boost.Of(SpecificationsType.IncreaseDamageToGround, toGround);
        Attack.IncreaseDamageToRanged += boost.Of(SpecificationsType.IncreaseDamageToRanged, toRanged);
    }

    /// <summary>
    /// Each of the four cuts is matched against its own flag, so an item made for one of them
    /// leaves the other three unraised.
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
        // There is one flag for both kinds of health bonus, so IncreaseMaxHp covers this
        // percentage as well as the flat amount.
        Info.IncreaseMaxHpPercent += boost.Of(SpecificationsType.IncreaseMaxHp, maxHpPercent);
        Info.IncreaseHpRecoveryFromHeartsPercent += boost.Of(SpecificationsType.IncreaseHpRecoveryFromHeartsPercent, heartsPercent);
        Info.IncreaseMoreCoinsPercent += boost.Of(SpecificationsType.IncreaseMoreCoinsPercent, coinsPercent);
    }

    /// <summary>What the talent adds to the values of one item.</summary>
    readonly struct Boost(SpecificationsType main, PlayerTalents talents)
    {
        /// <summary>
        /// Two overloads keep int sums in int and percentages in float, so a percentage is never
        /// cut to a whole number on the way in.
        /// </summary>
        public int Of(SpecificationsType type, int value) => SpecificationHelper.Calculate(main, type, value, talents.IncreaseMainSpecificationPercent);

        public float Of(SpecificationsType type, float value) => SpecificationHelper.Calculate(main, type, value, talents.IncreaseMainSpecificationPercent);
    }
}
