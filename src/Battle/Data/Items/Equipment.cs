namespace Kalvo.Engine.Descriptions;

/// <summary>What all kinds of equipment have in common.</summary>
public interface IEquipmentDescription
{
    int Id { get; }
    RarityKind Rarity { get; }

    /// <summary>The values of each level of the item; levels count from 0.</summary>
    IReadOnlyList<IEquipmentLevel> Levels { get; }
}

public interface IEquipmentLevel;

public interface IHealthModifier
{
    int IncreaseMaxHp { get; }
    float IncreaseMaxHpPercent { get; }
}

/// <summary>What an item can raise; the names are those of the fields of the level records.</summary>
[Flags]
public enum SpecificationsType
{
    Undefined = 0,
    DodgeRarityPercent = 1,
    DecreaseDamageFromProjectilesPercent = 2,
    DecreaseDamageFromCollisionPercent = 4,
    DecreaseDamagePercent = 8,
    IncreaseMaxHp = 16,
    IncreaseHpRecoveryFromHeartsPercent = 32,
    IncreaseMoreCoinsPercent = 64,
    IncreaseAttackSpeedPercent = 128,
    IncreaseCriticalDamageChancePercent = 256,
    IncreaseCriticalDamagePercent = 512,
    IncreaseDamagePercent = 1024,
    IncreaseDamageToGround = 2048,
    IncreaseDamageToMelee = 4096,
    IncreaseDamageToFly = 8192,
    IncreaseDamageToRanged = 16384,
    IncreaseDamage = 32768,
    IncreaseAttackDamagePercent = 65536,
    IncreaseAttackSpeedAtStartForTimeTicks = 131072,
    IncreaseAttackSpeedAtStartForTimePercent = 262144,
    KillWhenHpLessPercent = 524288,
    DamageWhenBulletBackPercent = 1048576,
}

/// <summary>Traits that equipment gives its wearer.</summary>
[Flags]
public enum ArmorAbilities
{
    None = 0,
    LightningDamageNearby = 1,
    FreezeEnemiesThatHitYou = 2,
    PoisonAllEnemiesUponEnteringARoom = 4,
    FlameDamageNearby = 8,
    FireAllEnemiesUponEnteringARoom = 16,
}
