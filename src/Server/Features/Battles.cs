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
    const int RememberedBattles = 50;

    public static BattleBeginResponse Answer(Player player, BattleBeginRequest request)
    {
        var mission = player.Settings.GetCampaignDescriptorOrNull(request.Chapter, request.Mission) ?? throw new Refusal(ErrorCode.UnknownCampaignMission);
        if (!player.IsOpen(mission)) throw new Refusal(ErrorCode.CampaignMissionClosed);

        player.Belongings.TakeEnergy(player.Settings.Constants.EnergyForBattle);
        var battle = new BattleRecord { Id = ObjectId.New(), Chapter = request.Chapter, Mission = request.Mission };
        player.State.Battles.Add(battle);
        if (player.State.Battles.Count > RememberedBattles) player.State.Battles.RemoveAt(0);
        return new() { BattleId = battle.Id };
    }

    public static BattleCompleteResponse Answer(Player player, BattleCompleteRequest request)
    {
        var answer = new BattleCompleteResponse { IgnoredItems = [] };
        var battle = player.State.Battles.Find(it => it.Id == request.BattleId && it.Chapter == request.Chapter && it.Mission == request.Mission);
        var mission = player.Settings.GetCampaignDescriptorOrNull(request.Chapter, request.Mission);
        if (battle is null || mission is null)
        {
            (answer.IgnoredXp, answer.IgnoredGold, answer.IgnoredCrystal) = (request.GainedXp, request.GainedGold, request.GainedCrystal);
            answer.IgnoredItems.AddRange((request.GainedItems ?? []).OfType<InventoryItemDto>());
        }
        else if (battle.Completed)
        {
            player.Belongings.TellNothing();
        }
        else
        {
            battle.Completed = true;
            TakeGains(player, request, answer.IgnoredItems);
            Advance(player, mission, Math.Clamp(request.Level, 0, mission.NumberOfLevels));
            CountDeeds(player, request);
        }

        player.RegenerateEnergy();
        answer.Energy = player.Character.Inventory.Energy;
        answer.EnergyRegenTimestamp = player.Character.Inventory.EnergyRegenTimestamp;
        answer.Campaign = player.Character.Campaign;
        answer.AnalyticsDelta = player.Milestones;
        return answer;
    }

    /// <summary>A revival that is paid already costs nothing again.</summary>
    public static RevivalResponse Answer(Player player, RevivalRequest request)
    {
        var battle = player.State.Battles.FindLast(it => !it.Completed && it.Chapter == request.Chapter && it.Mission == request.Mission);
        var revival = player.Settings.Revivals.Find(row => row.Number == request.RevivalNumber);
        if (battle is null || revival is null) throw new Refusal(ErrorCode.UnknownRevivalDescriptor);
        if (battle.Revivals.Contains(revival.Number)) return new();

        if (request.RevivalForCrystal)
        {
            player.Belongings.TakeCrystals(revival.CrystalCost);
        }
        else
        {
            var constants = player.Settings.Constants;
            var isDungeon = player.Settings.GetCampaignDescriptorOrNull(request.Chapter, request.Mission)?.Type == MissionType.Dungeon;
            if (!revival.AvailableForAd || request.Level >= (isDungeon ? constants.RestrictAdRevivalDungeonLevel : constants.RestrictAdRevivalCampaignLevel))
                throw new Refusal(ErrorCode.RevivalNotAvailableForAd);
            player.UseAdvert(AdAction.Resurrect);
        }

        battle.Revivals.Add(revival.Number);
        return new();
    }

    public static CampaignResponse Answer(Player player, CampaignRequest request) => new() { Campaign = player.Character.Campaign };

    public static CampaignRewardResponse Answer(Player player, CampaignRewardRequest request)
    {
        var reward = player.Settings.CampaignRewards.Find(row => (row.Chapter, row.Mission, row.Level) == (request.Chapter, request.Mission, request.Level))
            ?? throw new Refusal(ErrorCode.UnknownCampaignReward);
        var earned = player.Character.Campaign.Rewards.RemoveAll(row => (row.Chapter, row.Mission, row.Level) == (request.Chapter, request.Mission, request.Level));
        if (earned == 0) throw new Refusal(ErrorCode.RewardAlreadyClaimed);

        player.GiveReward(reward.BundleGroup, scaleGold: false);
        return new();
    }

    /// <summary>The items keep the client's ids, since it holds them already under these. An id that exists anywhere in the inventory changes nothing.</summary>
    static void TakeGains(Player player, BattleCompleteRequest request, List<InventoryItemDto> ignored)
    {
        var belongings = player.Belongings;
        belongings.AddXp(Math.Max(request.GainedXp, 0));
        belongings.AddGold(Math.Max(request.GainedGold, 0));
        belongings.AddCrystals(Math.Max(request.GainedCrystal, 0));

        foreach (var gain in (request.GainedItems ?? []).OfType<InventoryItemDto>())
            if (gain is ResourceItemDto { ItemType: >= ResourceItemType.CommonKey and <= ResourceItemType.MythicKey, Count: > 0 } keys)
                belongings.AddKeys(keys.ItemType, keys.Count);
            else if (gain is EquipmentItemDto item && item.Id != ObjectId.Empty && belongings.Equipment.All(owned => owned.Id != item.Id)
                && player.Settings.Items.OfType<EquipmentDescriptor>().FirstOrDefault(row => row.Id == item.DescriptorId) is { } descriptor)
                belongings.Add(new EquipmentItemDto { Id = item.Id, DescriptorId = descriptor.Id, ItemType = descriptor.Type, Level = 1 });
            else if (gain is not EquipmentItemDto { Id: var id } || belongings.Equipment.All(owned => owned.Id != id))
                ignored.Add(gain);
    }

    /// <summary>Keeps the highest level ever reached, with the rewards on the way.</summary>
    static void Advance(Player player, CampaignMissionDescriptor mission, int level)
    {
        var (campaign, statistics) = (player.Character.Campaign, player.Character.Statistics.Campaign);
        var record = player.FindMission(mission.Chapter, mission.Mission);
        if (record is null) campaign.Missions.Add(record = new CampaignMissionDto { Chapter = mission.Chapter, Mission = mission.Mission });

        statistics.TotalBattles++;
        statistics.TotalPassedLevels += level;
        if (level <= record.Level) return;

        campaign.Rewards.AddRange(player.Settings.CampaignRewards
            .Where(row => row.Chapter == mission.Chapter && row.Mission == mission.Mission && row.Level > record.Level && row.Level <= level)
            .Select(row => new CampaignRewardDto { Chapter = row.Chapter, Mission = row.Mission, Level = row.Level }));
        record.Level = level;
        if (!player.IsDone(mission)) return;

        statistics.TotalPassedMissions++;
        player.Reach($"Chapter{mission.Chapter}Mission{mission.Mission}Completed");
        if (mission.Type == MissionType.Campaign && player.Settings.CampaignMissions
            .Where(row => row.Chapter == mission.Chapter && row.Type == MissionType.Campaign).All(player.IsDone))
        {
            statistics.TotalPassedChapters++;
            player.CompleteChapter(mission.Chapter);
        }
    }

    static void CountDeeds(Player player, BattleCompleteRequest request)
    {
        var (deeds, statistics) = (request.Statistics ?? new(), player.Character.Statistics.Campaign);
        int Add(int total, int deed) => (int)Math.Min((long)total + Math.Max(deed, 0), int.MaxValue);
        statistics.KilledMonsters = Add(statistics.KilledMonsters, deeds.KilledMonsters);
        statistics.KilledBosses = Add(statistics.KilledBosses, deeds.KilledBosses);
        statistics.Poisoned = Add(statistics.Poisoned, deeds.Poisoned);
        statistics.Ignited = Add(statistics.Ignited, deeds.Ignited);
        statistics.Frozen = Add(statistics.Frozen, deeds.Frozen);

        player.Count(TaskType.FinishedBattles, 1);
        player.Count(TaskType.CompletedLevels, request.Level);
        player.Count(TaskType.KilledMonsters, deeds.KilledMonsters);
        player.Count(TaskType.KilledBosses, deeds.KilledBosses);
        player.Count(TaskType.PoisonedMonsters, deeds.Poisoned);
        player.Count(TaskType.IgnitedMonsters, deeds.Ignited);
        player.Count(TaskType.FrozenMonsters, deeds.Frozen);
        if (request.UsedWeapon is >= WeaponType.Bow and <= WeaponType.Axe)
            player.Count(TaskType.KilledWithBow + (request.UsedWeapon - WeaponType.Bow), deeds.KilledMonsters);
    }
}
