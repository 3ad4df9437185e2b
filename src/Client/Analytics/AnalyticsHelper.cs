using Game.Descriptions;
using Kalvo.Engine.Descriptions.Talents;

namespace Game.Analytics;

/// <summary>The short forms in which events name talents, items and abilities.</summary>
public static class AnalyticsHelper
{
    static readonly (TalentType Type, string Letter)[] TalentsNames =
    [
        (TalentType.Damage, "S"), (TalentType.MaxHp, "P"), (TalentType.HpRecovery, "R"), (TalentType.CollisionDamage, "B"),
        (TalentType.UpRecovery, "I"), (TalentType.MainSpecification, "E"), (TalentType.Coins, "C"),
    ];

    static readonly Dictionary<string, int> AbilitiesAndCode = new(
    [
        .. Numbered(10, """
            MultiShot Ricochet FrontShot Piercing BouncyWall HeadShot BloodThirst FrontDiagonalShot SideShot BackShot AttackBoostMajor CriticalMajor
            AttackBoostMinor CriticalMinor AttackSpeedBoostMajor AttackSpeedBoostMinor
            """),
        .. Numbered(30, "ImmortalStar HpBoost SlowProjectile Shield StrongHeart Heal ExtraLife"),
        .. Numbered(40, """
            HolyTouch MoveThroughWater HolyDeath MoveThroughWalls Dodge Poison Fire Freeze DeathBomb Lightning FireCircle FireSword FreezeCircle
            FreezeSword PoisonCircle PoisonSword LightningCircle LightningSword
            """),
        .. Numbered(60, "CounterAttack Fury SecureLogin Protection"),
        .. Numbered(70, "SealOfGreed ExperienceSeal CrushingShot WindSpeed"),
        .. Numbered(80, "SpiritFrontArrow SpiritMultiShot SpiritDiagonalFront SpiritAttackSpeedBoost SpiritCriticalBoost SpiritAttackBoost"),
    ]);

    /// <summary>The level of each talent: S3_P2_R0_B0_I0_E0_C0.</summary>
    public static string GetTalentsStr(UserTalentController talents) =>
        string.Join("_", TalentsNames.Select(talent => $"{talent.Letter}{talents.GetTalentData(talent.Type)?.Level ?? 0}"));

    /// <summary>Rarity, kind, sub-type and level: Rare_Weapon_Bow_3.</summary>
    public static string GetEquipmentStr(EquipmentData item, UserEquipmentController equipment, GDDescriptions descriptions) =>
        $"{descriptions.GetRarity(item.Type, item.Id)}_{item.Type}_{equipment.GetEquipmentSubTypeStr(item)}_{item.Level}";

    /// <summary>"0" for an ability without a code.</summary>
    public static string GetPassiveAbilityCodeByName(string name) => $"{AbilitiesAndCode.GetValueOrDefault(name)}";

    static IEnumerable<KeyValuePair<string, int>> Numbered(int first, string names) =>
        names.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Select((name, index) => KeyValuePair.Create(name, first + index));
}
