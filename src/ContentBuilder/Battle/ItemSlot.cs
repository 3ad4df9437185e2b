using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Descriptions.Weapons;

namespace ContentBuilder.Battle;

/// <summary>Where an item is worn, with the types of its records.</summary>
/// <param name="Word">Begins its blocks, and names its row of the rarities.</param>
/// <param name="List">The member of the battle's data that holds its items.</param>
sealed record ItemSlot(string Word, LootType Loot, string List, Type Kind, Type Item, Type Level)
{
    /// <summary>The item of the kind "Undefined": what a hero without gear has. It is never sold.</summary>
    public const int BareId = 1;

    public static readonly ItemSlot
        Weapon = new("weapon", LootType.Weapon, "Weapons", typeof(WeaponType), typeof(WeaponDescription), typeof(WeaponLevelDescription)),
        Armor = new("armor", LootType.Armor, "Armors", typeof(ArmorType), typeof(ArmorDescription), typeof(ArmorLevelDescription)),
        Totem = new("totem", LootType.Totem, "Totems", typeof(TotemType), typeof(TotemDescription), typeof(TotemLevelDescription)),
        Pet = new("pet", LootType.Pet, "Pets", typeof(PetType), typeof(PetDescription), typeof(PetLevelDescription));

    public static readonly ItemSlot[] All = [Weapon, Armor, Totem, Pet];

    /// <summary>The item of that name, in whichever slot.</summary>
    /// <param name="others">What else the name may have been meant as.</param>
    public static (ItemSlot Slot, int Id) Find(string name, Names names, Place place, IEnumerable<string> others)
    {
        foreach (var slot in All)
            if (names.TryFind(slot.Word, name, out var id))
                return (slot, id);
        throw new ContentException(place, $"no item \"{name}\"; {Names.Suggestion(name, All.SelectMany(slot => names.Of(slot.Word)).Concat(others))}");
    }

    public IEquipmentDescription[] ItemsIn(KalvoDescriptions battle) => (IEquipmentDescription[])typeof(KalvoDescriptions).GetField(List)!.GetValue(battle)!;

    public void Add(KalvoDescriptions battle, IEquipmentDescription item)
    {
        var before = ItemsIn(battle);
        var items = (IEquipmentDescription[])Array.CreateInstance(Item, before.Length + 1);
        before.CopyTo(items, 0);
        items[^1] = item;
        typeof(KalvoDescriptions).GetField(List)!.SetValue(battle, items);
    }
}
