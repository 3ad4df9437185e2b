using Game.Descriptions;
using Game.Net;
using Kalvo.Engine.Descriptions;

namespace Game.Worlds;

/// <summary>From a dropped item to the kind that decides its look, such as bow or axe. Coins, hearts and keys have none.</summary>
public sealed class LootIdToLootPrefabIdConverter : Controller, IConverter<LootType, int, int?>
{
    [Inject] readonly GDDescriptions descriptions = null!;

    public int? Convert(LootType type, int id) => type switch
    {
        LootType.Weapon => (int?)Array.Find(descriptions.Weapons, weapon => weapon.Id == id)?.Type,
        LootType.Armor => (int?)Array.Find(descriptions.Armors, armor => armor.Id == id)?.Type,
        LootType.Totem => (int?)Array.Find(descriptions.Totems, totem => totem.Id == id)?.Type,
        LootType.Pet => (int?)Array.Find(descriptions.Pets, pet => pet.Id == id)?.Type,
        LootType.Material => (int?)Array.Find(descriptions.Materials, material => material.Id == id)?.EquipmentType,
        _ => null,
    };
}
