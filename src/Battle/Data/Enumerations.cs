namespace Kalvo.Engine.Descriptions;

// The numbers are stored data: never change one.

public enum ActorType { Unknown = 0, Player = 1, Obstacle = 2, Enemy = 3, Bullet = 4, SideCharacter = 5, Pet = 6, Buddy = 7 }

public enum AnalyticType { Undefined = 0, MeleeDamage = 1, RangeDamage = 2 }

public enum LevelType { Stage = 0, Angles = 1, Boss = 2, Tutorial = 3 }

public enum PlayType { Default = 0, Buddy = 1 }

public enum Orientation : byte { Vertical = 0, Horizontal = 1 }

public enum RarityKind
{
    Crystal = -3,
    Gold = -2,
    None = -1,
    Common = 0,
    Uncommon = 1,
    Rare = 2,
    Epic = 3,
    Legendary = 4,
    Mythic = 5,
}

public enum EquipmentType { Undefined = 0, Weapon = 1, Armor = 2, Totem = 3, Pet = 4 }

public enum LootType
{
    Heart = 0,
    Weapon = 1,
    Armor = 2,
    Totem = 3,
    Pet = 4,
    Material = 5,
    Coins = 6,
    Experience = 7,
    Crystal = 8,
    CommonKey = 20,
    UncommonKey = 21,
    RareKey = 22,
    EpicKey = 23,
    LegendaryKey = 24,
    MythicKey = 25,
}

[Flags]
public enum DamageAbility : ushort
{
    Undefined = 0,
    Lightning = 1,
    Freeze = 2,
    Poison = 4,
    Fire = 8,
    IsCritical = 16,
    IsHeadShot = 32,
    IsDeathBomb = 64,
    IsBloodThirst = 128,
    IsHolyTouch = 256,
    IsDeathNova = 512,
    IsElemental = Lightning | Freeze | Poison | Fire,
    NoElemental = IsCritical | IsHeadShot | IsDeathBomb | IsBloodThirst | IsHolyTouch | IsDeathNova,
}

public enum DamageKind { Undefined = 0, Ranged = 1, Melee = 2, Ability = 3 }

public enum AttackType : byte { Ranged = 0, Melee = 1 }

public enum AttackFocusType { Aimed = 0, Flat = 1 }

[Flags]
public enum Weakness : byte { Fire = 1, Poison = 2, Freeze = 4 }

public static class WeaknessExtension
{
    public static bool IsEmpty(this Weakness weakness) => (weakness & (Weakness.Fire | Weakness.Poison | Weakness.Freeze)) == 0;
    public static bool IsFire(this Weakness weakness) => (weakness & Weakness.Fire) != 0;
    public static bool IsPoison(this Weakness weakness) => (weakness & Weakness.Poison) != 0;
    public static bool IsFreeze(this Weakness weakness) => (weakness & Weakness.Freeze) != 0;
}
