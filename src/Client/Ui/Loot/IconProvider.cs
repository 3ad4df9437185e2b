/*
 * Looks up sprites for equipment, loot, and the sectors of a wheel. Equipment given by id goes
 * through its battle description to the number of its kind, and IconOfKind picks the preset;
 * currencies and keys go through BankIcon. Presets return a sequence of which the first sprite is
 * taken, so an empty one gives null. The exception is a wheel sector of an unknown type, which
 * throws.
 */
using Game.Descriptions;
using Game.Extensions;
using Game.UI.Presets;
using Game.Utils.Extensions;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.Roulette;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Descriptions.Weapons;
using Platform;
using Settings.Game.Entity;
using Settings.Game.Enums;

namespace Game.UI;

/// <summary>Finds the icon of an item or a reward; none where its preset has none.</summary>
public sealed class IconProvider : Controller
{
    /// <summary>
    /// These four are asked through IconOfKind alone, one for each EquipmentType that it handles.
    /// </summary>
    [Inject] readonly WeaponIconPreset weaponPreset = null!;
    [Inject] readonly ArmorIconPreset armorPreset = null!;
    [Inject] readonly TotemIconPreset totemPreset = null!;
    [Inject] readonly PetIconPreset petPreset = null!;
    [Inject] readonly BankIconPreset bankIconPreset = null!;
    [Inject] readonly AbilitySkillsPreset abilitySkillsPreset = null!;
    /// <summary>
    /// Needed just where an item is given by id; look-ups by kind work without the descriptions.
    /// </summary>
    [Inject] readonly Core.Injection.Lazy<GDDescriptions> descriptions = null!;

    public Sprite? GetEquipmentIcon(EquipmentData? item) => item == null ? null : GetEquipmentIcon(item.Type, item.Id);

    /// <param name="id">Of the item's description in the battle data.</param>
    public Sprite? GetEquipmentIcon(EquipmentType type, int id) => descriptions.Value!.GetEquipmentDescription(id, type) switch
    {
        WeaponDescription weapon => IconOfKind(type, (int)weapon.Type),
        ArmorDescription armor => IconOfKind(type, (int)armor.Type),
        TotemDescription totem => IconOfKind(type, (int)totem.Type),
        PetDescription pet => IconOfKind(type, (int)pet.Type),
        _ => null,
    };

    /// <summary>The icon of the first item of this one's type.</summary>
    public Sprite? GetUndefinedEquipmentIcon(EquipmentData? item) => item == null ? null : IconOfKind(item.Type, 0);

    /// <summary>
    /// The type is tested before it is converted, so loot without a bank icon, gives null here.
    /// </summary>
    public Sprite? GetIconByLootItemType(LootItemType type) => type.CanConvertToBankIconType() ? BankIcon(type.ToBankIconType()) : null;
    /// <summary>
    /// The id is that of a description, as in GetEquipmentIcon, and not the number of a kind.
    /// </summary>
    public Sprite? GetIconByItemDescriptor(ItemDescriptor item, int id) => GetEquipmentIcon(item.Type.ToEquipmentType(), id);

    /// <param name="index">The number of a kind of weapon, armour, totem or pet.</param>
    public Sprite? GetIconSpriteBySpecialType(LootItemType type, int index) =>
        type is >= LootItemType.EquipmentWeapon and <= LootItemType.EquipmentPet
            ? IconOfKind(EquipmentType.Weapon + (type - LootItemType.EquipmentWeapon), index)
            : null;

    /// <summary>For a sector of a wheel.</summary>
    public Sprite? GetRouletteItemIcon(RouletteItemDescription sector, PlayerPassiveAbility ability) => sector.Type switch
    {
        RouletteItemType.Coin or RouletteItemType.CoinAndExp => BankIcon(BankIconType.GoldBank),
        RouletteItemType.Crystal => BankIcon(BankIconType.CrystalBank),
        RouletteItemType.Ability => abilitySkillsPreset.GetSprite(ability),
        >= RouletteItemType.EquipmentWeapon and <= RouletteItemType.EquipmentPet => GetEquipmentIcon(sector.Type.ToEquipmentType(), sector.EquipmentId),
        >= RouletteItemType.CommonKey and <= RouletteItemType.MythicKey => BankIcon(BankIconType.CommonKey + (sector.Type - RouletteItemType.CommonKey)),
        _ => throw new ArgumentException("Unknown RouletteItemType, SectorInWheel"),
    };

    /// <summary>
    /// The keys of a wheel come here as CommonKey plus their distance from
    /// RouletteItemType.CommonKey: the key two places after it takes the bank icon two places after
    /// CommonKey. Both enums must therefore keep their keys in the same order, without gaps.
    /// </summary>
    Sprite? BankIcon(BankIconType kind) => bankIconPreset.GetSprite(kind).FirstOrDefault();

    /// <summary>
    /// The number is cast to the enum of the given type without a check, so 2 means a different
    /// thing for a weapon than for a pet. GetIconSpriteBySpecialType finds the type by distance
    /// too: LootItemType.EquipmentWeapon is distance 0 and gives Weapon, so LootItemType and
    /// EquipmentType must list the equipment in the same order. A type not named here gets an empty
    /// list, and so null.
    /// </summary>
    Sprite? IconOfKind(EquipmentType type, int kind) => (type switch
    {
        EquipmentType.Weapon => weaponPreset.GetSprite((WeaponType)kind),
        EquipmentType.Armor => armorPreset.GetSprite((ArmorType)kind),
        EquipmentType.Totem => totemPreset.GetSprite((TotemType)kind),
        EquipmentType.Pet => petPreset.GetSprite((PetType)kind),
        _ => [],
    }).FirstOrDefault();
}
