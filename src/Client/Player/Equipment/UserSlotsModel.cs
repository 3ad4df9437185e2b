using Shared.Types;

namespace Game;

/// <summary>A slot that is filled.</summary>
public sealed class SlotData
{
    public int SlotId;
    public ObjectId Id;
}

/// <summary>Which items are worn.</summary>
public sealed class UserSlotsModel : ArrayPersistantModel<SlotData>
{
    public override string PersistanceName => nameof(UserSlotsModel);

    public SlotData[] Slots
    {
        get => Values;
        set => Values = value;
    }

    public bool InSlot(ObjectId id) => Array.Exists(Slots, slot => slot.Id == id);
}
