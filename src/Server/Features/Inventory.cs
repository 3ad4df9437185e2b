using Server.Players;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;

namespace Server.Features;

static class Inventory
{
    /// <summary>What the slot held before is free again.</summary>
    public static EquipItemResponse Answer(Player player, EquipItemRequest request)
    {
        var item = player.Belongings.Find(request.ItemId);
        EquipmentItemType? fits = request.SlotType switch
        {
            SlotType.Weapon => EquipmentItemType.Weapon,
            SlotType.Armor => EquipmentItemType.Armor,
            SlotType.LeftTotem or SlotType.RightTotem => EquipmentItemType.Totem,
            SlotType.LeftPet or SlotType.RightPet => EquipmentItemType.Pet,
            _ => null,
        };
        if (fits != item.ItemType) throw new Refusal(ErrorCode.ItemDoesNotMatchSlotType);

        Empty(player, request.SlotType);
        item.SlotType = request.SlotType;
        return new();
    }

    public static UnequipItemResponse Answer(Player player, UnequipItemRequest request)
    {
        if (request.SlotType == SlotType.None || !Enum.IsDefined(request.SlotType)) throw new Refusal(ErrorCode.ItemDoesNotMatchSlotType);

        Empty(player, request.SlotType);
        return new();
    }

    /// <summary>An upgrade always succeeds: no answer could say that it failed.</summary>
    public static UpgradeEquipmentResponse Answer(Player player, UpgradeEquipmentRequest request)
    {
        var item = player.Belongings.Find(request.ObjectId);
        var descriptor = player.Belongings.Describe(item);
        if (item.Level >= descriptor.MaxLevel) throw new Refusal(ErrorCode.MaxItemLevelReached);

        var upgrade = player.Settings.Upgrades.Find(row => row.EquipmentType == descriptor.Type && row.EquipmentRarity == descriptor.Rarity && row.Level == item.Level)
            ?? throw new Refusal(ErrorCode.InvalidUpgradeDescriptor);
        if (request.IsAdUsed) player.UseAdvert(AdAction.UpgradeEquipmentItem);
        else player.Belongings.TakeGold(upgrade.GoldCost, request.ExchangeCrystals);

        player.Belongings.Raise(item);
        player.Count(TaskType.UpgradedEqipment, 1);
        return new();
    }

    /// <summary>Makes one item of the next rarity from several equal ones. If one of them was worn, the new one is worn in its place.</summary>
    public static FuseEquipmentResponse Answer(Player player, FuseEquipmentRequest request)
    {
        var constants = player.Settings.Constants;
        var ids = (request.ItemIds ?? []).Distinct().ToArray();
        if (ids.Length != constants.RequiredNumberOfItemsToFuse || ids.Length != request.ItemIds!.Count) throw new Refusal(ErrorCode.InvalidItemsToFuseCount);

        var items = ids.Select(player.Belongings.Find).ToArray();
        var descriptor = player.Belongings.Describe(items[0]);
        if (items.Any(item => item.DescriptorId != descriptor.Id)) throw new Refusal(ErrorCode.FuseItemsHaveDifferentDescriptorId);
        if (descriptor.Rarity >= constants.MaxFuseRarity) throw new Refusal(ErrorCode.MaxItemRarityReached);

        bool IsSameKind(EquipmentDescriptor other) => other.Type == descriptor.Type && other.GetEquipmentSubType() == descriptor.GetEquipmentSubType();
        var ownsRarer = player.Belongings.Equipment.Select(player.Belongings.Describe).Any(other => IsSameKind(other) && other.Rarity > descriptor.Rarity);
        if (!ownsRarer && items.All(item => item.Level < descriptor.MaxLevel)) throw new Refusal(ErrorCode.NoMaxLevelItemToFuse);

        var next = player.Settings.Items.OfType<EquipmentDescriptor>().FirstOrDefault(other => IsSameKind(other) && other.Rarity == descriptor.Rarity + 1)
            ?? throw new Refusal(ErrorCode.UnknownResultItemDescriptor);
        var fused = next.NewItem();
        fused.SlotType = items.Max(item => item.SlotType);
        foreach (var item in items) player.Belongings.Remove(item);
        player.Belongings.Add(fused);
        player.Belongings.AddGold((int)(constants.FuseCompensationCoefficient * items.Sum(item => player.Settings.GetItemLevelGoldCompensation(descriptor, item.Level))));
        player.Count(TaskType.FusedEquipment, 1);
        return new();
    }

    public static ResolveItemResponse Answer(Player player, ResolveItemRequest request)
    {
        var item = player.Belongings.Find(request.ItemId);
        player.Belongings.Remove(item);
        player.Belongings.AddGold(player.Settings.GetEquipmentResolveGoldCompensation(player.Belongings.Describe(item), player.CurrentChapter(), item.Level));
        return new();
    }

    static void Empty(Player player, SlotType slot)
    {
        foreach (var worn in player.Belongings.Equipment.Where(item => item.SlotType == slot)) worn.SlotType = SlotType.None;
    }
}
