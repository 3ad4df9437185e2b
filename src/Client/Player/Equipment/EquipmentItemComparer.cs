namespace Game;

/// <summary>Offered to templates: lets a bound list know an entry again by its item's id.</summary>
public sealed class EquipmentItemComparer : IEqualityComparer<object>
{
    public static readonly EquipmentItemComparer Default = new();

    public new bool Equals(object? x, object? y) =>
        x is EquipmentDataWithNotif left && y is EquipmentDataWithNotif right ? left.Data.ObjectId == right.Data.ObjectId : object.Equals(x, y);

    public int GetHashCode(object item) => item is EquipmentDataWithNotif entry ? entry.Data.ObjectId.GetHashCode() : item.GetHashCode();
}
