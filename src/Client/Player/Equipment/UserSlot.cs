using Kalvo.Engine.Descriptions;
using Shared.Types;
using Shared.Types.Enums;

namespace Game;

/// <summary>One of the six places in which the hero wears an item.</summary>
public sealed class UserSlot(Lifetime lifetime, int slotId, SlotType slotType, EquipmentType equipmentType)
{
    readonly Signal<UserSlot> onChange = new(lifetime);

    public int SlotId => slotId;
    public SlotType SlotType => slotType;

    /// <summary>The only kind of item that fits.</summary>
    public EquipmentType EquipmentType => equipmentType;

    /// <summary>Empty while the slot is free. Setting it doesn't fire <see cref="OnChange"/>.</summary>
    public ObjectId EquipmentId { get; set; }

    public bool HasItem => EquipmentId != ObjectId.Empty;
    public ISignalSubsribe<UserSlot> OnChange => onChange;

    /// <summary>Announces two changes, the first with the slot empty.</summary>
    public void EquipItem(EquipmentData? item)
    {
        if (item?.Type != EquipmentType)
            throw new InvalidOperationException("EquipmentTypeMismatch: Try to equip item in not proper slot");

        Clear();
        EquipmentId = item.ObjectId;
        onChange.Fire(this);
    }

    public void Clear()
    {
        EquipmentId = ObjectId.Empty;
        onChange.Fire(this);
    }
}
