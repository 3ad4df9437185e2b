using Server.Players;
using Shared.Protocol.Identity;

namespace Server.Tests;

/// <summary>What time brings: energy, quests, calendars and the other rewards.</summary>
public sealed class DayTests : ServerTest
{
    [Theory]
    [InlineData(0, 0.9, 0, 0)]
    [InlineData(0, 2.5, 2, 2)]
    [InlineData(8, 2.5, 10, 2.5)]
    [InlineData(15, 7.5, 15, 7.5)]
    [InlineData(3, -2, 3, -2)]
    public async Task Energy_comes_in_whole_periods_up_to_its_cap(int energy, double periodsLater, int thenEnergy, double thenStamp)
    {
        Constants.InitialEnergy = energy;
        Constants.EnergyMax = 10;
        Constants.EnergyRegenPeriod = TimeSpan.FromHours(1);
        var begin = (await Start()).Inventory.EnergyRegenTimestamp;
        await TravelTo(begin.AddHours(periodsLater));

        var answer = await Ask(new EnergyRequest());
        Assert.Equal((thenEnergy, thenEnergy), (answer.Energy, (await Profile()).Inventory.Energy));
        AssertAbout(begin.AddHours(thenStamp), answer.EnergyRegenTimestamp);
    }

    [Fact]
    public async Task The_first_period_begins_when_the_energy_falls_below_its_cap()
    {
        Constants.InitialEnergy = Constants.EnergyMax;
        await Start();
        await TravelTo(Noon.AddHours(5));
        var answer = await Fight(new());
        Assert.Equal(Constants.EnergyMax - Constants.EnergyForBattle, answer.Energy);
        AssertAbout(Now, answer.EnergyRegenTimestamp);
        AssertAbout(Now, (await Ask(new TimeRequest())).Time);
    }

    [Theory]
    [InlineData(WeaponType.Bow, TaskType.KilledWithBow)]
    [InlineData(WeaponType.Boomerang, TaskType.KilledWithBoomerang)]
    [InlineData(WeaponType.Knife, TaskType.KilledWithKnife)]
    [InlineData(WeaponType.Axe, TaskType.KilledWithAxe)]
    public async Task Every_deed_counts_for_its_task(WeaponType weapon, TaskType itsTask)
    {
        Rules.Tasks = [.. Enum.GetValues<TaskType>().Select(type => new TaskDescriptor { TaskId = (int)type, Type = type, Count = 100 })];
        Rules.Quests =
        [
            new() { Id = 1, Type = QuestType.Weekly, TaskIdList = Rules.Tasks.ConvertAll(task => task.TaskId) },
            new() { Id = 2, Type = QuestType.Daily, TaskIdList = [] },
        ];
        await Start();

        var bows = await Loot("bow-common", "bow-common", "bow-common", "bow-rare");
        var deeds = new BattleStatisticsDto { KilledMonsters = 11, KilledBosses = 12, Poisoned = 13, Ignited = 14, Frozen = 999 };
        await Fight(new() { Level = 99, UsedWeapon = weapon, Statistics = deeds });
        await Ask(new UpgradeEquipmentRequest { ObjectId = bows[0] });
        await Ask(new FuseEquipmentRequest { ItemIds = bows[..3] });
        await Ask(new QuestClaimRequest { QuestDescriptorId = 2 });

        var levels = Rules.GetCampaignDescriptor(1, 1).NumberOfLevels;
        Dictionary<TaskType, int> expected = new()
        {
            [TaskType.FinishedBattles] = 2, [TaskType.CompletedLevels] = levels, [TaskType.KilledMonsters] = 11, [itsTask] = 11, [TaskType.KilledBosses] = 12,
            [TaskType.PoisonedMonsters] = 13, [TaskType.IgnitedMonsters] = 14, [TaskType.FrozenMonsters] = 100,
            [TaskType.UpgradedEqipment] = 1, [TaskType.FusedEquipment] = 1, [TaskType.CompletedDailyQuests] = 1,
        };
        var character = await Profile();
        Assert.Equal(expected, character.QuestsData.Quests[0].Tasks.Where(task => task.Count != 0).ToDictionary(task => task.Type, task => task.Count));
        Assert.Equivalent(
            new { TotalBattles = 2, TotalPassedLevels = levels, KilledMonsters = 11, KilledBosses = 12, Poisoned = 13, Ignited = 14, Frozen = 999 },
            character.Statistics.Campaign);
    }

