using Game.Sessions;
using Game.Social;
using Game.UI;
using Game.UI.Map;
using Game.UI.Views;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Roulette;
using Settings.Game.Enums;

namespace Journeys.Tests;

public class LobbyJourneys : Journey
{
    MainMenu Menu => Player.See<MainMenu>();

    [Fact]
    public void Pages_turn_by_button_and_by_drag_and_only_the_current_one_is_open()
    {
        Player.Start(Account.Ready.MissionDone(1, 4).Level(7).Gold(12840).Energy(15));
        Player.Picture("Play");
        Player.GoTo(MenuPageType.Bank);
        Assert.True(Menu.BankPage.IsOpened && !Menu.StagePage.IsOpened);
        Assert.False(Player.Sees<LobbyMapViewPrefab>());

        Player.GoTo(MenuPageType.Stage);
        Player.Drag(ScriptedPlayer.Pixel(0.8f, 0.885f), ScriptedPlayer.Pixel(0.3f, 0.885f));
        Player.Until(() => Menu.AbilitiesPage.IsOpened);
        Player.Drag(ScriptedPlayer.Pixel(0.2f, 0.5f), ScriptedPlayer.Pixel(0.7f, 0.5f));
        Player.Until(() => Menu.StagePage.IsOpened && Player.Sees<LobbyMapViewPrefab>());
    }

    [Fact]
    public void The_map_is_dragged_and_zoomed_and_the_home_button_leads_back()
    {
        Player.Start(Account.Ready.MissionDone(2, 3));
        var map = Player.Service<LobbyMapController>();
        Player.Picture("Gardens");
        Player.Wheel(ScriptedPlayer.Pixel(0.5f, 0.5f), 6);
        Player.Picture("FromAfar");
        Player.Drag(ScriptedPlayer.Pixel(0.5f, 0.7f), ScriptedPlayer.Pixel(0.5f, 0.2f));
        Player.Until(() => !map.IsLastMissionVisible);
        Player.Picture("Away", after: 2);
        Player.Tap("map/home");
        Player.Until(() => map.IsLastMissionVisible);

        // Behind a window it rests, and is there again while that still fades.
        Player.Tap(ScriptLocalization.SettingsWindow_Title);
        Player.SeeNo<LobbyMapViewPrefab>();
        Player.Back();
        Assert.True(Player.Sees<LobbyMapViewPrefab>() && Player.Sees<SettingsWindow>());
    }

