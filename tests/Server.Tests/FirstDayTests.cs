/*
 * Plays a newcomer's first day against a server in its own process, then kills that process and
 * checks that a new one on the same folder knows everything. The three helpers build on each
 * other: the fights supply spare bows and fill the tasks, Improve spends the bows, and
 * CollectRewards claims what the fights have earned. Meanwhile a mirror adds up the inventory
 * changes from the answers and is compared with the profile in the evening.
 */
using Shared.Json;
using Shared.Protocol.Identity;

namespace Server.Tests;

public sealed class FirstDayTests : ServerTest
{
    [Fact]
    public async Task A_first_day_is_all_there_after_the_server_was_killed()
    {
        SwitchFaults();
        var (process, address) = await Folder.StartAlone();
        using var stranger = new Caller(address);
        // Asked without an account: the answer gives the address at which the player then joins.
        var metadata = await stranger.Ask(new MetadataRequest());
        using var player = await Caller.Join(metadata.ApiUrl);

        var newcomer = await player.Profile();
        var mirror = new InventoryMirror(newcomer);
        // Has to be attached before the first call that changes the inventory, because the mirror
        // knows only the first profile and the answers since.
        player.OnAnswer = (answer, _) => mirror.Apply(answer);

        var bow = Equipment(newcomer.Inventory.Items).First(item => item.ItemType == EquipmentItemType.Weapon);
        // The spares get the descriptor of the hero's own bow, since a fusion takes three of a
        // kind.
        var spares = await FightThreeMissions(player, bow.DescriptorId);
        await Improve(player, bow.Id, spares);
        await CollectRewards(player);
        await player.Ask(new AvatarSetRequest { AvatarType = Rules.Avatars.Last(row => row.IsFree).Type });
        await player.Ask(new RenameRequest { Name = "Robin" });

        var evening = await player.Profile();
        Assert.Equal(mirror.ToString(), new InventoryMirror(evening).ToString());
        // Level 4 comes from three fights that raise the hero by one level each, starting at 1.
        Assert.Equal(("Robin", 4, 1, 3), (evening.Name, evening.Level, evening.Talents.SumTalentLevel, evening.Campaign.Missions.Count));
        // The fused bow has taken the weapon slot of the common one it consumed.
        Assert.Equal(Item("bow-uncommon").Id, Assert.Single(Equipment(evening.Inventory.Items), item => item.SlotType == SlotType.Weapon).DescriptorId);

        // The very last call before the end must count as well.
        await player.Ask(new SetTutorStageRequest { StageNumber = 77 });
        // The evening profile was read before this call, so the expected value is adjusted by
        // hand.
        evening.TutorProgress.CurrentStage = 77;
        // The process gets no chance to shut down properly. Whatever it has answered must be
        // stored already.
        process.Kill();
        await process.WaitForExitAsync();

        (_, address) = await Folder.StartAlone();
        // Two ways back in are checked: the old token still works, and joining again leads to the
        // same account.
        using var stillSignedIn = new Caller(address) { Token = player.Token };
        using var returned = await Caller.Join(address);
        Assert.Equivalent(player.Account, returned.Account);
        var morning = await stillSignedIn.Profile();
        AssertAbout(evening.Inventory.EnergyRegenTimestamp, morning.Inventory.EnergyRegenTimestamp);
        // The timestamp may differ slightly between the two readings. Once it is found close
        // enough it is made equal, so that the rest can be compared as exact text.
        morning.Inventory.EnergyRegenTimestamp = evening.Inventory.EnergyRegenTimestamp;
        Assert.Equal(ProtocolJson.Write(evening), ProtocolJson.Write(morning));
    }

    async Task<List<ObjectId>> FightThreeMissions(Caller player, int bowDescriptor)
    {
        var spares = new List<ObjectId>();
        for (var mission = 1; mission <= 3; mission++)
        {
            // The client chooses the id of the item it finds, and keeps it for the later fusion.
            spares.Add(ObjectId.New());
            // The XP is exactly the gap to the next level: mission 2 gives XpFor(3) - XpFor(2).
            // The kill counts are high so that daily tasks are completed as well.
            var result = await player.Fight(new()
            {
                Chapter = 1,
                Mission = mission,
                Level = Rules.GetCampaignDescriptor(1, mission).NumberOfLevels,
                GainedXp = XpFor(mission + 1) - XpFor(mission),
                GainedGold = 60,
                UsedWeapon = WeaponType.Bow,
                Statistics = new() { KilledMonsters = 1000, KilledBosses = 5 },
                GainedItems = [new EquipmentItemDto { Id = spares[^1], DescriptorId = bowDescriptor }, Keys(ResourceItemType.CommonKey, 1)],
            });
            Assert.Equal(mission + 1, Assert.Single(result.Levelups!).GainedLevel);
        }

        return spares;
    }

    /// <summary>
    /// The order matters: the bow is worn and raised to its highest level before the fusion
    /// consumes it with two spares. The third spare is left over to be broken down.
    /// </summary>
    async Task Improve(Caller player, ObjectId bow, List<ObjectId> spares)
    {
        await player.Ask(new EquipItemRequest { ItemId = bow, SlotType = SlotType.Weapon });
        for (var level = 1; level < Item("bow-common").MaxLevel; level++)
            await player.Ask(new UpgradeEquipmentRequest { ObjectId = bow });
        await player.Ask(new FuseEquipmentRequest { ItemIds = [bow, spares[0], spares[1]] });
        await player.Ask(new ResolveItemRequest { ItemId = spares[2] });
        await player.Ask(new TalentRollRequest());
        await player.Ask(new TalentConfirmLevelupRequest());
    }

    async Task CollectRewards(Caller player)
    {
        var rewards = (await player.Ask(new CampaignRequest())).Campaign.Rewards;
        Assert.NotEmpty(rewards);
        foreach (var reward in rewards)
            await player.Ask(new CampaignRewardRequest { Chapter = reward.Chapter, Mission = reward.Mission, Level = reward.Level });

        var daily = (await player.Ask(new QuestDataRequest())).QuestsData.Quests.First(quest => quest.Type == QuestType.Daily);
        // A task is done when its count has reached the one in the rules. The check below makes
        // sure that the loop has something to claim.
        var done = daily.Tasks.FindAll(task => task.Count == Rules.Tasks.Single(row => row.TaskId == task.TaskId).Count);
        Assert.NotEmpty(done);
        foreach (var task in done)
            await player.Ask(new QuestTaskClaimRequest { QuestDescriptorId = daily.DescriptorId, TaskId = task.TaskId });

        var calendar = Assert.Single((await player.Ask(new CalendarRewardGetCalendarsRequest())).CalendarRewards);
        // On the first day there must be exactly one calendar with exactly one day to claim.
        await player.Ask(new CalendarRewardClaimRequest { CalendarId = calendar.CalendarId, DayNumber = Assert.Single(calendar.UnclaimedDays) });
    }
}
