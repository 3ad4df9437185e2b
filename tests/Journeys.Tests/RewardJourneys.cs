using Game.Shop;
using Game.UI;
using Game.UI.Views;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Journeys.Tests;

public class RewardJourneys : Journey
{
    [Fact]
    public void A_campaign_reward_is_claimed_once_and_flies_to_the_top_bar()
    {
        Player.Start(Account.Ready.MissionDone(1, 3));
        var campaign = Player.Service<UserCampaignController>();
        var waiting = campaign.UnclaimedRewards.Count;
        Player.Tap(ScriptLocalization.Hud_Rewards);
        Player.See<StageRewardItem>();
        Player.Picture("Campaign", after: 1.5);

        // All that the window shows must be right although the client doesn't get the campaign anew.
        Player.Expect("/character/campaign");
        Server.SetFaults(new { Path = "*/character/campaign", Status = 500 });
        var calls = Player.CallsDuring(() =>
        {
            Player.DoubleTap(ScriptLocalization.Button_Claim, near: $"{ScriptLocalization.Mission_Title} 1");
            Player.See(ScriptLocalization.daily_RewardClaimed);
        });
        Assert.Single(calls, call => call.Contains("campaign/reward"));
        Assert.Equal(waiting - 1, campaign.UnclaimedRewards.Count);
        Player.See<MoveParticlePathComponent>();
        Player.Picture("Claimed");
        SeeTheServersBalances();
    }

    [Fact]
    public void Whoever_goes_on_clicking_a_reward_starts_no_mission_until_the_window_opens_again()
    {
        Player.Start(Account.Ready.MissionDone(1, 1));
        Player.Tap(ScriptLocalization.Hud_Rewards);
        Player.Until(() => Player.CanTap(ScriptLocalization.Button_Claim));
        var place = Host.MiddleOf(Sight.Find(ScriptLocalization.Button_Claim)[0]);
        for (var i = 0; i < 6; i++)
        {
            Player.Click(place);
            Player.Pass(i);
        }

        Player.See(ScriptLocalization.daily_RewardClaimed);
        Player.Picture("Claimed and clicked", after: 0);
        Player.Back();
        Player.Tap(ScriptLocalization.Hud_Rewards);
        Player.Tap(ScriptLocalization.Button_Play, near: $"{ScriptLocalization.Mission_Title} 1");
        Player.SeeNo<StageRewardWindow>();
    }

    [Fact]
    public void A_campaign_reward_whose_answer_comes_when_its_window_was_left_and_is_back_shows_as_claimed()
    {
        Player.Start(Account.Ready.MissionDone(1, 1));
        Player.Tap(ScriptLocalization.Hud_Rewards);
        Player.See<StageRewardItem>();
        Player.Expect("/character/campaign");
        Server.SetFaults(
            new { Path = "*/campaign/reward", Kind = "Delay", Delay = TimeSpan.FromSeconds(3) }, new { Path = "*/character/campaign", Status = 500 });
        Player.AwaitsAnswers = false;
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.Tap("AvatarHudButton");
        Player.SeeNo<StageRewardItem>();
        Player.Back();
        Player.See<StageRewardItem>();
        Player.AwaitsAnswers = true;
        Player.See(ScriptLocalization.daily_RewardClaimed);
    }

    [Fact]
    public void A_chapter_stays_in_view_when_it_opens_and_the_one_above_it_closes()
    {
        Player.Start(Account.Ready.ChapterDone(1));
        Player.Tap(ScriptLocalization.Hud_Rewards);
        Player.See<StageRewardItem>();
        Player.Pass(1.5);
        var next = ScriptLocalization.LocationName2;
        Player.ScrollTo(next);
        Player.Tap(next);
        Player.Pass(1);
        Assert.True(Player.CanTap(next));
    }

