using Shared.Types.Enums;

namespace Shared.Types.Dtos;

public class InventoryDto
{
    public int Energy { get; set; }
    public int Gold { get; set; }
    public int Crystal { get; set; }
    public DateTime EnergyRegenTimestamp { get; set; }
    public List<InventoryItemDto> Items { get; set; }
}

/// <summary>An item list holds equipment and keys; each row names its type first.</summary>
public abstract class InventoryItemDto;

public class EquipmentItemDto : InventoryItemDto
{
    public ObjectId Id { get; set; }
    public int DescriptorId { get; set; }
    public EquipmentItemType ItemType { get; set; }

    /// <summary>Where it is worn; <see cref="SlotType.None"/> when it is not.</summary>
    public SlotType SlotType { get; set; }

    public int Level { get; set; }
}

public class ResourceItemDto : InventoryItemDto
{
    public ResourceItemType ItemType { get; set; }
    public int Count { get; set; }
}

/// <summary>What one operation changed. The five amounts are added; negative ones are spent.</summary>
public class InventoryDeltaDto
{
    public int Energy { get; set; }
    public int Gold { get; set; }
    public int Crystal { get; set; }
    public int Power { get; set; }
    public int Xp { get; set; }

    /// <summary>New equipment. A key row here sets the number of those keys.</summary>
    public List<InventoryItemDto>? Created { get; set; }

    /// <summary>Equipment that is gone. A key row here means that none is left.</summary>
    public List<InventoryItemDto>? Deleted { get; set; }

    /// <summary>Equipment with its new level. A key row here is added to the number of those keys.</summary>
    public List<InventoryItemDto>? Updated { get; set; }

    public List<AvatarType>? CreatedAvatars { get; set; }
}

/// <summary>What a mail or a package contains.</summary>
public class LootBagDto
{
    public int Xp { get; set; }
    public int Energy { get; set; }
    public int Gold { get; set; }
    public int Crystals { get; set; }
    public List<InventoryItemDto>? Items { get; set; }
    public List<AvatarType>? Avatars { get; set; }
}

public class LevelupDto
{
    public int GainedLevel { get; set; }

    /// <summary>The reward of that level, without the experience that led to it.</summary>
    public InventoryDeltaDto InventoryDelta { get; set; }
}
