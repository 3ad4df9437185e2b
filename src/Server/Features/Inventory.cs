using Server.Features.Competitions;
using Server.Players;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;

namespace Server.Features;

/// <summary>Wearing, improving, fusing and breaking down equipment.</summary>
static class Inventory
{
    /// <summary>What the slot held before is free again.</summary>
    public static EquipItemResponse Answer(Player player, EquipItemRequest request)
    {
        var (item, _) = player.Inventory.Find(request.ItemId);
        if (request.SlotType.Holds() != item.ItemType)
            throw new Refusal(ErrorCode.ItemDoesNotMatchSlotType);

        Empty(player, request.SlotType);
        item.SlotType = request.SlotType;
        return new();
    }

    public static UnequipItemResponse Answer(Player player, UnequipItemRequest request)
    {
        if (request.SlotType.Holds() is null)
            throw new Refusal(ErrorCode.ItemDoesNotMatchSlotType);

        Empty(player, request.SlotType);
        return new();
    }

    /// <summary>An upgrade always succeeds: no answer could say that it failed.</summary>
    public static UpgradeEquipmentResponse Answer(Player player, UpgradeEquipmentRequest request)
    {
        var (item, descriptor) = player.Inventory.Find(request.ObjectId);
        if (item.Level >= descriptor.MaxLevel)
            throw new Refusal(ErrorCode.MaxItemLevelReached);

        var step = (descriptor.Type, descriptor.Rarity, item.Level);
        var upgrade = player.Settings.Upgrades.Find(row => (row.EquipmentType, row.EquipmentRarity, row.Level) == step)
            ?? throw new Refusal(ErrorCode.InvalidUpgradeDescriptor);
        if (request.IsAdUsed)
            player.UseAdvert(AdAction.UpgradeEquipmentItem);
        else
            player.Inventory.TakeGold(upgrade.GoldCost, request.ExchangeCrystals);

        player.Inventory.LevelUp(item);
        player.Count(TaskType.UpgradedEqipment, 1);
        player.Score(CompetitionTaskType.UpgradedEquipment, 1, variant: descriptor.Rarity - EquipmentItemRarity.Common + 1);
        return new();
    }

    /// <summary>Makes one item of the next rarity from several equal ones. If one of them was worn, the new one is worn in its place.</summary>
    public static FuseEquipmentResponse Answer(Player player, FuseEquipmentRequest request)
    {
        var (settings, inventory) = (player.Settings, player.Inventory);
        if (request.ItemIds is not [var first, ..] ids || ids.Count != settings.Constants.RequiredNumberOfItemsToFuse || ids.Distinct().Count() != ids.Count)
            throw new Refusal(ErrorCode.InvalidItemsToFuseCount);

        var items = ids.ConvertAll(id => inventory.Find(id).Item);
        var descriptor = inventory.Find(first).Descriptor;
        if (items.Exists(item => item.DescriptorId != descriptor.Id))
            throw new Refusal(ErrorCode.FuseItemsHaveDifferentDescriptorId);
        if (descriptor.Rarity >= settings.Constants.MaxFuseRarity)
            throw new Refusal(ErrorCode.MaxItemRarityReached);

        var rarer = settings.AllEquipment().Where(other => IsSameKind(other, descriptor) && other.Rarity > descriptor.Rarity).ToList();
        var ownsRarer = inventory.Equipment.Any(item => rarer.Exists(other => other.Id == item.DescriptorId));
        if (!ownsRarer && items.TrueForAll(item => item.Level < descriptor.MaxLevel))
            throw new Refusal(ErrorCode.NoMaxLevelItemToFuse);

        var fused = rarer.Find(other => other.Rarity == descriptor.Rarity + 1)?.NewItem() ?? throw new Refusal(ErrorCode.UnknownResultItemDescriptor);
        fused.SlotType = items.Max(item => item.SlotType);
        items.ForEach(inventory.Remove);
        inventory.Add(fused);

        var invested = items.Sum(item => settings.GetItemLevelGoldCompensation(descriptor, item.Level));
        inventory.AddGold((int)(invested * settings.Constants.FuseCompensationCoefficient));
        player.Count(TaskType.FusedEquipment, 1);
        player.Score(CompetitionTaskType.FusedEquipment, 1, variant: descriptor.Rarity - EquipmentItemRarity.Common + 1);
        return new();
    }

    public static ResolveItemResponse Answer(Player player, ResolveItemRequest request)
    {
        var (item, descriptor) = player.Inventory.Find(request.ItemId);
        player.Inventory.Remove(item);
        player.Inventory.AddGold(player.Settings.GetEquipmentResolveGoldCompensation(descriptor, player.CurrentChapter(), item.Level));
        return new();
    }

    static bool IsSameKind(EquipmentDescriptor one, EquipmentDescriptor other) =>
        one.Type == other.Type && one.GetEquipmentSubType() == other.GetEquipmentSubType();

    static void Empty(Player player, SlotType slot)
    {
        foreach (var worn in player.Inventory.Equipment.Where(item => item.SlotType == slot))
            worn.SlotType = SlotType.None;
    }
}
