using Game.Descriptions;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Shared.Types.Dtos;
using SlotType = Shared.Types.Enums.SlotType;

namespace Game.Net;

/// <summary>The hero of a clan member, to fight along. An item that the settings don't know counts as not worn.</summary>
public sealed class ClanMemberDtoToBuddyConverter : Controller, IConverter<ClanMemberDto, Buddy>
{
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly IItemDescriptionProvider items = null!;
    [Inject] readonly ProfileEquipmentDtoToEquipmentDataConverter toItem = null!;

    public Buddy Convert(ClanMemberDto member)
    {
        var weapon = Worn(SlotType.Weapon, items.PlainWeaponId());
        var armor = Worn(SlotType.Armor, items.PlainArmorId());
        var left = Worn(SlotType.LeftTotem, WorldHelper.NoTotem);
        var right = Worn(SlotType.RightTotem, WorldHelper.NoTotem);
        return new Buddy
        {
            Id = descriptions.DescriptionsProvider.Buddies[0].Id,
            Power = member.Power,
            Weapon = new() { Id = weapon.Id, Level = weapon.Level },
            Armor = new() { Id = armor.Id, Level = armor.Level },
            Totem1 = new() { Id = left.Id, Level = left.Level },
            Totem2 = new() { Id = right.Id, Level = right.Level },
        };

        EquipmentData Worn(SlotType slot, int otherwise) =>
            member.Profile.Equipments?.Find(record => record.Slot == slot) is { } worn && toItem.Convert(worn) is { } item ? item : new() { Id = otherwise };
    }
}
