using System.Reflection;
using Kalvo.Engine.Utils;
using Newtonsoft.Json;

namespace Kalvo.Engine.Descriptions;

/// <summary>
/// A set of perks that a hero holds in battle, 64 flags in two words. The bits are stored data. So is the order in which the named values
/// are declared: it gives each its count in <see cref="PlayerAbilities"/>. And so is the text form, which is the key of stored lists.
/// </summary>
[Serializable]
public struct PlayerPassiveAbility : IEquatable<PlayerPassiveAbility>
{
    public static readonly PlayerPassiveAbility Undefined;
    [Header("Attack Boost"), Description("Усиливает атаку (сильно)")]
    public static readonly PlayerPassiveAbility AttackBoostMajor = PlayerPassiveAbility0.AttackBoostMajor;
    [Description("Усиливает атаку (слабо)")]
    public static readonly PlayerPassiveAbility AttackBoostMinor = PlayerPassiveAbility0.AttackBoostMinor;
    [Description("Добавляет процент к атаке на n тиков")]
    public static readonly PlayerPassiveAbility AttackBoostAfterDamage = PlayerPassiveAbility1.AttackBoostAfterDamage;
    [Header("Attack Speed"), Description("Ускоряет атаку (сильно)")]
    public static readonly PlayerPassiveAbility AttackSpeedBoostMajor = PlayerPassiveAbility0.AttackSpeedBoostMajor;
    [Description("Ускоряет атаку (слабо)")]
    public static readonly PlayerPassiveAbility AttackSpeedBoostMinor = PlayerPassiveAbility0.AttackSpeedBoostMinor;
    [Header("Player Abilities"), Description("Увеличивает к-во жизней")]
    public static readonly PlayerPassiveAbility HpBoost = PlayerPassiveAbility0.HpBoost;
    [Description("Сильное сердце, повышает к-во ввостанавливаемой жизни")]
    public static readonly PlayerPassiveAbility StrongHeart = PlayerPassiveAbility0.StrongHeart;
    [Description("Ввостанавливает часть жизни от противника")]
    public static readonly PlayerPassiveAbility BloodThirst = PlayerPassiveAbility0.BloodThirst;
    [Header("Critical Attack"), Description("Шанс критического урона (слабо)")]
    public static readonly PlayerPassiveAbility CriticalMinor = PlayerPassiveAbility0.CriticalMinor;
    [Description("Шанс критического урона (сильно)")]
    public static readonly PlayerPassiveAbility CriticalMajor = PlayerPassiveAbility0.CriticalMajor;
    [Description("Шанс критического урона после получения урона")]
    public static readonly PlayerPassiveAbility CriticalAfterDamage = PlayerPassiveAbility1.CriticalBoostAfterDamage;
    [Description("Проникает сквозь противников")]
    public static readonly PlayerPassiveAbility Piercing = PlayerPassiveAbility0.Piercing;
    [Description("Пуля отскакивает от стен")]
    public static readonly PlayerPassiveAbility BouncyWall = PlayerPassiveAbility0.BouncyWall;
    [Description("Пуля рекошетит в соседнего монстра")]
    public static readonly PlayerPassiveAbility Ricochet = PlayerPassiveAbility0.Ricochet;
    [Description("Прибавляет +1 выстрел")]
    public static readonly PlayerPassiveAbility MultiShot = PlayerPassiveAbility0.MultiShot;
    [Header("Bullet Directions"), Description("К-во пуль вперед")]
    public static readonly PlayerPassiveAbility FrontShot = PlayerPassiveAbility0.FrontShot;
    [Description("К-во пуль назад")]
    public static readonly PlayerPassiveAbility BackShot = PlayerPassiveAbility0.BackShot;
    [Description("К-во пуль по сторонам")]
    public static readonly PlayerPassiveAbility SideShot = PlayerPassiveAbility0.SideShot;
    [Description("К-во пуль по диагонали вперед")]
    public static readonly PlayerPassiveAbility FrontDiagonalShot = PlayerPassiveAbility0.FrontDiagonalShot;
    [Description("К-во пуль по диагонали назад")]
    public static readonly PlayerPassiveAbility BackDiagonalShot = PlayerPassiveAbility0.BackDiagonalShot;
    [Header("Swords"), Description("Замораживающие мечи")]
    public static readonly PlayerPassiveAbility FreezeSword = PlayerPassiveAbility0.FreezeSword;
    [Description("Ядовитые мечи")]
    public static readonly PlayerPassiveAbility PoisonSword = PlayerPassiveAbility0.PoisonSword;
    [Description("Огненные мечи")]
    public static readonly PlayerPassiveAbility FireSword = PlayerPassiveAbility0.FireSword;
    [Description("Мечи с молнией")]
    public static readonly PlayerPassiveAbility LightningSword = PlayerPassiveAbility0.LightningSword;
    [Header("Circles"), Description("Замораживающие шары")]
    public static readonly PlayerPassiveAbility FreezeCircle = PlayerPassiveAbility0.FreezeCircle;
    [Description("Ядовитые шары")]
    public static readonly PlayerPassiveAbility PoisonCircle = PlayerPassiveAbility0.PoisonCircle;
    [Description("Огненные шары")]
    public static readonly PlayerPassiveAbility FireCircle = PlayerPassiveAbility0.FireCircle;
    [Description("Шары молнии")]
    public static readonly PlayerPassiveAbility LightningCircle = PlayerPassiveAbility0.LightningCircle;
    [Header("Bullet Abilities"), Description("Огненный выстрел")]
    public static readonly PlayerPassiveAbility Fire = PlayerPassiveAbility0.Fire;
    [Description("Выстрел молнии")]
    public static readonly PlayerPassiveAbility Lightning = PlayerPassiveAbility0.Lightning;
    [Description("Замораживающий выстрел")]
    public static readonly PlayerPassiveAbility Freeze = PlayerPassiveAbility0.Freeze;
    [Description("Ядовитый выстрел")]
    public static readonly PlayerPassiveAbility Poison = PlayerPassiveAbility0.Poison;
    [Header("Other abilities"), Description("Holy touch")]
    public static readonly PlayerPassiveAbility HolyTouch = PlayerPassiveAbility1.HolyTouch;
    [Description("Holy death")]
    public static readonly PlayerPassiveAbility HolyDeath = PlayerPassiveAbility1.HolyDeath;
    [Description("Death bomb")]
    public static readonly PlayerPassiveAbility DeathBomb = PlayerPassiveAbility1.DeathBomb;
    [Description("Shield")]
    public static readonly PlayerPassiveAbility Shield = PlayerPassiveAbility1.Shield;
    [Description("Сокрушающий выстрел")]
    public static readonly PlayerPassiveAbility DestroyingShoot = PlayerPassiveAbility1.DestroyingShoot;
    [Header("Move"), Description("передвижение сквозь стены")]
    public static readonly PlayerPassiveAbility MoveThroughWalls = PlayerPassiveAbility1.MoveThroughWalls;
    [Description("передвижение через воду")]
    public static readonly PlayerPassiveAbility MoveThroughWater = PlayerPassiveAbility1.MoveThroughWater;
    [Description("Скорость ветра")]
    public static readonly PlayerPassiveAbility SpeedOfTheWing = PlayerPassiveAbility1.SpeedOfTheWing;
    [Header("Special"), Description("Звезда Непобедимости")]
    public static readonly PlayerPassiveAbility ImmortalStar = PlayerPassiveAbility1.ImmortalStar;
    [Description("Неуязвимость на старте уровня")]
    public static readonly PlayerPassiveAbility ImmortalOnStart = PlayerPassiveAbility1.ImmortalOnStart;
    [Description("Неуязвимость после получения урона")]
    public static readonly PlayerPassiveAbility ImmortalAfterDamage = PlayerPassiveAbility1.ImmortalAfterDamage;
    [Description("замедляет стрелы противника")]
    public static readonly PlayerPassiveAbility SlowProjectile = PlayerPassiveAbility1.SlowProjectile;
    [Description("выстрел в голову")]
    public static readonly PlayerPassiveAbility HeadShot = PlayerPassiveAbility1.HeadShot;
    [Description("уворот")]
    public static readonly PlayerPassiveAbility Dodge = PlayerPassiveAbility1.Dodge;
    [Description("Допонительная жизнь")]
    public static readonly PlayerPassiveAbility ExtraLife = PlayerPassiveAbility1.ExtraLife;
    [Description("Ведомый")]
    public static readonly PlayerPassiveAbility Wingman = PlayerPassiveAbility1.Wingman;
    [Description("Печать жадности")]
    public static readonly PlayerPassiveAbility IncreaseCoins = PlayerPassiveAbility1.IncreaseCoins;
    [Description("Печать опыта")]
    public static readonly PlayerPassiveAbility IncreaseExperience = PlayerPassiveAbility1.IncreaseExperience;
    [Header("Spirit"), Description("")]
    public static readonly PlayerPassiveAbility SpiritAttackBoost = PlayerPassiveAbility1.SpiritAttackBoost;
    [Description("")]
    public static readonly PlayerPassiveAbility SpiritAttackSpeedBoost = PlayerPassiveAbility1.SpiritAttackSpeedBoost;
    [Description("")]
    public static readonly PlayerPassiveAbility SpiritFrontArrow = PlayerPassiveAbility1.SpiritFrontArrow;
    [Description("")]
    public static readonly PlayerPassiveAbility SpiritCriticalBoost = PlayerPassiveAbility1.SpiritCriticalBoost;
    [Description("")]
    public static readonly PlayerPassiveAbility SpiritMultiShot = PlayerPassiveAbility1.SpiritMultiShot;
    [Description("")]
    public static readonly PlayerPassiveAbility SpiritDiagonalFront = PlayerPassiveAbility1.SpiritDiagonalFront;

