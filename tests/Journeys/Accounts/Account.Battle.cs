namespace Journeys;

public sealed partial class Account
{
    /// <summary>Equipment with which the first chapters are won in a hurry.</summary>
    public Account Strong() => Wearing(SlotType.Weapon, EquipmentItemRarity.Epic, level: 50).Wearing(SlotType.Armor, EquipmentItemRarity.Epic, level: 50);
}
