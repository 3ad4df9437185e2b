using Game.Sessions;
using Game.UI;
using Game.UI.Map;
using Game.UI.Views;
using Game.Utils.ExtensionMethods;
using Game.Worlds;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Roulette;

namespace Journeys.Tests;

// The program is killed in the middle of a mission, and started again.
public partial class SessionJourneys
{
    public enum Moment
    {
        FirstChoice, InARoom, Paused, RoomWon, BetweenRooms, AtTheWheel, WheelSpun, AtALevelUp, AtTheAngel, AngelMet,
        HeroDead, BossDead, BossRoomWon
    }

    [Theory]
    [InlineData(Moment.FirstChoice, WorldType.Default)]
    [InlineData(Moment.InARoom, WorldType.Restoring)]
    [InlineData(Moment.Paused, WorldType.Restoring)]
    [InlineData(Moment.RoomWon, WorldType.Restoring)]
    [InlineData(Moment.BetweenRooms, WorldType.Restoring)]
    [InlineData(Moment.AtTheWheel, WorldType.Restoring)]
    [InlineData(Moment.WheelSpun, WorldType.Continue)]
    [InlineData(Moment.AtALevelUp, WorldType.Restoring)]
    [InlineData(Moment.AtTheAngel, WorldType.Restoring)]
    [InlineData(Moment.AngelMet, WorldType.Continue)]
    public void A_killed_game_is_resumed_and_every_room_counts_once(Moment moment, WorldType resumedAs)
    {
        Begin();
        Player.FightUntil(() => HasCome(moment), seconds: 900);
        if (moment == Moment.Paused)
        {
            Player.Back();
            Player.See<PauseWindow>();
        }

        var offer = Player.Service<RandomAbilityModel>().Values;
        Kill();

        Resume();
        Assert.Equal(resumedAs, Player.World!.WorldType);
        if (moment is Moment.FirstChoice or Moment.AtALevelUp)
            Assert.Equal(offer, Player.See<LevelUpWindow>().Data!.Abilities);
        if (moment == Moment.AtTheAngel)
        {
            Player.FightUntil(Player.Sees<AngelWindow>);
            Assert.Equal(offer, Player.See<AngelWindow>().Data!.PassiveAbility);
        }

        WinTheRest();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_session_that_the_player_does_not_resume_is_paid(bool goesToBankFirst)
    {
        Begin();
        Player.FightUntil(() => HasCome(Moment.InARoom));
        Kill();

        Player.See(ScriptLocalization.SessionRestorePopup_Title);
        Player.Picture("Offer");
        if (goesToBankFirst)
            Player.Service<UIConfig>().GoToBank(TypeBankTab.Crystal);
        Player.Tap(ScriptLocalization.Cancel);
        Assert.Equal(2, AssertPaidOnce(Session.LastResult!).LevelsCompleted);
    }

    [Fact]
    public void The_room_that_was_interrupted_comes_again()
    {
        Begin();
        Player.FightUntil(() => HasCome(Moment.InARoom));
        var interrupted = Player.World!.MissionLevel;
        for (var i = 0; i < 3; i++)
        {
            Kill();
            Resume();
            Player.FightUntil(() => Player.World is { WorldType: WorldType.Default });
            Assert.Equal(interrupted, Player.World.MissionLevel);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_mission_goes_on_though_a_new_version_lacks_the_interrupted_room_or_the_one_before(bool isInterrupted)
    {
        Begin();
        Player.FightUntil(() => HasCome(Moment.InARoom));
        Player.Service<GameSessionModel>().Change(stored =>
        {
            if (isInterrupted)
                stored.CurrentMissionLevel.LevelId = stored.NextLevelId = 99;
            else
                stored.RestoreMissionLevel.LevelId = 99;
        });
        Kill();

        Resume();
        WinTheRest();
    }

    [Fact]
    public void A_battle_goes_on_and_is_paid_though_a_new_version_lacks_its_mission_the_companions_items_and_levels_of_the_heros()
    {
        Player.Start(Account.Ready.MissionDone(1, 4).Strong().Level(30).With(character =>
        {
            foreach (var item in character.Inventory.Items.OfType<EquipmentItemDto>())
                item.Level = 99;
        }));
        before = Player.OnServer;
        Player.StartMission(1, 51);
        Player.FightUntil(() => HasCome(Moment.InARoom));
        Player.Service<SessionBuddyModel>().Values =
            [new() { Id = 1, Weapon = new() { Id = 999, Level = 99 }, Armor = new() { Id = 10, Level = 99 }, Totem1 = new() { Id = 999, Level = 99 } }];
        Player.Kill();
        Server.Stop();
        Server.Settings.CampaignMissions.RemoveAll(row => row is { Chapter: 1, Mission: 51 });
        Server.Start();
        Player.Start();

        Resume();
        Player.PlayMission();
        Assert.True(AssertPaidOnce(Session.LastResult!).DidCompleteChapter);
    }

    [Theory]
    [InlineData(Moment.HeroDead)]
    [InlineData(Moment.BossDead)]
    [InlineData(Moment.BossRoomWon)]
    public void A_session_that_cannot_go_on_is_paid_at_the_next_start(Moment moment)
    {
        Begin();
        var isLost = moment == Moment.HeroDead;
        Player.FightUntil(() => HasCome(isLost ? Moment.InARoom : moment), seconds: 900);
        if (isLost)
        {
            Player.Die();
            Player.See<RevivePopup>();
        }

        var won = Session.AccumulativeSummary.BattlesCompleted;
        Kill();

        Player.Until(() => Session.IsNewGame);
        var result = AssertPaidOnce(Session.LastResult!);
        Assert.Equal((!isLost, isLost ? won : Mission.GetLevelCount()), (result.DidCompleteChapter, result.LevelsCompleted));
        Assert.Equal(isLost ? 0 : 1, result.BattleStatistics.KilledBosses);
    }

    [Fact]
    public void A_dead_boss_wins_the_mission_though_a_new_version_has_one_step_less()
    {
        Begin();
        Player.FightUntil(() => HasCome(Moment.BossDead), seconds: 900);
        Player.Service<GameSessionModel>().Change(stored => stored.CurrentMissionLevel.Step.Index++);
        Kill();

        Player.Until(() => Session.IsNewGame);
        Assert.True(AssertPaidOnce(Session.LastResult!).DidCompleteChapter);
    }

    [Fact]
    public void The_wheel_behind_a_dead_boss_is_not_lost_with_a_killed_game()
    {
        Player.Start(Account.Ready.Strong().MissionDone(1, 9).Level(30));
        Player.StartMission(1, 10);
        Player.FightUntil(() => HasCome(Moment.BossDead), seconds: 900);
        var spins = Session.AccumulativeSummary.WheelSpinCount;
        Kill();

        Player.Until(() => Session.IsNewGame);
        Assert.Equal(spins + 1, Session.LastResult!.WheelSpinCount);
        Player.Until(() => Deposit.DepositStorageIsEmpty);
        Player.ReturnToLobby();
        Player.CheckBalances();
    }

    [Fact]
    public void Who_leaves_after_the_wheel_behind_a_dead_boss_has_spun_it_once()
    {
        Player.Start(Account.Ready.Strong().MissionDone(1, 9).Level(30));
        Player.StartMission(1, 10);
        Player.FightUntil(() => HasCome(Moment.BossDead), seconds: 900);
        var spins = Session.AccumulativeSummary.WheelSpinCount;
        Player.FightUntil(() => Session.AccumulativeSummary.WheelSpinCount > spins && Player.Windows is []);
        Player.Back();
        Player.Tap(ScriptLocalization.SessionResult_Home);
        Player.Tap(ScriptLocalization.OK);
        Player.See<SessionResultWindow>();
        Assert.Equal((spins + 1, 1), (Session.LastResult!.WheelSpinCount, Session.LastResult.BattleStatistics.KilledBosses));
    }

    [Fact]
    public void Who_leaves_after_the_boss_has_fallen_has_won()
    {
        Begin();
        Player.FightUntil(() => HasCome(Moment.BossDead), seconds: 900);
        Player.Back();
        Player.Tap(ScriptLocalization.SessionResult_Home);
        Player.Tap(ScriptLocalization.OK);
        Assert.True(Player.See<SessionResultWindow>().Data!.FinishChapter);
        Player.See(ScriptLocalization.SessionResult_Won);
        Player.Picture("Won", after: 3);
        var result = AssertPaidOnce(Session.LastResult!);
        Assert.Equal(Mission.Steps.Sum(step => step.Coins) + result.WheelGold, result.Gold);
        Assert.Contains(Player.OnServer.Campaign.Missions, row => row is { Chapter: 1, Mission: 5 } && row.Level == Mission.GetLevelCount());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_leaves_without_meeting_the_peddler_behind_the_last_fight_has_won(bool isKilled)
    {
        Begin(mission: 3);
        Player.FightUntil(() => Player.Sees(ScriptLocalization.Greeting_peddler), seconds: 900);
        Player.Pass(1);
        var mission = Player.World!.MissionDescription;
        var beatenBefore = Session.AccumulativeSummary.BattleStatistics.KilledMonsters;
        if (isKilled)
        {
            Kill();
        }
        else
        {
            Player.Back();
            Player.Tap(ScriptLocalization.SessionResult_Home);
            Player.Tap(ScriptLocalization.OK);
        }

        Player.Until(() => Session.IsNewGame);
        var result = AssertPaidOnce(Session.LastResult!);
        Assert.Equal((true, mission.GetLevelCount()), (result.DidCompleteChapter, result.LevelsCompleted));
        Assert.Equal(mission.Steps.Sum(step => step.Coins), result.Gold);
        Assert.True(result.BattleStatistics.KilledMonsters > beatenBefore);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_game_that_is_killed_at_once_after_the_start_button_begins_the_mission_at_the_next_start(bool isAnswered)
    {
        Start();
        if (!isAnswered)
            Server.SetFaults(new { Path = "*/battle/begin", Kind = "DropAfter", Calls = 1000 });
        Player.Service<SessionStartController>().Start(new() { ChapterMission = new(ChapterId.Chapter1, ChapterType.Default, MissionId.Mission5) });
        Player.Until(() => isAnswered ? !Session.IsNewGame : Player.OnServer.Inventory.Energy < before.Inventory.Energy);
        Assert.Equal((isAnswered, null), (!Session.IsNewGame, Player.World));
        Player.Kill();
        Server.SetFaults(new { Path = "*/battle/begin", Status = 500, Calls = 1 });
        Player.Start();

        Resume();
        Assert.Equal(before.Inventory.Energy - Server.Settings.Constants.EnergyForBattle, Player.OnServer.Inventory.Energy);
        Assert.Equal(WorldType.Default, Player.World!.WorldType);
        WinTheRest();
    }

    [Fact]
    public void Who_asks_twice_for_a_battle_that_the_last_run_has_begun_sees_its_energy_taken_once()
    {
        Player.Start(Account.Ready.MissionDone(1, 4).Energy(100));
        Player.Expect(RandomJourneys.FaultMessages);
        Server.SetFaults(new { Path = "*/battle/begin", Kind = "DropAfter", Calls = 1000 });
        Player.Service<SessionStartController>().Start(new() { ChapterMission = new(ChapterId.Chapter1, ChapterType.Default, MissionId.Mission5) });
        Player.Until(() => Player.OnServer.Inventory.Energy < 100);
        Player.Kill();

        // The answer to the second question comes when the battle has been given up.
        Server.SetFaults(new { Path = "*/battle/begin", Kind = "Delay", Calls = 1 }, new { Path = "*/battle/begin", Kind = "Nonsense", Calls = 1 });
        Player.Launch();
        Player.Until(Player.Sees<MainMenu>);
        for (var i = 0; i < 2; i++)
            Player.Service<MissionLauncher>().Start(ChapterId.Chapter1, MissionId.Mission5);
        Player.Tap(ScriptLocalization.Cancel);
        Player.Pass(10);
        Assert.Equal(Player.OnServer.Inventory.Energy, Player.Service<UserModel>().Energy.Current);
    }

    [Fact]
    public void An_ability_is_kept_though_the_game_is_killed_while_the_wheel_turns()
    {
        Begin();
        Player.FightUntil(() => HasCome(Moment.InARoom));
        RouletteItemDescription[] items = [new() { Type = RouletteItemType.Ability, Count = 1 }];
        Player.Service<UIConfig>().WheelInLocationWindow.Open(new(new() { Type = RouletteType.Start, Items = items }, advertisingWheel: false));
        var count = Learnt.Count;
        Player.Tap(ScriptLocalization.Wheel_Spin);
        Assert.True(Player.See<BonusWheel>().IsRotate);
        Kill();

        Resume();
        Assert.Equal(count + 1, Learnt.Count);
    }

    [Fact]
    public void A_revival_is_kept_though_the_game_is_killed_at_once()
    {
        Begin();
        Player.FightUntil(() => HasCome(Moment.InARoom));
        Player.Die();
        Player.See<RevivePopup>();
        Player.Tap(ScriptLocalization.Revive_GetUp);
        Player.Until(() => Player.OnServer.Inventory.Crystal < before.Inventory.Crystal);
        Kill();

        Resume();
        var health = Player.Service<SessionHealthController>();
        Assert.Equal(health.TotalHealth, health.Health);
        Assert.Equal(Player.OnServer.Inventory.Crystal, Player.Service<UserModel>().Crystal.Current);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_leaves_the_result_before_its_bar_is_full_is_told_of_the_new_level_next(bool isKilled)
    {
        var almostLevel5 = Server.Settings.Levelups.First(row => row.Level == 5).CumulativeXp - 1;
        Player.Start(Account.Ready.Strong().Level(4).With(character => character.Xp = almostLevel5));
        Player.StartMission(1, 1);
        Player.PlayMission();
        Player.See<SessionResultWindow>();
        if (isKilled)
            Kill();
        else
            Player.Back();

        Assert.Equal("5", Player.See<PlayerLevelUpWindow>().LevelNumberText);
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.Until(() => Player.CanTap(ScriptLocalization.Button_Watch));
        Player.Tap(ScriptLocalization.Button_NoThanks);
        Player.ReturnToLobby();
        Player.Restart();
        Assert.False(Player.Sees<PlayerLevelUpWindow>());
    }

    void Resume()
    {
        Player.See(ScriptLocalization.SessionRestorePopup_Title);
        Player.Tap(ScriptLocalization.OK);
        Player.Until(() => Player.World != null);
        Player.WaitUntilLoaded();
    }

    bool HasCome(Moment moment)
    {
        var level = Session.GetGameSession().CurrentMissionLevel;
        var isWon = Session.Handler is { IsFinished: true };
        return moment switch
        {
            Moment.FirstChoice => Player.Sees<LevelUpWindow>(),
            Moment.InARoom or Moment.Paused => level.Step.Index == 2 && Player.World is { Control.IsPlaying: true },
            Moment.RoomWon => level.Step.Index == 4 && isWon && !Session.IsTerminating,
            Moment.BetweenRooms => level.Step.Index == 3 && Session.IsTerminating,
            Moment.AtTheWheel => Player.Sees<WheelInLocationWindow>(),
            Moment.WheelSpun => Session.AccumulativeSummary.WheelSpinCount > 0,
            Moment.AtALevelUp => isWon && Player.Sees<LevelUpWindow>(),
            Moment.AtTheAngel => Player.Sees<AngelWindow>(),
            Moment.AngelMet => Session.ChapterCategory == ChapterStepCategory.Angels && level.NpcInteracted,
            Moment.BossDead => Session.GetGameSession().BossWasKilled,
            _ => Session.ChapterCategory == ChapterStepCategory.Boss && isWon,
        };
    }
}