    public PlayerPassiveAbility0 Ability0;
    public PlayerPassiveAbility1 Ability1;

    /// <summary>All 64 bits. Bit 31 counts as a sign: when it is set, the high word reads as all ones.</summary>
    [JsonIgnore] public readonly long Value => ((long)Ability1 << 32) | (long)Ability0;

    public static explicit operator PlayerPassiveAbility(long value) => Join((PlayerPassiveAbility0)value, (PlayerPassiveAbility1)(value >> 32));
    public static explicit operator long(PlayerPassiveAbility ability) => ability.Value;
    public static implicit operator PlayerPassiveAbility(PlayerPassiveAbility0 ability) => Join(ability, 0);
    public static implicit operator PlayerPassiveAbility(PlayerPassiveAbility1 ability) => Join(0, ability);

    public static bool operator ==(PlayerPassiveAbility a, PlayerPassiveAbility b) => a.Ability0 == b.Ability0 && a.Ability1 == b.Ability1;
    public static bool operator !=(PlayerPassiveAbility a, PlayerPassiveAbility b) => !(a == b);

    public static PlayerPassiveAbility operator |(PlayerPassiveAbility a, PlayerPassiveAbility b) => Join(a.Ability0 | b.Ability0, a.Ability1 | b.Ability1);
    public static PlayerPassiveAbility operator &(PlayerPassiveAbility a, PlayerPassiveAbility b) => Join(a.Ability0 & b.Ability0, a.Ability1 & b.Ability1);
    public static PlayerPassiveAbility operator ~(PlayerPassiveAbility a) => Join(~a.Ability0, ~a.Ability1);

