using Kalvo.Engine.Descriptions;

namespace Game;

/// <summary>The mark on an item's cell. Of several that apply the first of New, InSlot and CanFuse is shown.</summary>
public enum EquipmentNotifKind { None = 0, New = 1, CanFuse = 2, InSlot = 3 }

/// <summary>An owned item as the inventory lists it.</summary>
public sealed class EquipmentDataWithNotif
{
    /// <summary>The owned record itself, not a copy.</summary>
    public EquipmentData Data = null!;

    public RarityKind Rarity;
    public EquipmentNotifKind NotifKind;

    /// <summary>The player owns enough of its kind to fuse them.</summary>
    public bool CanFuse;
}