    [Theory]
    [InlineData("2031-03-13T02:55Z", "2031-03-13T03:00Z")]
    [InlineData("2031-03-13T03:00Z", "2031-03-14T03:00Z", QuestType.Daily)]
    [InlineData("2031-03-17T02:55Z", "2031-03-17T03:00Z", QuestType.Daily)]
    [InlineData("2031-03-17T03:00Z", "2031-03-18T03:00Z", QuestType.Daily, QuestType.Weekly)]
    [InlineData("2031-04-01T02:55Z", "2031-04-01T03:00Z", QuestType.Daily, QuestType.Weekly)]
    [InlineData("2031-04-01T03:00Z", "2031-04-02T03:00Z", QuestType.Daily, QuestType.Weekly, QuestType.Monthly)]
    [InlineData("2032-03-12T12:00Z", "2032-03-13T03:00Z", QuestType.Daily, QuestType.Weekly, QuestType.Monthly)]
    public async Task Quests_turn_at_their_hour_by_the_day_on_Monday_and_on_the_first(string moment, string next, params QuestType[] renewed)
    {
        Constants.QuestsNewDayOffset = TimeSpan.FromHours(3);
        Rules.Tasks = Rules.Tasks.ConvertAll(task => new TaskDescriptor { TaskId = task.TaskId, Type = TaskType.FinishedBattles, Count = 2 });
        await Start();
        await Fight(new());
        Assert.Equal((NotifyFlags.NewMail | NotifyFlags.QuestsUpdated, NotifyFlags.None), (await Changes(), await Changes()));

        await TravelTo(DateTimeOffset.Parse(moment).UtcDateTime);
        Assert.Equal(renewed.Length > 0 ? NotifyFlags.QuestsUpdated : NotifyFlags.None, await Changes());
        var data = (await Ask(new QuestDataRequest())).QuestsData;
        Assert.Equal(renewed, data.Quests.Where(quest => quest.Tasks[0].Count == 0).Select(quest => quest.Type));
        Assert.Equal(DateTimeOffset.Parse(next).UtcDateTime, data.NextQuestUpdateTimeUtc);
    }

    [Fact]
    public async Task A_running_quest_gets_the_tasks_that_an_update_has_changed_and_keeps_the_others()
    {
        await Start();
        await Fight(new() { Statistics = new() { KilledMonsters = 9, Frozen = 7 } });
        var tasks = Quest(QuestType.Weekly).TaskIdList.ConvertAll(id => Rules.Tasks.Single(task => task.TaskId == id));
        var (battles, monsters) = (tasks.Single(task => task.Type == TaskType.FinishedBattles), tasks.Single(task => task.Type == TaskType.KilledMonsters));
        monsters.Type = TaskType.FrozenMonsters;

        await Start();
        await TravelTo(Noon.AddDays(1));
        await Fight(new() { Statistics = new() { KilledMonsters = 9, Frozen = 3 } });
        var week = (await Profile()).QuestsData.Quests.Single(quest => quest.Type == QuestType.Weekly).Tasks;
        Assert.Equal((2, 3), (CountOf(battles), CountOf(monsters)));

        int CountOf(TaskDescriptor row) => week.Single(task => task.TaskId == row.TaskId).Count;
    }

