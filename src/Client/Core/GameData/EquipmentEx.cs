using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Materials;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Descriptions.Weapons;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Types.Enums;

namespace Game.Extensions;

/// <summary>Names and descriptions of equipment in the player's language.</summary>
public static class EquipmentDescriptionEx
{
    public static string GetLocalizedName(this WeaponDescription weapon) => ScriptLocalization.Get($"Weapon{weapon.Type}_Name");
    public static string GetLocalizedName(this ArmorDescription armor) => ScriptLocalization.Get($"Armor{armor.Type}_Name");
    public static string GetLocalizedName(this TotemDescription totem) => ScriptLocalization.Get($"Totem{totem.Type}_Name");
    public static string GetLocalizedName(this PetDescription pet) => ScriptLocalization.Get($"Elemental{pet.Type}_Name");
    public static string GetLocalizedDescription(this WeaponDescription weapon) => ScriptLocalization.Get($"Weapon{weapon.Type}_Desc");
    public static string GetLocalizedDescription(this ArmorDescription armor) => ScriptLocalization.Get($"Armor{armor.Type}_Desc");
    public static string GetLocalizedDescription(this TotemDescription totem) => ScriptLocalization.Get($"Totem{totem.Type}_Desc");
    public static string GetLocalizedDescription(this PetDescription pet) => ScriptLocalization.Get($"Elemental{pet.Type}_Desc");
}

public static class MaterialDescriptionEx
{
    public static string GetLocalizedName(this MaterialDescription material) => ScriptLocalization.Get($"{material.EquipmentType}Scroll_Name");
    public static string GetLocalizedDescription(this MaterialDescription material) => ScriptLocalization.Get($"{material.EquipmentType}Scroll_Desc");
}

/// <summary>Battle, settings and server each have their own words for the same kinds; the names of the members agree.</summary>
public static class EquipmentTypeEx
{
    /// <summary>The member of the same name in another enumeration; its zero value when there is none.</summary>
    public static T ToType<T>(this Enum value) where T : struct, Enum
    {
        var name = value.ToString();
        return Enum.IsDefined(typeof(T), name) ? name.ToEnum<T>() : default;
    }

    public static EquipmentItemType ToEquipmentItemType(this EquipmentType type) => type.ToType<EquipmentItemType>();
    public static EquipmentType ToEquipmentType(this EquipmentItemType type) => type.ToType<EquipmentType>();
    public static EquipmentType ToEquipmentType(this ResourceItemType type) => type.ToType<EquipmentType>();
}

public static class LootDescriptorEx
{
    public static EquipmentType GetEquipmentType(this LootDescriptor loot) => loot.Type switch
    {
        LootItemType.EquipmentWeapon => EquipmentType.Weapon,
        LootItemType.EquipmentArmor => EquipmentType.Armor,
        LootItemType.EquipmentTotem => EquipmentType.Totem,
        LootItemType.EquipmentPet => EquipmentType.Pet,
        _ => EquipmentType.Undefined,
    };
}
