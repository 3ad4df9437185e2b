using Game.Descriptions;
using Game.Shop;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Platform;
using Shared.Types.Enums;

namespace Game.Worlds;

/// <summary>Turns what the player owns into the engine's records of it.</summary>
public static class WorldHelper
{
    /// <summary>The id in a buddy's slot without a totem.</summary>
    public const int NoTotem = -1;

    /// <summary>The player counts an item's levels from 1, the engine from 0.</summary>
    public static int ConvertItemLevel(int level) => Math.Max(level - 1, 0);

    public static Weapon GetWeapon(UserEquipmentController equipment) =>
        Worn(equipment, EquipmentType.Weapon, (id, level) => new Weapon { Id = id, Level = level })[0];

    public static Armor[] GetArmors(UserEquipmentController equipment) =>
        Worn(equipment, EquipmentType.Armor, (id, level) => new Armor { Id = id, Level = level });

    public static Totem[] GetTotems(UserEquipmentController equipment) =>
        Worn(equipment, EquipmentType.Totem, (id, level) => new Totem { Id = id, Level = level });

    /// <summary>A buddy comes in place of the pets.</summary>
    public static Pet[] GetPets(UserEquipmentController equipment, PlayType playType) =>
        playType == PlayType.Buddy ? [] : Worn(equipment, EquipmentType.Pet, (id, level) => new Pet { Id = id, Level = level });

    /// <summary>They are stored with the session: a new version of the game may lack an item, which then counts as not worn, or its level.</summary>
    public static Buddy[] GetBuddies(Buddy[]? buddies, IItemDescriptionProvider items) => Array.ConvertAll(buddies ?? [], buddy =>
    {
        var weapon = items.GetWeapon(buddy.Weapon.Id) ?? items.GetWeapon(items.PlainWeaponId())!;
        var armor = items.GetArmor(buddy.Armor.Id) ?? items.GetArmor(items.PlainArmorId())!;
        buddy.Weapon = new() { Id = weapon.Id, Level = LevelOf(weapon, buddy.Weapon.Level) };
        buddy.Armor = new() { Id = armor.Id, Level = LevelOf(armor, buddy.Armor.Level) };
        buddy.Totem1 = Worn(buddy.Totem1);
        buddy.Totem2 = Worn(buddy.Totem2);
        return buddy;

        Totem Worn(Totem worn) => items.GetTotem(worn.Id) is { } totem ? worn with { Level = LevelOf(totem, worn.Level) } : new() { Id = NoTotem };
    });

    public static PlayerAbilities GetPassiveAbilities(WorldPassiveAbilityController controller)
    {
        var abilities = new PlayerAbilities();
        foreach (var ability in controller.GetPlayerSessionPassiveAbility())
            abilities.AddAbilities(ability);
        return abilities;
    }

    public static LootLimit? GetLimits(WorldLootLimitations? limits) => limits == null ? null : new LootLimit
    {
        Xp = limits.Xp,
        Gold = limits.Gold,
        Crystals = limits.Crystals,
        Weapons = limits.Weapons,
        Armors = limits.Armors,
        Pets = limits.Pets,
        Totems = limits.Totems,
        CommonKey = limits.CommonKeys,
        UncommonKey = limits.UncommonKeys,
        RareKey = limits.RareKeys,
        EpicKey = limits.EpicKeys,
        LegendaryKey = limits.LegendaryKeys,
        MythicKey = limits.MythicKeys,
    };

    /// <summary>Whether someone could offer a wheel for an advert now.</summary>
    public static bool HasAdsToShow(this RewardedVideoController videos)
    {
        var hasAds = videos.AdIsAvailable(AdAction.SpinWheel) && videos.IsRewardedVideoCached(RewardedVideoPlacement.FortuneWheel);
        Log.Write(LogType.Log, $"World.HasAdsToShow: {hasAds}");
        return hasAds;
    }

    static int LevelOf(IEquipmentDescription item, int level) => Math.Min(ConvertItemLevel(level), item.Levels.Count - 1);

    static T[] Worn<T>(UserEquipmentController equipment, EquipmentType type, Func<int, int, T> record) =>
        [.. equipment.GetEquipmentDataForSlot(type).Select(item => record(item.Id, ConvertItemLevel(item.Level)))];
}