    [Fact]
    public void A_closed_dungeon_names_the_mission_that_opens_it()
    {
        Player.Start(Account.Ready.MissionDone(1, 1));
        Player.Tap(ScriptLocalization.Hud_Rewards);
        Player.See<StageRewardItem>();
        var openers = Server.Settings.CampaignMissions.FindAll(mission => mission is { Type: MissionType.Dungeon, Chapter: 1 })
            .ConvertAll(dungeon => string.Format(ScriptLocalization.complete_mission, dungeon.OpensAfterMission, 1));
        Assert.Equal(openers, Sight.All<StageRewardItem>().FindAll(row => row.Title == ScriptLocalization.Dungeon_Title).ConvertAll(row => row.MessageText));
    }

    [Fact]
    public void The_calendar_opens_once_a_day_and_follows_the_day_at_the_next_start()
    {
        Player.GetsCalendarAtStart = true;
        Player.Start(Account.Ready);
        var window = Player.See<CalendarRewardWindow>();
        Player.Tap("Claim day");
        Player.Until(() => !window.ActivityGetRewardButton);
        SeeTheServersBalances();

        Player.Restart();
        Player.Pass(2);
        Assert.False(Player.Sees<CalendarRewardWindow>());

        Player.Minimise(TimeSpan.FromDays(1));
        Player.Restart();
        window = Player.See<CalendarRewardWindow>();
        Player.Picture("Calendar");
        Assert.Equal([2], Player.Service<CalendarRewardController>().GetUnclaimedDays());
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.Until(() => !window.ActivityGetRewardButton);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_calendar_follows_the_day_while_the_game_runs(bool isServerAway)
    {
        Player.Start(Account.Ready);
        var calendar = Player.Service<CalendarRewardController>();
        Player.Until(() => calendar.HaveUnclaimedReward);
        if (isServerAway)
        {
            Server.Stop();
            Player.See(ScriptLocalization.retry);
        }

        Server.MoveClock(TimeSpan.FromDays(1));
        if (isServerAway)
        {
            Server.Start();
            Player.Tap(ScriptLocalization.retry);
        }

        Player.Until(() => calendar.CanClaimReward(2));
    }

    [Fact]
    public void The_chest_of_a_quest_opens_at_once_and_leads_back_to_its_tab()
    {
        Player.Start(Account.Ready.With(character => character.QuestsData.Quests.ForEach(quest => quest.Tasks.ForEach(task => task.IsClaimed = true))));
        var items = Player.Service<UserEquipmentController>().Equipments.Count;
        Player.Tap(ScriptLocalization.Hud_Quests);
        Player.Tap(ScriptLocalization.Quests_Weekly);
        Player.DoubleTap("Claim quest");
        Player.See<EquipmentPreviewWindow>();
        Player.Picture("QuestChest", after: 3);
        Player.Tap("OpenChest");
        Player.Tap("CloseChest");
        Player.Until(() => Sight.All<QuestItem>() is [{ RewadrChestType: ChestType.Rare }]);
        Player.ReturnToLobby();
        Player.CheckBalances();
        Assert.True(Player.Service<UserEquipmentController>().Equipments.Count > items);
    }

    [Fact]
    public void A_video_adds_a_chest_to_a_new_level()
    {
        var almostLevel3 = Server.Settings.Levelups.First(row => row.Level == 3).CumulativeXp - 1;
        Player.Start(Account.Ready.Strong().Level(2).With(character => character.Xp = almostLevel3));
        Player.StartMission(1, 1);
        Player.PlayMission();
        Player.See<PlayerLevelUpWindow>();
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.Picture("VideoChest", after: 4);
        var owned = Owned();
        Player.DoubleTap(ScriptLocalization.Button_Watch);
        Player.WatchAdvert();
        Player.SeeNo<PlayerLevelUpWindow>();
        Player.Until(() => Sight.All<PrizeAbilityItem>().Exists(prize => prize.Rarity == RarityKind.Common));
        Player.Picture("AfterVideoChest", after: 1);
        Player.ReturnToLobby();
        Player.CheckBalances();
        Assert.Equal(owned + 1, Owned());

        int Owned() => Player.OnServer.Inventory.Items.Sum(item => (item as ResourceItemDto)?.Count ?? 1);
    }

    [Fact]
    public void Tasks_and_then_their_quest_are_claimed_and_a_new_day_renews_them()
    {
        Player.Start(Account.Ready.DailyTasksDone());
        var quests = Player.Service<QuestController>();
        Player.Tap(ScriptLocalization.Hud_Quests);
        Player.See<TaskItem>();
        while (Sight.All<TaskItem>().Find(task => task.State == RowState.Ready) is { } row)
        {
            var claimed = Daily().Tasks.Count(task => task.IsClaimed);
            if (claimed == 1)
                Player.Picture("Quests");
            Player.Tap(row.Object.Get<ButtonColored>(Platform.Find.Children)!);
            Player.Until(() => Daily().Tasks.Count(task => task.IsClaimed) > claimed);
        }

        Player.Tap("Claim quest");
        Player.Until(() => Daily().IsClaimed);
        SeeTheServersBalances();

        Player.Skip(TimeSpan.FromDays(1));
        Player.Until(() => !Daily().IsClaimed);

        QuestDto Daily() => quests.QuestItems.Select(item => item.CurrentQuest).First(quest => quest.Type == QuestType.Daily);
    }

    [Fact]
    public void Claims_go_on_while_the_list_that_shows_them_does_not_come()
    {
        Player.Start(Account.Ready.DailyTasksDone());
        Player.Service<QuestController>().GetQuests();
        Player.Expect("/quests/get", "/calendar/reward/get");
        Player.Tap(ScriptLocalization.Hud_Quests);
        Player.See<TaskItem>();
        Server.SetFaults(new { Path = "*/quests/get", Status = 500, Calls = 1000 }, new { Path = "*/calendar/reward/get", Status = 500, Calls = 1000 });
        while (Sight.All<TaskItem>().Find(task => task.State == RowState.Ready) is { } row)
        {
            Player.Tap(row.Object.Get<ButtonColored>(Platform.Find.Children)!);
            Player.Frames(3);
        }

        Player.Tap("Claim quest");
        Player.See<EquipmentPreviewWindow>();
        Player.ReturnToLobby();
        Assert.True(Player.OnServer.QuestsData.Quests.Find(quest => quest.Type == QuestType.Daily)!.IsClaimed);

        var calendar = Player.Service<CalendarRewardController>();
        calendar.GetUnclaimedDays().Add(2);
        Player.Tap(ScriptLocalization.Hud_Calendar);
        Player.Tap("Claim day");
        Player.Until(() => calendar.GetUnclaimedDays() is [2]);
    }

    [Fact]
    public void A_tab_that_is_chosen_while_the_quests_load_stays_open()
    {
        Player.Start(Account.Ready);
        Server.SetFaults(new { Path = "*/quests/get", Kind = "Delay", Delay = TimeSpan.FromSeconds(1) });
        Player.AwaitsAnswers = false;
        Player.Tap(ScriptLocalization.Hud_Quests);
        var window = Player.See<QuestWindow>();
        Player.Tap(ScriptLocalization.Quests_Weekly);
        Player.AwaitsAnswers = true;
        Player.Until(() => window.QuestsIsLoaded);

        // Only the day's quest shows how long it lasts.
        Assert.False(window.ShowTimer);
    }

    [Fact]
    public void Who_ends_the_game_over_a_new_level_finds_its_chest_after_the_next_start()
    {
        var almostLevel5 = Server.Settings.Levelups.First(row => row.Level == 5).CumulativeXp - 1;
        Player.Start(Account.Ready.Strong().Level(4).With(character => character.Xp = almostLevel5));
        Player.StartMission(1, 1);
        Player.PlayMission();
        Player.See<PlayerLevelUpWindow>();
        Player.Quit();
        Player.Start();
        Player.See<PlayerLevelUpWindow>();
        var before = Things();

        Player.Tap(ScriptLocalization.Button_Claim);
        Player.Tap(ScriptLocalization.Button_Watch);
        Player.WatchAdvert();
        Player.SeeNo<PlayerLevelUpWindow>();
        Assert.Equal(before + 1, Things());

        int Things() => Player.OnServer.Inventory.Items.Sum(item => (item as ResourceItemDto)?.Count ?? 1);
    }

    [Fact]
    public void A_new_level_has_its_chest_also_when_the_server_is_slow_to_tell_which_videos_there_are()
    {
        Player.Start(Account.Ready.Level(5));
        Player.Service<UIConfig>().PlayerLevelUpWindow.Open(new PlayerLevelUpWindowData(5, showOpenNextStageAfterClose: false, null, null) { LevelBefore = 4 });
        Player.See<PlayerLevelUpWindow>();
        Server.SetFaults(new { Path = "*/market/ad/availability/time", Kind = "Delay", Delay = TimeSpan.FromSeconds(1) });
        Player.AwaitsAnswers = false;
        Player.Service<RewardedVideoController>().UpdateAdsTime();
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.Frames(3);
        Player.AwaitsAnswers = true;
        Player.Tap(ScriptLocalization.Button_Watch);
        Player.WatchAdvert();
    }

    [Fact]
    public void Who_leaves_a_new_level_before_its_video_is_paid_for_sees_later_what_it_has_brought()
    {
        Player.Start(Account.Ready.Level(5));
        Player.Service<UIConfig>().PlayerLevelUpWindow.Open(new PlayerLevelUpWindowData(5, showOpenNextStageAfterClose: false, null, null) { LevelBefore = 4 });
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.Tap(ScriptLocalization.Button_Watch);
        Server.SetFaults(new { Path = "*/levelup/claim/*", Kind = "Delay", Delay = TimeSpan.FromSeconds(3) });
        Player.AwaitsAnswers = false;
        Player.WatchAdvert();
        Player.Tap(ScriptLocalization.Button_NoThanks);
        Player.SeeNo<PlayerLevelUpWindow>();
        Player.AwaitsAnswers = true;
        Player.See<LateGoodsPopup>();
    }

    [Fact]
    public void Each_level_that_was_gained_gets_its_window_and_their_items_come_once_at_the_end()
    {
        Player.Start(Account.Ready.Level(4));
        Player.Service<EquipmentRewardController>().EquipmentData.Add(Player.Service<UserEquipmentController>().Equipments[0]);
        var completions = 0;
        Player.Service<UserModel>().AccountLevel.Current = 6;
        Player.Service<UIConfig>().PlayerLevelUpWindow.Open(new PlayerLevelUpWindowData(5, showOpenNextStageAfterClose: false, () => completions++, null));
        foreach (var level in (string[])["5", "6"])
        {
            Player.Until(() => Sight.All<PlayerLevelUpWindow>().Exists(window => window.LevelNumberText == level)
                && Sight.All<PlayerLevelUpWindow>().Count == 1);
            Player.Picture($"Level{level}", after: 2.5);
            Assert.Equal(0, completions);
            Assert.False(Player.Sees<EquipmentRewardWindow>());
            Player.Tap(ScriptLocalization.Button_Claim);
            if (Sight.All<PlayerLevelUpWindow>().Exists(window => !window.EnableClaim))
                Player.Tap(ScriptLocalization.Button_NoThanks);
        }

        Player.See<EquipmentRewardWindow>();
        Assert.Equal(1, completions);
    }

    void SeeTheServersBalances() => Player.Until(() =>
        Sight.TextsIn("gold counter").Contains(Player.OnServer.Inventory.Gold.ToCommaString())
        && Sight.TextsIn("crystals counter").Contains(Player.OnServer.Inventory.Crystal.ToCommaString()));
}
