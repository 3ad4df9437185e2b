using Server.Players;

namespace Server.Tests;

/// <summary>A stored game goes on in a version that has other content.</summary>
public sealed class UpdateTests : ServerTest
{
    /// <param name="isOldGame">Stored by a version that didn't note how long the missions were.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_mission_that_got_longer_or_shorter_stays_won_and_its_reward_waits_on(bool isOldGame)
    {
        await Start();
        await Edit(player =>
        {
            Win(player, mission: 1, roomsMore: 1);
            Win(player, mission: 2, roomsMore: -1);
            Win(player, mission: 51, roomsMore: -1);
            player.Character.Campaign.Rewards.RemoveAt(1);
        });
        if (isOldGame)
            Sql.Run(Folder.DatabaseFile, "UPDATE accounts SET state = json_remove(json_set(state, '$.Version', 3), '$.MissionLengths')");

        var campaign = (await Start()).Campaign;
        Assert.All(campaign.Missions, record => Assert.Equal(LevelsIn(record.Mission), record.Level));
        Assert.Equal([(1, LevelsIn(1)), (51, LevelsIn(51))], campaign.Rewards.Select(reward => (reward.Mission, reward.Level)));
        foreach (var reward in campaign.Rewards)
            Assert.True((await Delta(new CampaignRewardRequest { Chapter = 1, Mission = reward.Mission, Level = reward.Level })).Gold > 0);
    }

    [Fact]
    public async Task A_mission_that_got_as_short_as_the_player_had_come_is_still_to_be_won()
    {
        await Start();
        await Edit(player =>
        {
            player.Advance(Rules.GetCampaignDescriptor(1, 1), LevelsIn(1) - 1);
            player.Character.Campaign.Missions[0].Level++;
            player.State.MissionLengths["1/1"]++;
        });

        Assert.Equal(LevelsIn(1) - 1, (await Start()).Campaign.Missions.Single().Level);
        Assert.Single((await Win(1)).Campaign.Rewards);
    }

    [Fact]
    public async Task The_reward_of_a_mission_that_went_does_not_wait_for_ever()
    {
        await Start();
        await Win(1);
        Rules.CampaignRewards.RemoveAll(row => row is { Chapter: 1, Mission: 1 });
        Assert.Empty((await Start()).Campaign.Rewards);
    }

    [Fact]
    public async Task A_battle_is_paid_though_its_mission_went()
    {
        await Start();
        var battle = (await Ask(new BattleBeginRequest { Chapter = 1, Mission = 1 })).BattleId;
        Rules.CampaignMissions.Remove(Rules.GetCampaignDescriptor(1, 1));
        await Start();

        var paid = await Ask(new BattleCompleteRequest { BattleId = battle, Chapter = 1, Mission = 1, GainedGold = 70, GainedItems = [NewItem("bow-rare")] });
        Assert.True(paid is { InventoryDelta: { Gold: 70, Created: [EquipmentItemDto] }, IgnoredItems: [] });
    }

    /// <summary>The roll was paid for. The next one costs what the client shows, and the client counts only talents that still exist.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public async Task In_place_of_a_rolled_talent_that_went_or_is_at_its_highest_level_comes_another(int levelsLeft)
    {
        await Start();
        var talent = Rules.Talents[^1];
        await Edit(player =>
        {
            var talents = player.Character.Talents;
            talents.Items = [new() { DescriptorId = talent.Id, Level = 5 }];
            (talents.SumTalentLevel, talents.RolledId) = (5, talent.Id);
            player.Inventory.AddXp(XpFor(10));
        });

        talent.MaxLevel = levelsLeft;
        if (levelsLeft == 0)
            Rules.Talents.Remove(talent);
        var rolled = (await Start()).Talents.RolledId;
        Assert.True(rolled is not null && rolled != talent.Id);
        Assert.Equal(rolled, (await Ask(new TalentRollRequest())).TalentId);
        await Ask(new TalentConfirmLevelupRequest());
        Assert.Equal(-Rules.TalentLevelupInfo.Single(row => row.Level == levelsLeft + 2).Price, (await Delta(new TalentRollRequest())).Gold);
    }

    [Fact]
    public async Task A_level_that_got_dearer_or_cheaper_keeps_what_was_earned_since_it_began()
    {
        await Start();
        await Edit(player => player.Inventory.AddXp(XpFor(9) + 5));
        foreach (var factor in (double[])[2, 0.5, 0.25, 4])
        {
            Rules.Levelups.ForEach(row => row.CumulativeXp = (int)(row.CumulativeXp * factor));
            var character = await Start();
            Assert.Equal((9, XpFor(9) + 5), (character.Level, character.Xp));
        }

        // What was earned is enough for the next one now.
        await Edit(player => player.Inventory.AddXp(XpFor(10) - 1 - player.Character.Xp));
        Rules.Levelups.ForEach(row => row.CumulativeXp /= 2);
        Assert.Equal(10, (await Start()).Level);
    }

    [Fact]
    public async Task A_new_calendar_comes_in_the_place_of_one_that_went()
    {
        await Start();
        Rules.RewardsCalendars[0].Id = 9;
        Assert.Equal((9, 1), (await Start()).CalendarRewards.Select(calendar => (calendar.CalendarId, calendar.CurrentDayNumber)).Single());
    }

    [Fact]
    public async Task A_calendar_that_lost_the_day_of_a_waiting_gift_begins_anew()
    {
        await Start();
        await Edit(player => (player.Character.CalendarRewards[0].CurrentDayNumber, player.Character.CalendarRewards[0].UnclaimedDays) = (12, [12]));
        Rules.RewardsCalendarDays.RemoveAll(row => row.Day > 10);
        await Start();
        await TravelTo(Noon.AddDays(1));
        Assert.Equal([1], (await Profile()).CalendarRewards[0].UnclaimedDays);
    }

    [Fact]
    public async Task A_kind_of_advert_that_went_costs_no_account()
    {
        var name = (await Start()).Name;
        await Edit(player => player.UseAdvert(AdAction.GetGold));
        Sql.Run(Folder.DatabaseFile, "UPDATE accounts SET state = replace(state, '\"GetGold\":', '\"AdvertThatWent\":')");
        Assert.Equal(name, (await Start()).Name);
        Assert.Empty(Folder.Warnings);
    }

    async Task Edit(Action<Player> edit)
    {
        Host.EditPlayer(Player.Account.CharacterId, edit);
        await ResetMirror();
    }

    int LevelsIn(int mission) => Rules.GetCampaignDescriptor(1, mission).NumberOfLevels;

    /// <summary>As it was when the mission had so many rooms more than now.</summary>
    void Win(Player player, int mission, int roomsMore)
    {
        player.Advance(Rules.GetCampaignDescriptor(1, mission), LevelsIn(mission));
        player.Character.Campaign.Missions[^1].Level += roomsMore;
        player.Character.Campaign.Rewards[^1].Level += roomsMore;
        player.State.MissionLengths[$"1/{mission}"] += roomsMore;
    }
}