    [Fact]
    public void Crystals_that_were_spent_since_the_last_result_are_not_taken_again_after_the_next_battle()
    {
        Player.Start(Account.Ready.Crystals(100));
        Player.StartMission(1, 1);
        Player.Session.SubmitAndDepositWheel(new(new() { Type = RouletteItemType.Crystal, Count = 10 }, RouletteType.Advertising));
        Player.Session.KillSession(GameTerminatingType.FromMenu);
        Player.ReturnToLobby();
        Player.CheckBalances();

        Player.GoToBankTab("currency/gold");
        Player.Tap("Price", near: "ShopGold_pack1");
        Player.Tap("Price", near: ScriptLocalization.InsufCoinsText);
        Player.Until(() => Player.OnServer.Inventory.Crystal < 110);
        Player.StartMission(1, 1);
        Player.Session.KillSession(GameTerminatingType.FromMenu);
        Assert.Equal(Player.OnServer.Inventory.Crystal, Player.See<MainMenuHud>().Crystals.Amount);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_plays_before_the_lobby_has_asked_keeps_the_interrupted_battle(bool withCompanion)
    {
        Server.Switch("Life", new { Pace = 0 });
        Player.Start(Account.Ready.Strong().MissionDone(1, 4).InClan());
        Server.Prepare("friend", Account.Ready.Strong().InClan().Named("Friend"));
        Player.Until(() => Player.Service<ClanBuddyController>().Buddies.Any(buddy => buddy is { Name: "Friend", IsAvailable: true }), seconds: 90);
        Player.StartMission(1, 5);
        Player.FightUntil(() => Player.Session.AccumulativeSummary.Gold > 0 && Player.World is { Control.IsPlaying: true });
        var gold = Player.Session.AccumulativeSummary.Gold;
        Player.Kill();

        Player.Launch();
        Player.Until(Player.Sees<MainMenu>);
        if (withCompanion)
        {
            Player.Service<UIConfig>().ReplicaGameModeWindow.Open(new(ChapterId.Chapter1, MissionId.Mission5));
            Player.Until(() => Sight.All<BuddyClanMemberItem>().Exists(row => row.MemberName == "Friend"));
            Sight.All<BuddyClanMemberItem>().Find(row => row.MemberName == "Friend")!.PlayWithFriend();
        }
        else
        {
            Player.Service<MissionLauncher>().Start(ChapterId.Chapter1, MissionId.Mission5);
        }

        Player.See(ScriptLocalization.SessionRestorePopup_Title);
        Player.Until(() => Player.CanTap(ScriptLocalization.OK));
        Player.Picture("Question", after: 1);
        Player.Tap(ScriptLocalization.OK);
        Player.Until(() => Player.World != null);
        Player.WaitUntilLoaded();
        Assert.Equal((gold, false), (Player.Session.AccumulativeSummary.Gold, Player.Sees<ReplicaGameModeWindow>()));
    }

    [Fact]
    public void A_locked_stone_does_nothing_and_a_dungeon_burns_until_it_was_entered()
    {
        Player.Start(Account.Ready.MissionDone(1, 4));
        Player.TapMission(1, 7);
        Player.Pass(0.5);
        Assert.False(Player.Sees<MissionRewardsPopup>());
        Assert.True(Player.MapPoint(1, 51).IsBurning && !Player.MapPoint(1, 52).IsBurning);

        Player.TapMission(1, 4);
        Player.See($"{ScriptLocalization.Mission_Title} 4");
        Player.Picture("Mission");
        Player.Tap(Sight.All<MissionRewardItem>().Find(item => item.LootType == LootItemType.CommonKey)!);
        Player.See<ChestDropInfoPopup>();
        Player.Back();
        Player.SeeNo<ChestDropInfoPopup>();
        Player.Back();
        Player.SeeNo<MissionRewardsPopup>();
        Player.TapMission(1, 51);
        Player.See(ScriptLocalization.Dungeon_Title);
        Player.Picture("Dungeon");
        Player.Tap("Start");
        Player.Until(() => Player.World != null);
        Assert.True(Player.Session.IsDungeon);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    public void Each_later_chapter_hides_a_dungeon_on_its_map(int chapter)
    {
        Player.Start(Account.Ready.MissionDone(chapter, 3));
        Assert.True(Player.MapPoint(chapter, 51).IsBurning);
        Player.Picture($"Chapter{chapter}");
        Player.TapMission(chapter, 51);
        Player.See(ScriptLocalization.Dungeon_Title);
        Player.Picture($"Dungeon{chapter}");
        Player.Tap("Start");
        Player.Until(() => Player.World != null);
        Assert.True(Player.Session.IsDungeon);
    }

    [Fact]
    public void A_developer_jumps_into_any_level()
    {
        Player.Start(Account.Ready.ChapterDone(2));
        Player.Service<CheatSettingModel>().MenuCheatsEnabled = true;
        foreach (var button in (string[])["Jump", "Previous chapter", "Next step"])
            Player.Tap(button);
        Player.Picture("Jump");
        Player.Tap("Start there");
        Player.Until(() => Player.World != null);
        Assert.Equal(ChapterId.Chapter3, Player.Session.ChapterId);
    }

    [Fact]
    public void The_first_play_starts_the_mission_at_once()
    {
        Player.Start(Account.Ready);
        Player.Picture("FirstDay");
        Player.Tap("Play button");
        Player.Until(() => Player.World != null && !Player.Sees<LobbyMapViewPrefab>());
    }
}
