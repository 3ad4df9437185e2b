using Server.Features.Competitions;
using Server.Players;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;

namespace Server.Features;

/// <summary>
/// A battle runs in the client, so its result is believed; but it is never refused, because a refused result would stay first in the client's
/// queue for ever. What this server can't credit comes back as ignored, and the client takes it away again.
/// </summary>
static class Battles
{
    /// <summary>How many pieces of equipment one result may bring, and how many rows of keys.</summary>
    public const int MaxGains = 1000;

    public static BattleBeginResponse Answer(Player player, BattleBeginRequest request) =>
        new() { BattleId = Begin(player, request, player.Settings.Constants.EnergyForBattle).Id };

    public static BattleCompleteResponse Answer(Player player, BattleCompleteRequest request) => Complete<BattleCompleteResponse>(player, request);

    public static BattleRecord Begin(Player player, BattleBeginRequest request, int energy, bool withBuddy = false)
    {
        var mission = player.Settings.GetCampaignDescriptorOrNull(request.Chapter, request.Mission) ?? throw new Refusal(ErrorCode.UnknownCampaignMission);
        if (!player.IsOpen(mission))
            throw new Refusal(ErrorCode.CampaignMissionClosed);

        player.Inventory.TakeEnergy(energy);
        return player.AddBattle(request.Chapter, request.Mission, withBuddy);
    }

    public static TResponse Complete<TResponse>(Player player, BattleCompleteRequest request) where TResponse : BattleCompleteResponse, new()
    {
        var answer = new TResponse { IgnoredItems = [], Campaign = player.Character.Campaign, AnalyticsDelta = player.Milestones };
        var battle = player.FindBattle(request.BattleId, request.Chapter, request.Mission, withBuddy: request is BattleWithSnapshotCompleteRequest);
        if (battle is { Completed: true })
            answer.LeaveDeltaOut();
        else
            TakeResult(player, battle, request, answer);

        // The client puts this energy in the place of its own, so what the level-ups give must be in it.
        player.WriteDeltas(answer);
        player.RegenerateEnergy();
        answer.Energy = player.Character.Inventory.Energy;
        answer.EnergyRegenTimestamp = player.Character.Inventory.EnergyRegenTimestamp;
        return answer;
    }

    /// <summary>A revival that is paid already costs nothing again.</summary>
    public static RevivalResponse Answer(Player player, RevivalRequest request)
    {
        var battle = player.State.Battles.FindLast(it => !it.Completed && it.Chapter == request.Chapter && it.Mission == request.Mission);
        var revival = player.Settings.Revivals.Find(row => row.Number == request.RevivalNumber);
        if (battle is null || revival is null)
            throw new Refusal(ErrorCode.UnknownRevivalDescriptor);
        if (battle.Revivals.Contains(revival.Number))
            return new();

        if (request.RevivalForCrystal)
            player.Inventory.TakeCrystals(revival.CrystalCost);
        else if (AllowsAdvert(player.Settings, revival, request))
            player.UseAdvert(AdAction.Resurrect);
        else
            throw new Refusal(ErrorCode.RevivalNotAvailableForAd);

        battle.Revivals.Add(revival.Number);
        return new();
    }

    public static CampaignResponse Answer(Player player, CampaignRequest request) => new() { Campaign = player.Character.Campaign };

    public static CampaignRewardResponse Answer(Player player, CampaignRewardRequest request)
    {
        var place = (request.Chapter, request.Mission, request.Level);
        var reward = player.Settings.CampaignRewards.Find(row => (row.Chapter, row.Mission, row.Level) == place);
        if (reward is null || player.LevelsPassed(reward.Chapter, reward.Mission) < reward.Level)
            throw new Refusal(ErrorCode.UnknownCampaignReward);
        if (player.Character.Campaign.Rewards.RemoveAll(row => (row.Chapter, row.Mission, row.Level) == place) == 0)
            throw new Refusal(ErrorCode.RewardAlreadyClaimed);

        player.GiveReward(reward.BundleGroup, scaleGold: false);
        return new();
    }

