using Game.Extensions;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Types.Dtos;
using Shared.Types.Dtos.Profile;
using Shared.Types.Enums;

namespace Game.Net;

/// <summary>Between the client's items and the server's. The settings tie the id of a description to that of the server's descriptor.</summary>
public sealed class ItemDataToItemDtoConverter : Controller, IConverter<EquipmentData, EquipmentItemDto>, IConverter<EquipmentItemDto, EquipmentData?>
{
    static readonly EquipmentTypeToDescriptorTypeConverter toDescriptorType = new();

    [Inject] readonly GameSettings settings = null!;

    /// <summary>Throws for an item that the settings don't know.</summary>
    public EquipmentItemDto Convert(EquipmentData item)
    {
        var descriptorType = toDescriptorType.Convert(item.Type);
        var descriptor = settings.Items.Find(row => row.ClientId == item.Id && row.GetType() == descriptorType)
            ?? throw new KeyNotFoundException($"could not find equipment descriptor of type: '{item.Type}' for Id: {item.Id}");
        return new EquipmentItemDto { Id = item.ObjectId, DescriptorId = descriptor.Id, ItemType = item.Type.ToEquipmentItemType(), Level = item.Level };
    }

    /// <summary>None, with a line in the log, for an item that the settings don't know.</summary>
    public EquipmentData? Convert(EquipmentItemDto record)
    {
        if (settings.Items.Find(row => row.Id == record.DescriptorId) is { } descriptor)
            return new EquipmentData
            {
                ObjectId = record.Id, Id = descriptor.ClientId, Type = record.ItemType.ToEquipmentType(), Level = descriptor.CapLevel(record.Level),
            };

        Log.Write(LogType.Error, $"The settings have no item {record.DescriptorId}; it is left out.");
        return null;
    }

    /// <summary>The known equipment in a list of the server.</summary>
    public List<EquipmentData> ConvertEquipment(IEnumerable<InventoryItemDto>? records) =>
        [.. (records ?? []).OfType<EquipmentItemDto>().Select(Convert).OfType<EquipmentData>()];
}

/// <summary>An item in somebody's profile; none when the settings don't know it. It has no id of its own.</summary>
public sealed class ProfileEquipmentDtoToEquipmentDataConverter : Controller, IConverter<ProfileEquipmentDto, EquipmentData?>
{
    [Inject] readonly GameSettings settings = null!;

    public EquipmentData? Convert(ProfileEquipmentDto record) => settings.Items.Find(row => row.Id == record.DescriptorId) is { } descriptor
        ? new EquipmentData { Id = descriptor.ClientId, Type = descriptor.Type.ToEquipmentType(), Level = descriptor.CapLevel(record.Level) }
        : null;
}

/// <summary>One of the player's items as a profile lists it.</summary>
public sealed class EquipmentDataToProfileEquipmentDto : Controller, IConverter<EquipmentData, ProfileEquipmentDto>
{
    [Inject] readonly ItemDataToItemDtoConverter items = null!;
    [Inject] readonly UserEquipmentController equipment = null!;

    public ProfileEquipmentDto Convert(EquipmentData item) => new()
    {
        DescriptorId = items.Convert(item).DescriptorId,
        Level = item.Level,
        Slot = Array.Find(equipment.GetAllSlots(), slot => slot.HasItem && slot.EquipmentId == item.ObjectId)?.SlotType ?? SlotType.None,
    };
}

static class ItemLevels
{
    /// <summary>A new version of the game may have fewer levels than an item has reached. The server keeps what was reached.</summary>
    public static int CapLevel(this ItemDescriptor descriptor, int level) => descriptor is EquipmentDescriptor row ? Math.Min(level, row.MaxLevel) : level;
}
