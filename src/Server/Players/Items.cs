using Settings.Game;
using Settings.Game.Entity;

namespace Server.Players;

/// <summary>Looks up equipment in the settings and creates items from it.</summary>
static class Items
{
    public static IEnumerable<EquipmentDescriptor> AllEquipment(this GameSettings settings) => settings.Items.OfType<EquipmentDescriptor>();

    public static EquipmentDescriptor? FindEquipment(this GameSettings settings, int id) => settings.Items.Find(row => row.Id == id) as EquipmentDescriptor;

    /// <summary>At level 1 and not worn; with an id of its own unless one is given.</summary>
    public static EquipmentItemDto NewItem(this EquipmentDescriptor descriptor, ObjectId? id = null) =>
        new() { Id = id ?? ObjectId.New(), DescriptorId = descriptor.Id, ItemType = descriptor.Type, Level = 1 };

    /// <summary>The type of item that is worn in a slot; null for a number that is no slot.</summary>
    public static EquipmentItemType? Holds(this SlotType slot) => slot switch
    {
        SlotType.Weapon => EquipmentItemType.Weapon,
        SlotType.Armor => EquipmentItemType.Armor,
        SlotType.LeftTotem or SlotType.RightTotem => EquipmentItemType.Totem,
        SlotType.LeftPet or SlotType.RightPet => EquipmentItemType.Pet,
        _ => null,
    };
}
