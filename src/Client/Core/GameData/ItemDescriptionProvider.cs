using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Descriptions.Weapons;

namespace Game.Descriptions;

/// <summary>What the hero's equipment can do. Levels are the player's, so they count from 1.</summary>
public interface IItemDescriptionProvider
{
    ArmorDescription[] Armors { get; }
    WeaponDescription[] Weapons { get; }
    TotemDescription[] Totems { get; }
    PetDescription[] Pets { get; }
    IEquipmentDescription? GetEquipmentDescription(int id, EquipmentType type);
    WeaponDescription? GetWeapon(int id);
    WeaponLevelDescription? GetWeaponLevel(int id, int level);
    WeaponAttackLevelDescription? GetWeaponLevelDPS(RarityKind rarity, int level);
    WeaponAttackDescription? GetWeaponDPS(RarityKind rarity);
    ArmorDescription? GetArmor(int id);
    ArmorLevelDescription? GetArmorLevel(int id, int level);
    TotemDescription? GetTotem(int id);
    TotemLevelDescription? GetTotemLevel(int id, int level);
    PetDescription? GetPet(int id);
    PetLevelDescription? GetPetLevel(int id, int level);
    PetDPSDescription? GetPetDPS(RarityKind rarity);
    PetDPSLevelDescription? GetPetLevelDPS(RarityKind rarity, int level);
    RarityKind GetRarity(EquipmentType type, int id);
}

public static class ItemDescriptionProviderEx
{
    /// <summary>The weapon that a hero uses when no other is worn.</summary>
    public static int PlainWeaponId(this IItemDescriptionProvider items) => items.Weapons.First(weapon => weapon.Type == WeaponType.Undefined).Id;

    /// <summary>The armour that a hero uses when no other is worn.</summary>
    public static int PlainArmorId(this IItemDescriptionProvider items) => items.Armors.First(armor => armor.Type == ArmorType.Undefined).Id;
}

public sealed class DefaultItemDescriptionProvider : Controller, IItemDescriptionProvider
{
    [Inject] readonly GDDescriptions descriptions = null!;

    public ArmorDescription[] Armors => descriptions.Armors;
    public WeaponDescription[] Weapons => descriptions.Weapons;
    public TotemDescription[] Totems => descriptions.Totems;
    public PetDescription[] Pets => descriptions.Pets;
    public IEquipmentDescription? GetEquipmentDescription(int id, EquipmentType type) => descriptions.GetEquipmentDescription(id, type);
    public WeaponDescription? GetWeapon(int id) => descriptions.GetWeapon(id);
    public WeaponLevelDescription? GetWeaponLevel(int id, int level) => descriptions.GetWeaponLevel(id, level - 1);
    public WeaponAttackLevelDescription? GetWeaponLevelDPS(RarityKind rarity, int level) => descriptions.GetWeaponAttackLevel(rarity, level - 1);
    public WeaponAttackDescription? GetWeaponDPS(RarityKind rarity) => descriptions.GetWeaponAttack(rarity);
    public ArmorDescription? GetArmor(int id) => descriptions.GetArmor(id);
    public ArmorLevelDescription? GetArmorLevel(int id, int level) => descriptions.GetArmorLevel(id, level - 1);
    public TotemDescription? GetTotem(int id) => descriptions.GetTotem(id);
    public TotemLevelDescription? GetTotemLevel(int id, int level) => descriptions.GetTotemLevel(id, level - 1);
    public PetDescription? GetPet(int id) => descriptions.GetPet(id);
    public PetLevelDescription? GetPetLevel(int id, int level) => descriptions.GetPetLevel(id, level - 1);
    public PetDPSDescription? GetPetDPS(RarityKind rarity) => descriptions.GetPetDPS(rarity);
    public PetDPSLevelDescription? GetPetLevelDPS(RarityKind rarity, int level) => descriptions.GetPetLevelDPS(rarity, level - 1);
    public RarityKind GetRarity(EquipmentType type, int id) => descriptions.GetRarity(type, id);
}