    [Theory]
    [InlineData("at home in New York", -5, -5, 8, 32, 56)]
    [InlineData("from New York to Tokyo", -5, 9, 8, 42, 66)]
    [InlineData("from Tokyo to New York", 9, -5, 18, 32, 56)]
    public async Task Days_turn_in_the_players_night_and_a_journey_neither_gives_nor_takes_one(string way, int zone, int then, params int[] hours)
    {
        Calendar(days: 9, row => row.IsWithPause = true);
        await Start();
        await TravelTo(Noon.Date.AddDays(10));
        await Player.SignIn(new() { TimeZoneUtcOffset = TimeSpan.FromHours(zone) });
        await TravelTo(Noon.Date.AddDays(11));
        await Player.SignIn(new() { TimeZoneUtcOffset = TimeSpan.FromHours(zone) });
        var (midnight, days) = (Now.Date, (await TheCalendar()).UnclaimedDays.Count);

        foreach (var hour in hours)
        {
            var turn = midnight.AddHours(hour);
            Assert.Equal((way, turn), (way, (await Ask(new QuestDataRequest())).QuestsData.NextQuestUpdateTimeUtc));
            await Player.SignIn(new() { TimeZoneUtcOffset = TimeSpan.FromHours(then) });
            await TravelTo(turn - TimeSpan.FromMinutes(5));
            Assert.Equal(days, (await TheCalendar()).UnclaimedDays.Count);
            await TravelTo(turn);
            Assert.Equal(++days, (await TheCalendar()).UnclaimedDays.Count);
        }
    }

    [Fact]
    public async Task Time_online_can_be_claimed_again_after_its_hour()
    {
        Constants.OnlineRewardNewDayOffset = TimeSpan.FromHours(5);
        await Start();
        foreach (var reward in Rules.OnlineTimeRewards)
            await Ask(new OnlineTimeRewardClaimRequest { RewardNumber = reward.Number });
        var adverts = (await Ask(new AdCountAvailabilityRequest())).AvailableCount[AdAction.OnlineReward];
        Assert.Equal(Rules.OnlineTimeRewards.Count(row => row.AllowIncreaseByAd), Advert(AdAction.OnlineReward).DailyUsageLimit - adverts);
        Assert.Single(Rules.OnlineTimeRewards.DistinctBy(row => row.TestGroup));

        var turn = Noon.Date.AddDays(1).AddHours(5);
        await TravelTo(turn.AddMinutes(-5));
        var claimed = await Ask(new OnlineTimeRewardGetClaimedRequest());
        Assert.Equal((turn, Rules.OnlineTimeRewards.Count), (claimed.NextResetTimestamp, claimed.RewardNumbers.Count));

        await TravelTo(turn);
        claimed = await Ask(new OnlineTimeRewardGetClaimedRequest());
        Assert.Equal((turn.AddDays(1), 0), (claimed.NextResetTimestamp, claimed.RewardNumbers.Count));
    }

    [Fact]
    public async Task Time_online_counts_from_the_beginning_of_a_day_that_a_journey_made_longer()
    {
        await Start();
        await Player.SignIn(new() { TimeZoneUtcOffset = TimeSpan.FromHours(-5) });
        await TravelTo(Noon.AddDays(2));
        var turn = (await Ask(new OnlineTimeRewardGetClaimedRequest())).NextResetTimestamp;

        await TravelTo(turn);
        await Player.SignIn(new() { TimeZoneUtcOffset = TimeSpan.FromHours(9) });
        Assert.True((await Ask(new OnlineTimeRewardGetClaimedRequest())).NextResetTimestamp - turn > TimeSpan.FromDays(1));
        var first = Rules.OnlineTimeRewards.MinBy(row => row.TimeThresholdMin)!;
        await Refused(ErrorCode.InvalidRewardDescriptor, new OnlineTimeRewardClaimRequest { RewardNumber = first.Number });
        await TravelTo(turn.AddMinutes(first.TimeThresholdMin));
        await Ask(new OnlineTimeRewardClaimRequest { RewardNumber = first.Number });
    }

    [Fact]
    public async Task Time_online_counts_again_as_soon_as_a_clock_that_was_hours_ahead_is_right()
    {
        await Start();
        var turn = (await Ask(new OnlineTimeRewardGetClaimedRequest())).NextResetTimestamp;
        await TravelTo(turn);
        await Changes();
        await TravelTo(turn.AddHours(-6));
        foreach (var reward in Rules.OnlineTimeRewards)
            await Ask(new OnlineTimeRewardClaimRequest { RewardNumber = reward.Number });
    }