    public readonly bool Equals(PlayerPassiveAbility other) => this == other;
    public override readonly bool Equals(object? other) => other is PlayerPassiveAbility ability && this == ability;
    public override readonly int GetHashCode() => ((int)Ability0 * 397) ^ (int)Ability1;

    /// <summary>The names of the set flags while they lie in one word; the name of this type when they lie in both.</summary>
    public override readonly string ToString()
    {
        if (Ability0 == 0 && Ability1 == 0)
            return nameof(Undefined);
        if (Ability1 == 0)
            return Ability0.ToString();
        if (Ability0 == 0)
            return Ability1.ToString();
        return "Kalvo.Engine.Descriptions.PlayerPassiveAbility";
    }

    /// <summary>What authors are told about a named value; nothing for any other set.</summary>
    public readonly Attribute[] GetAttributes()
    {
        var index = Array.IndexOf(PlayerPassiveAbilityHelper.Values, this);
        return index < 0 ? [] : [.. PlayerPassiveAbilityHelper.Fields[index].GetCustomAttributes()];
    }

    static PlayerPassiveAbility Join(PlayerPassiveAbility0 low, PlayerPassiveAbility1 high) => new() { Ability0 = low, Ability1 = high };

    /// <summary>The named values, in the order of their declaration.</summary>
    public static class Internal
    {
        public static FieldInfo[] Fields => PlayerPassiveAbilityHelper.Fields;
        public static PlayerPassiveAbility[] Values => PlayerPassiveAbilityHelper.Values;
        public static string[] Names => PlayerPassiveAbilityHelper.Names;
    }
}

/// <summary>The named values of <see cref="PlayerPassiveAbility"/>, in the order of their declaration.</summary>
public static class PlayerPassiveAbilityHelper
{
    public static readonly FieldInfo[] Fields =
    [
        .. typeof(PlayerPassiveAbility).GetFields(BindingFlags.Public | BindingFlags.Static)
            .Where(field => field.FieldType == typeof(PlayerPassiveAbility))
            .OrderBy(field => field.MetadataToken),
    ];

    public static readonly PlayerPassiveAbility[] Values = [.. Fields.Select(field => (PlayerPassiveAbility)field.GetValue(null)!)];

    public static readonly string[] Names = [.. Fields.Select(field => field.Name)];

    public static MoveAbility ToMoveAbility(this PlayerPassiveAbility ability) => (MoveAbility)((ability.Value >> 37) & 3);
}
