using Shared.Types;

namespace Game;

/// <summary>The items that the player owns. A tutorial may hide some of them from readers; changes always go to the whole list.</summary>
public sealed class UserEquipmentModel : ArrayPersistantModel<EquipmentData>
{
    static readonly Func<EquipmentData[], EquipmentData[]> all = items => items;

    public override string PersistanceName => nameof(UserEquipmentModel);

    public Func<EquipmentData[], EquipmentData[]> Filter { get; set; } = all;

    public EquipmentData[] UnfilteredEquipments
    {
        get => Values;
        set => Values = value;
    }

    /// <summary>Reads through <see cref="Filter"/>; setting replaces all items.</summary>
    public EquipmentData[] Equipments
    {
        get => Filter(Values);
        set => Values = value;
    }

    /// <summary>None for an item that is not owned, or hidden.</summary>
    public EquipmentData? Get(ObjectId id) => Array.Find(Equipments, item => item.ObjectId == id);

    public void SetDefaultFilter() => Filter = all;
}
