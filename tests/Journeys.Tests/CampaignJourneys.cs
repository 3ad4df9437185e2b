using Game.UI;
using Game.UI.Base.Controllers;
using Game.UI.Map;
using Game.UI.Views;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Journeys.Tests;

public class CampaignJourneys : Journey
{
    [Fact]
    public void A_won_mission_brings_its_result_the_new_level_the_dungeon_and_the_next_mission_in_this_order()
    {
        var almostLevel2 = Server.Settings.Levelups.First(row => row.Level == 2).CumulativeXp - 1;
        Player.Start(Account.Ready.Strong().MissionDone(1, 3).With(character => character.Xp = almostLevel2));
        Win(1, 4);

        Player.See<PlayerLevelUpWindow>();
        Player.Picture("LevelUp", after: 2);
        LeaveResult();
        Player.See<DungeonPopup>();
        Player.Picture("NewDungeon");
        Player.Back();
        Player.See<OpenNextMissionPopup>();
        Player.Picture("NewMission", after: 2);
        Player.See($"{ScriptLocalization.Mission_Title} 5");
        Assert.True(Player.MapPoint(1, 5).IsSelected);
        Player.Back();

        Player.Until(() => Sight.TextsIn("gold counter").Contains(Player.OnServer.Inventory.Gold.ToCommaString()));
        Player.See<LobbyMapViewPrefab>();
    }

    /// <summary>The client asks once a second what the server has to offer: the moments lie in different parts of that second.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.35)]
    [InlineData(0.7)]
    public void The_offer_of_a_new_level_opens_when_the_player_is_back(double secondsInLobby)
    {
        var almostLevel5 = Server.Settings.Levelups.First(row => row.Level == 5).CumulativeXp - 1;
        Player.Start(Account.Ready.Strong().Level(4).With(character => character.Xp = almostLevel5));
        Player.Pass(secondsInLobby);
        Win(1, 1);
        Player.See<PlayerLevelUpWindow>();
        LeaveResult();
        Player.See<TriggeredOfferPopup>();
        Player.See(string.Format(ScriptLocalization.TriggerOffer_Level, 5));
    }

    [Fact]
    public void The_end_of_a_chapter_parts_the_clouds_over_the_next_and_tells_its_story()
    {
        Player.Start(Account.Ready.Strong().MissionDone(1, 9));
        Assert.True(Island(2).IsCovered);
        Assert.Contains(Locations.NameOf(ChapterId.Chapter1), Island(2).DescriptionLockLocation);
        Win(1, 10);
        LeaveResult();

        // It was left before it could tell of the new levels.
        Player.Until(() =>
        {
            if (Player.Sees<PlayerLevelUpWindow>())
                Player.Back();
            return Player.Sees<OpenNextStageWindow>();
        });
        Player.Picture("CloudsPart", after: 0.5);
        Assert.Equal("", Island(2).DescriptionLockLocation);
        Player.Picture("NewChapter", after: 8);
        Player.Until(() => !Island(2).IsCovered && Player.MapPoint(2, 1).IsSelected);
        Player.Back();
        Player.Tap(ScriptLocalization.Button_Continue);
        Player.Tap(ScriptLocalization.Button_Skip);
        Assert.True(Player.See<TriggeredOfferPopup>().Data!.TriggerOpening);
        Player.Back();
        Player.See($"{ScriptLocalization.Mission_Title} 1");
        Player.Back();
        Player.Picture("AfterChapter", after: 1.5);
        Player.See<LobbyMapViewPrefab>();

        MapChapter Island(int chapter) => Player.Service<LobbyMapController>().MapInstance!.GetMapChapter((ChapterId)chapter)!;
    }

    [Fact]
    public void Who_goes_on_while_a_chapter_opens_finds_its_first_mission_selected_and_may_choose_another()
    {
        Player.Start(Account.Ready.ChapterDone(1));
        var campaign = Player.Service<UserCampaignController>();
        campaign.SetSelectedMission(ChapterId.Chapter1, MissionId.Mission10);
        Player.Service<UIConfig>().OpenNextStageWindow.Open(new OpenNextStageWindowData(ChapterId.Chapter2));
        Player.Tap(ScriptLocalization.Button_Continue);
        Assert.True(Player.MapPoint(2, 1).IsSelected);

        campaign.SetSelectedMission(ChapterId.Chapter1, MissionId.Mission3);
        Player.Pass(7);
        Assert.True(Player.MapPoint(1, 3).IsSelected);
    }

    [Fact]
    public void A_letter_with_a_gift_ends_the_campaign()
    {
        Player.Start(Account.Ready.Strong().MissionDone(3, 7));
        Player.GetsGiftsAtStart = true;
        Win(3, 8);
        Player.Until(() =>
        {
            if (!Player.Sees<NewsPopup>())
                Player.Back();
            Player.Pass(1);
            return Player.Sees<NewsPopup>();
        }, seconds: 60);
        Player.See(ScriptLocalization.NewsEnd_Title);
        Player.Picture("End", after: 1);
        var gold = Player.OnServer.Inventory.Gold;
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.Until(() => Player.OnServer.Inventory.Gold > gold);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void A_chapters_comic_plays_to_its_end_and_counts_as_seen(int chapter)
    {
        Player.Start(Account.Ready);
        var closings = 0;
        Player.Service<UIConfig>().ComicsPopup.Open(new ComicsPopupData { Chapter = (ChapterId)chapter, OnClose = () => closings++ });
        Player.See(ScriptLocalization.Button_Skip);
        for (var panel = 1; panel <= 4; panel++)
            Player.Picture($"Comic{chapter}-{panel}", after: panel == 1 ? 4.2 : 6);
        Player.Until(() => closings == 1, seconds: 40);
        Assert.True(ComicsPopup.WasOpened((ChapterId)chapter));
        Assert.Equal(2, Services.Calls.Count(call => call.ToString()!.Contains("Comix")));
    }

    void Win(int chapter, int mission)
    {
        Player.TapMission(chapter, mission);
        Player.Tap("Start");
        Player.Until(() => Player.World != null);
        Player.PlayMission();
        Player.See<SessionResultWindow>();
    }

    /// <summary>Takes each new level without its video, and goes back to the lobby.</summary>
    void LeaveResult() => Player.Until(() =>
    {
        Player.Back();
        Player.Pass(0.5);
        return !Player.Service<UIController>().History.Exists(item => item.Is<SessionResultWindow>());
    }, seconds: 60);
}