    [Theory]
    [InlineData(true, new[] { 1, 2 })]
    [InlineData(false, new[] { 1, 2, 3, 4 })]
    public async Task A_calendar_with_pauses_counts_only_the_days_on_which_the_player_came(bool isWithPause, int[] days)
    {
        var id = Calendar(days: 9, row => row.IsWithPause = isWithPause);
        await Start();
        await TravelTo(Noon.AddDays(3));
        Assert.Equal(days, (await TheCalendar()).UnclaimedDays);

        Assert.Equal(2, (await Delta(new CalendarRewardClaimRequest { CalendarId = id, DayNumber = 2 })).Gold);
        Assert.Equal(days.Sum() - 2, (await Delta(new CalendarRewardClaimAllRequest { CalendarId = id })).Gold);
        Assert.True(await TheCalendar() is { IsActive: true, UnclaimedDays: [] } calendar && calendar.CurrentDayNumber == days[^1]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_calendar_whose_days_are_all_claimed_stays_listed_or_begins_anew(bool finishes)
    {
        var id = Calendar(days: 2, row => (row.IsWithPause, row.FinishWhenEndReached) = (false, finishes));
        await Start();
        await TravelTo(Noon.AddDays(5));
        Assert.True(await TheCalendar() is { IsActive: true, CurrentDayNumber: 2, UnclaimedDays: [1, 2] });
        await Ask(new CalendarRewardClaimAllRequest { CalendarId = id });
        Assert.Equal(!finishes, (await TheCalendar()).IsActive);

        await TravelTo(Noon.AddDays(6));
        Assert.Equal(finishes ? [] : [1], (await TheCalendar()).UnclaimedDays);
    }

    [Fact]
    public async Task A_calendar_begins_with_its_sign_in_and_opens_no_day_after_its_end()
    {
        Calendar(days: 9, row => (row.ActivateAfterEntrance, row.FinishTime) = (2, Noon.AddHours(1)));
        Assert.Empty((await Start()).CalendarRewards);
        await Player.SignIn();
        Assert.True((await TheCalendar()).IsActive);

        await TravelTo(Noon.AddDays(1));
        Assert.True(await TheCalendar() is { IsActive: false, UnclaimedDays: [1] });
    }

    [Theory]
    [InlineData(true, 999, 3)]
    [InlineData(false, 999, 1)]
    [InlineData(false, 99, 2)]
    public async Task Nothing_waits_for_the_date_of_a_clock_that_was_wrong_for_one_start(bool isWithPause, int calendarLasts, int thenDay)
    {
        Calendar(days: 9, row => (row.IsWithPause, row.FinishTime) = (isWithPause, Noon.AddDays(calendarLasts)));
        await Start();
        await Ask(new SpecialOfferEnableRequest());
        await TravelTo(Noon.AddDays(400));
        await Start();
        await Ask(new AdApplyRequest { AdAction = AdAction.ReRollPassiveAbility });
        await Ask(new CalendarRewardClaimAllRequest { CalendarId = 5 });

        await TravelTo(Noon);
        await Start();
        var (tomorrow, offer) = (Noon.Date.AddDays(1), (await Ask(new SpecialOfferDataRequest())).SpecialOfferData);
        Assert.InRange((await Ask(new QuestDataRequest())).QuestsData.NextQuestUpdateTimeUtc, Noon, tomorrow.AddHours(12));
        Assert.InRange((await Ask(new OnlineTimeRewardGetClaimedRequest())).NextResetTimestamp, Noon, tomorrow.AddHours(12));
        Assert.InRange(offer.NextOfferUpdateTime, Noon, Noon + Rules.SpecialOffers.Single(row => row.Id == offer.OfferId).LastsFor() + TimeSpan.FromMinutes(1));
        Assert.All((await Ask(new AdTimeAvailabilityRequest())).AvailableAfterDelay.Values, wait => Assert.InRange(wait, TimeSpan.Zero, TimeSpan.FromDays(1)));

        await TravelTo(Noon.AddDays(1));
        var calendar = await TheCalendar();
        Assert.Equal((true, thenDay), (calendar.IsActive, calendar.CurrentDayNumber));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(400)]
    public async Task What_was_done_for_quests_and_not_collected_comes_by_letter_once(double daysOff)
    {
        Rules.Tasks = [new() { TaskId = 1, Type = TaskType.FinishedBattles, Count = 1, Reward = Reward(Some(LootItemType.Gold, 10)) }];
        Rules.Tasks.Add(new() { TaskId = 2, Type = TaskType.CompletedDailyQuests, Count = 1, Reward = Reward(Some(LootItemType.Gold, 30)) });
        Rules.Quests = [new() { Id = 1, Type = QuestType.Daily, TaskIdList = [1], Reward = Reward(Some(LootItemType.RareKey, 1)) }];
        Rules.Quests.Add(new() { Id = 2, Type = QuestType.Weekly, TaskIdList = [1, 2], Reward = Reward(Some(LootItemType.Crystal, 5)) });
        await Start();
        await Fight(new());
        await TravelTo(Noon.AddDays(daysOff));
        await Start();

        // What a wrong clock has ended goes on, and ends again.
        await TravelTo(Noon.AddHours(1));
        await Start();
        await TravelTo(Noon.AddDays(7));
        var gifts = (await Ask(new MailListRequest())).Mails.Where(mail => mail.TitleKey == "MailQuests_Title").Select(mail => mail.Attachment!).ToList();
        Assert.Equal((50, 5), (gifts.Sum(gift => gift.Gold), gifts.Sum(gift => gift.Crystals)));
        Assert.Single(gifts.SelectMany(gift => gift.Items!));
    }

    [Theory]
    [InlineData(400)]
    [InlineData(-9000)]
    [InlineData(0.7)]
    public async Task What_was_done_for_quests_outlives_a_wrong_clock(double daysOff)
    {
        Rules.Tasks.ForEach(task => task.Type = TaskType.FinishedBattles);
        await Start();
        await Fight(new());
        await TravelTo(Noon.AddDays(daysOff));
        await Start();

        await TravelTo(Noon.AddHours(1));
        Assert.False((await Start()).ReturnRewardAvailable && daysOff < 0);
        Assert.All((await Ask(new QuestDataRequest())).QuestsData.Quests, quest => Assert.Equal(1, quest.Tasks[0].Count));
        await TravelTo(Noon.AddDays(1));
        var counts = (await Ask(new QuestDataRequest())).QuestsData.Quests.ToLookup(quest => quest.Type == QuestType.Daily, quest => quest.Tasks[0].Count);
        Assert.Equal((0, 1), (Assert.Single(counts[true].Distinct()), Assert.Single(counts[false].Distinct())));
    }

    [Theory]
    [InlineData(-3, -24)]
    [InlineData(9, -24)]
    [InlineData(9, -0.5)]
    public async Task What_was_done_today_outlives_a_clock_that_is_behind_for_one_start(int lastHourBefore, double hoursOff)
    {
        Rules.Tasks.ForEach(task => task.Type = TaskType.FinishedBattles);
        await Start();
        await TravelTo(Noon.AddHours(lastHourBefore).AddDays(1));
        await Changes();
        var today = Noon.AddDays(2);
        await TravelTo(today);
        await Fight(new());
        await TravelTo(today.AddHours(hoursOff));
        await Start();
        await TravelTo(today.AddMinutes(5));
        await Start();
        var daily = (await Ask(new QuestDataRequest())).QuestsData.Quests.Single(quest => quest.Type == QuestType.Daily);
        Assert.Equal(1, daily.Tasks[0].Count);
    }

    [Fact]
    public async Task What_was_done_for_quests_outlives_a_clock_that_is_put_right_a_little_early()
    {
        Rules.Tasks.ForEach(task => task.Type = TaskType.FinishedBattles);
        await Start();
        await Fight(new());
        await TravelTo(Noon.AddDays(400));
        await Changes();
        await TravelTo(Noon.AddMinutes(-10));
        Assert.All((await Ask(new QuestDataRequest())).QuestsData.Quests, quest => Assert.Equal(1, quest.Tasks[0].Count));
    }

    [Fact]
    public async Task A_clock_that_goes_back_on_the_first_day_ends_no_game()
    {
        SwitchFaults();
        await using (var host = await Folder.Start())
        using (var caller = new Caller(host.Address))
            await caller.Ask(new RegistrationRequest { DeviceId = "a device" });

        await TravelTo(Noon.AddHours(9));
        await Start();
        await TravelTo(Noon.AddHours(8));
        await Changes();
        await TravelTo(Noon.AddHours(9.1));
        await Changes();
    }

    [Theory]
    [InlineData(6, false)]
    [InlineData(7, true)]
    public async Task A_week_away_earns_one_welcome(int daysAway, bool isWelcomed)
    {
        await Start();
        await TravelTo(Noon.AddDays(daysAway).AddHours(1));
        await Player.SignIn();
        Assert.Equal(isWelcomed, (await ResetMirror()).ReturnRewardAvailable);

        var claim = new ClaimReturnRewardRequest { IsRewardClaimed = true };
        var answer = await Ask(claim);
        Assert.Equal((isWelcomed, isWelcomed ? daysAway : 0), (answer.InventoryDelta is not null, answer.DayNumber));
        Assert.Null((await Ask(claim)).InventoryDelta);
        Assert.False((await Profile()).ReturnRewardAvailable);
    }

    [Fact]
    public async Task The_chest_of_a_level_holds_the_last_loot_of_the_last_level_gained()
    {
        Rules.Levelups.Single(row => row.Level == 3).AdBundleGroup = Reward(Some(LootItemType.Gold, 5), Some(LootItemType.Crystal, 7));
        await Start();
        await Fight(new() { GainedXp = XpFor(3) });
        var delta = await Delta(new ClaimLevelupAdChestRequest { IsClaimed = true });
        Assert.Equal((0, 7), (delta.Gold, delta.Crystal));
    }

    [Fact]
    public async Task Gold_grows_with_the_chapter_only_where_the_client_shows_it_grown()
    {
        var (gold, daily, pack) = (Reward(Some(LootItemType.Gold, 101)), Quest(QuestType.Daily), GoldPack);
        (Rules.CurrencyCoefficients.Single(row => row.Chapter == 1).GoldCoefficient, Constants.GoldRoundUpToNFirstDigits) = (2, 2);
        pack.BundleGroup = daily.Reward = Constants.ReturnRewardBundleId = gold;
        Rules.Tasks.ForEach(row => (row.Count, row.Reward) = (0, gold));
        Rules.OnlineTimeRewards.ForEach(row => row.Reward = gold);
        Rules.RewardsCalendarDays.ForEach(row => row.Reward = gold);
        Rules.Levelups.ForEach(row => row.BundleGroup = gold);
        Rules.CampaignRewards = [new() { Chapter = 1, Mission = 1, Level = 1, BundleGroup = gold }];
        await Start();

        InventoryDeltaDto[] grown =
        [
            await Delta(new MarketOfferPurchaseRequest { OfferDescriptorId = pack.Id }),
            await Delta(new QuestTaskClaimRequest { QuestDescriptorId = daily.Id, TaskId = daily.TaskIdList[0] }),
            await Delta(new OnlineTimeRewardClaimRequest { RewardNumber = 1 }),
        ];
        InventoryDeltaDto[] plain =
        [
            (await Fight(new() { Level = 1, GainedXp = XpFor(2) })).Levelups![0].InventoryDelta,
            await Delta(new CampaignRewardRequest { Chapter = 1, Mission = 1, Level = 1 }),
            await Delta(new CalendarRewardClaimAllRequest { CalendarId = Rules.RewardsCalendars[0].Id }),
            await Delta(new QuestClaimRequest { QuestDescriptorId = daily.Id }),
        ];
        Assert.All(grown, delta => Assert.Equal(210, delta.Gold));
        Assert.All(plain, delta => Assert.Equal(101, delta.Gold));
    }

    /// <summary>Makes it the only calendar; day n gives n gold.</summary>
    int Calendar(int days, Action<RewardsCalendarDescriptor> change)
    {
        var calendar = new RewardsCalendarDescriptor { Id = 5, Group = 606 };
        change(calendar);
        Rules.RewardsCalendars = [calendar];
        for (var day = days; day > 0; day--)
            Rules.RewardsCalendarDays.Add(new() { Group = 606, Day = day, Reward = Reward(Some(LootItemType.Gold, day)) });
        return calendar.Id;
    }

    async Task<CalendarRewardDataDto> TheCalendar() => Assert.Single((await Ask(new CalendarRewardGetCalendarsRequest())).CalendarRewards);
}
