using Game.Descriptions;
using Game.Extensions;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Descriptions.Weapons;
using Settings.Game;
using Settings.Game.Entity;

namespace Game.UI.Views;

/// <summary>What the screens tell of an owned item. Without one, texts are empty.</summary>
static class ItemFacts
{
    public static IEquipmentDescription? Describe(this GDDescriptions descriptions, EquipmentData? item) =>
        item == null ? null : descriptions.GetEquipmentDescription(item.Id, item.Type);

    public static RarityKind RarityOf(this GDDescriptions descriptions, EquipmentData? item) => descriptions.Describe(item)?.Rarity ?? RarityKind.None;

    public static string NameOf(this GDDescriptions descriptions, EquipmentData? item) => descriptions.Describe(item) switch
    {
        WeaponDescription weapon => weapon.GetLocalizedName(),
        ArmorDescription armor => armor.GetLocalizedName(),
        TotemDescription totem => totem.GetLocalizedName(),
        PetDescription pet => pet.GetLocalizedName(),
        _ => "",
    };

    public static string DescriptionOf(this GDDescriptions descriptions, EquipmentData? item) => descriptions.Describe(item) switch
    {
        WeaponDescription weapon => weapon.GetLocalizedDescription(),
        ArmorDescription armor => armor.GetLocalizedDescription(),
        TotemDescription totem => totem.GetLocalizedDescription(),
        PetDescription pet => pet.GetLocalizedDescription(),
        _ => "",
    };

    /// <summary>The item's row in the settings, which has its prices.</summary>
    public static EquipmentDescriptor? RowOf(this GameSettings settings, EquipmentData item) =>
        settings.Items.OfType<EquipmentDescriptor>().FirstOrDefault(row => row.ClientId == item.Id && row.Type.ToEquipmentType() == item.Type);
}