    static bool AllowsAdvert(GameSettings settings, RevivalDescriptor revival, RevivalRequest request)
    {
        var isDungeon = settings.GetCampaignDescriptorOrNull(request.Chapter, request.Mission)?.Type == MissionType.Dungeon;
        var limit = isDungeon ? settings.Constants.RestrictAdRevivalDungeonLevel : settings.Constants.RestrictAdRevivalCampaignLevel;
        return revival.AvailableForAd && request.Level < limit;
    }

    /// <summary>The answer names as ignored what the player has not gained in the end: all of it, for a battle that this server doesn't know.</summary>
    static void TakeResult(Player player, BattleRecord? battle, BattleCompleteRequest request, BattleCompleteResponse answer)
    {
        var (character, inventory) = (player.Character, player.Inventory);
        var xp = Math.Max(request.GainedXp, 0);
        var gold = Math.Max(request.GainedGold, 0);
        var crystals = Math.Max(request.GainedCrystal, 0);
        var before = (character.Xp, character.Inventory.Gold, character.Inventory.Crystal);

        // An item that the player owns already is neither taken nor ignored: the client would throw away the one it has.
        // This holds as well for an id that comes twice.
        var knownIds = inventory.Equipment.Select(item => item.Id).ToHashSet();
        var items = (request.GainedItems ?? []).FindAll(gain => gain is ResourceItemDto || (gain is EquipmentItemDto item && knownIds.Add(item.Id)));
        if (battle is not null)
        {
            battle.Completed = true;
            inventory.AddXp(xp);
            inventory.AddGold(gold);
            inventory.AddCrystals(crystals);
            TakeItems(player, items, answer.IgnoredItems!);

            // An update may have taken the mission away since the battle began; what was won there stays the player's.
            if (player.Settings.GetCampaignDescriptorOrNull(battle.Chapter, battle.Mission) is { } mission)
            {
                var levels = Math.Clamp(request.Level, 0, mission.NumberOfLevels);
                player.FinishBattle(levels, request.UsedWeapon, request.Statistics ?? new(), battle.WithBuddy);
                player.ScoreBattle(mission, levels, request.Statistics ?? new(), battle.WithBuddy);
                player.Advance(mission, levels, battle.WithBuddy);
            }
        }
        else
        {
            answer.IgnoredItems!.AddRange(items);
        }

        answer.IgnoredXp = xp - (character.Xp - before.Xp);
        answer.IgnoredGold = gold - (character.Inventory.Gold - before.Gold);
        answer.IgnoredCrystal = crystals - (character.Inventory.Crystal - before.Crystal);
    }

    static void TakeItems(Player player, List<InventoryItemDto> items, List<InventoryItemDto> ignored)
    {
        var equipmentLeft = Math.Min(MaxGains, PlayerInventory.MaxEquipment - player.Inventory.Equipment.Count());
        var keyRowsLeft = MaxGains;
        foreach (var gain in items)
        {
            ref var left = ref gain is EquipmentItemDto ? ref equipmentLeft : ref keyRowsLeft;
            if (left > 0 && TryTake(player, gain))
                left--;
            else
                ignored.Add(gain);
        }
    }

    /// <summary>Equipment keeps the client's id, since the client holds it already under that one.</summary>
    static bool TryTake(Player player, InventoryItemDto gain)
    {
        switch (gain)
        {
            case ResourceItemDto { ItemType: >= ResourceItemType.CommonKey and <= ResourceItemType.MythicKey, Count: > 0 } keys:
                player.Inventory.AddKeys(keys.ItemType, keys.Count);
                return true;
            case EquipmentItemDto item when item.Id != ObjectId.Empty && player.Settings.FindEquipment(item.DescriptorId) is { } descriptor:
                player.Inventory.Add(descriptor.NewItem(item.Id));
                return true;
            default:
                return false;
        }
    }
}
