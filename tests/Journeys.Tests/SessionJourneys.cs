using System.Numerics;
using Game.Descriptions;
using Game.Sessions;
using Game.UI;
using Game.UI.Views;
using Game.Utils.ExtensionMethods;
using Game.Worlds;
using Game.Worlds.Components;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Roulette;
using Shared.Types;
using static Kalvo.Engine.Inputs.DebugActionInput;

namespace Journeys.Tests;

/// <summary>A mission from its start to its reward, with all that can come between: deaths, killed programs and failing servers.</summary>
public class SessionJourneys : Journey
{
    const string Complete = "*/battle/complete";

    readonly List<SessionResult> deposits = [];
    CharacterDto before = null!;

    GameSessionController Session => Player.Session;
    IReadOnlyList<PlayerPassiveAbility> Learnt => Player.Service<WorldPassiveAbilityController>().GetPlayerSessionPassiveAbility();
    ServerAuthorizationModel Authorization => Player.Service<ServerAuthorizationModel>();
    SessionLootDepositController Deposit => Player.Service<SessionLootDepositController>();
    MissionDescription Mission => Player.Service<GDDescriptions>().GetMissionDescription(new(ChapterId.Chapter1, ChapterType.Default, MissionId.Mission5))!;

    [Fact]
    public void A_mission_is_won_and_paid()
    {
        Begin();
        Assert.Equal(before.Inventory.Energy - Server.Settings.Constants.EnergyForBattle, Player.OnServer.Inventory.Energy);

        var result = WinTheRest();
        Assert.Equal(1, result.BattleStatistics.KilledBosses);
        Assert.Equal([result], deposits);
    }

    [Fact]
    public void A_game_that_is_killed_in_the_result_window_has_been_paid()
    {
        Begin(mission: 1);
        Player.PlayMission();
        Player.See<SessionResultWindow>();
        var result = Session.LastResult!;
        Kill();

        AssertPaidOnce(result);
        Assert.False(Player.Sees<InfoPopup>() || Player.Sees<SessionResultWindow>());
    }

    [Fact]
    public void A_second_wish_to_play_costs_nothing_and_neither_does_one_without_energy()
    {
        Player.Start(Account.Ready.Energy(Server.Settings.Constants.EnergyForBattle));
        var start = Player.Service<SessionStartController>();
        var proposals = 0;
        start.OnEnergyPropose.Subscribe(start.Lifetime, () => proposals++);
        start.Start(new() { ChapterMission = MissionLevel.Default.ChapterMission });
        Player.StartMission(1, 1);
        Assert.Equal((0, 0), (Player.OnServer.Inventory.Energy, proposals));

        Session.KillSession(GameTerminatingType.FromMenu);
        Player.WaitUntilLoaded();
        start.Start(new() { ChapterMission = MissionLevel.Default.ChapterMission });
        Assert.Equal((false, 1), (start.IsSessionStarted, proposals));
        Assert.Empty(Sight.All<LevelEnvironmentComponent>());
    }

    [Fact]
    public void A_hero_who_dies_under_a_dragging_finger_is_revived_and_walks_on()
    {
        Begin(mission: 1);
        Player.FightUntil(() => !Player.Service<SessionLevelController>().CanApplyLevelUp && Player.World!.Control.IsPlaying);
        var down = ScriptedPlayer.Pixel(0.5f, 0.8f);
        Player.Hold(down);
        Player.Hold(down + new Vector2(0, 40));
        Player.Die();
        Player.Release(down);

        var popup = Player.See<RevivePopup>();
        popup.Data!.SuccessfulReviveEvent!();
        popup.CloseSelf();
        Player.SeeNo<RevivePopup>();
        var health = Player.Service<SessionHealthController>();
        Player.Until(() => health.Health == health.TotalHealth);
        Player.Cheat(DebugAction.DieAll);
        Player.PlayMission();
        Assert.True(AssertPaidOnce(Session.LastResult!).DidCompleteChapter);
    }

    public enum Moment { FirstChoice, InARoom, Paused, RoomWon, BetweenRooms, AtTheWheel, WheelSpun, AtALevelUp, AtTheAngel, AngelMet, HeroDead, BossDead, BossRoomWon }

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
    [InlineData(Moment.HeroDead)]
    [InlineData(Moment.BossDead)]
    [InlineData(Moment.BossRoomWon)]
    public void A_session_that_cannot_go_on_is_paid_at_the_next_start(Moment moment)
    {
        Begin();
        var isLost = moment == Moment.HeroDead;
        Player.FightUntil(() => HasCome(isLost ? Moment.InARoom : moment), seconds: 900);
        if (isLost)
            Player.Die();
        if (isLost)
            Player.See<RevivePopup>();
        var won = Session.AccumulativeSummary.BattlesCompleted;
        Kill();

        Player.Until(() => Session.IsNewGame);
        var result = AssertPaidOnce(Session.LastResult!);
        Assert.Equal((!isLost, isLost ? won : Mission.GetLevelCount()), (result.DidCompleteChapter, result.LevelsCompleted));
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
    public void A_game_that_is_killed_at_once_after_the_start_button_begins_the_mission_at_the_next_start(bool isAnswered)
    {
        Start();
        if (!isAnswered)
            Server.SetFaults(new { Path = "*/battle/begin", Kind = "DropAfter", Calls = 1000 });
        Player.Service<SessionStartController>().Start(new() { ChapterMission = new(ChapterId.Chapter1, ChapterType.Default, MissionId.Mission5) });
        Player.Until(() => isAnswered ? !Session.IsNewGame : Player.OnServer.Inventory.Energy < before.Inventory.Energy);
        Assert.Equal((isAnswered, null), (!Session.IsNewGame, Player.World));
        Player.Kill();
        Server.SetFaults();
        Player.Start();

        Resume();
        Assert.Equal(before.Inventory.Energy - Server.Settings.Constants.EnergyForBattle, Player.OnServer.Inventory.Energy);
        Assert.Equal(WorldType.Default, Player.World!.WorldType);
        WinTheRest();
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

    [Theory]
    [InlineData("DropBefore")]
    [InlineData("DropAfter")]
    public void A_result_whose_answer_never_came_is_paid_once_after_a_restart(string fault)
    {
        Begin();
        Player.FightUntil(() => HasCome(Moment.InARoom));
        Server.SetFaults(new { Path = Complete, Kind = fault, Calls = 1000 });
        Session.KillSession(GameTerminatingType.FromMenu);
        var result = Session.LastResult!;
        Player.Frames(3);
        Player.Kill();

        Server.SetFaults();
        Player.Start();
        AssertPaidOnce(result);
        Player.Restart();
        AssertPaidOnce(result);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_server_that_answers_504_pays_later_what_was_credited_here(bool restarts)
    {
        Begin();
        Player.FightUntil(() => HasCome(Moment.InARoom));
        Server.SetFaults(new { Path = Complete, Status = 504, Calls = 1000 });
        Session.KillSession(GameTerminatingType.FromMenu);
        var result = Session.LastResult!;
        Player.Until(() => deposits.Count > 0);
        Player.Pass(10);
        Assert.False(Deposit.DepositStorageIsEmpty);
        Assert.Single(deposits);
        Assert.Equal(before.Inventory.Gold + result.Gold, Player.Service<UserModel>().Gold.Current);

        Server.SetFaults();
        if (restarts)
            Kill();
        AssertPaidOnce(result);
    }

    [Fact]
    public void A_server_that_is_gone_for_a_while_pays_when_it_is_back()
    {
        Begin();
        Server.Stop();
        Player.FightUntil(() => HasCome(Moment.InARoom));
        Session.KillSession(GameTerminatingType.FromMenu);
        var result = Session.LastResult!;
        Player.See(ScriptLocalization.retry);

        Server.Start();
        Player.Tap(ScriptLocalization.retry);
        AssertPaidOnce(result);
    }

    [Fact]
    public void A_result_that_the_server_cannot_take_is_sent_again_and_shown_in_the_lobby()
    {
        Begin(mission: 1);
        Server.SetFaults(new { Path = Complete, Status = 500, Calls = 3 });
        Player.PlayMission();
        Player.See<MainMenu>();
        Player.See(ScriptLocalization.SessionResult_Delayed);
        Assert.Empty(deposits);

        Player.See<SessionResultWindow>();
        Assert.Equal(deposits, [AssertPaidOnce(Session.LastResult!)]);
    }

    [Fact]
    public void A_result_that_is_refused_for_good_is_told_once_and_holds_nothing_up()
    {
        Begin(mission: 1);
        Server.SetFaults(new { Path = Complete, Code = 2, Calls = 1 });
        Player.PlayMission();
        Player.See(ScriptLocalization.SessionResult_Refused);
        Player.Picture("Refused");
        Assert.True(Deposit.DepositStorageIsEmpty && Player.Service<UserEnergyController>().CanTakeServerEnergy);

        Player.Tap(ScriptLocalization.OK);
        Player.Restart();
        Assert.False(Player.Sees(ScriptLocalization.SessionResult_Refused));
        Assert.Equal(before.Inventory.Gold, Player.OnServer.Inventory.Gold);
    }

    [Fact]
    public void A_result_waits_for_the_account_that_fought()
    {
        Begin();
        Player.FightUntil(() => HasCome(Moment.InARoom));
        Server.SetFaults(new { Path = Complete, Status = 500, Calls = 1000 });
        Session.KillSession(GameTerminatingType.FromMenu);
        var result = Session.LastResult!;
        Player.Until(() => Player.Sees<MainMenu>());
        var own = Account();
        Player.SwitchDevice("second");
        Player.Start(Journeys.Account.Ready);
        var other = Account();

        Player.SwitchDevice("first");
        PlayAs(other);
        Server.SetFaults();
        Player.Pass(5);
        Assert.True(Deposit.DepositStorageIsEmpty);
        Assert.Equal(before.Inventory.Gold, Player.OnServer.Inventory.Gold);
        PlayAs(own);
        AssertPaidOnce(result);

        (ObjectId Id, string Secret) Account() => (Authorization.AccountId.Current, Authorization.Secret.Current);

        void PlayAs((ObjectId Id, string Secret) account)
        {
            Player.Start();
            (Authorization.AccountId.Current, Authorization.Secret.Current) = account;
            Player.Restart();
        }
    }

    void Start()
    {
        Player.Start(Account.Ready.Strong().MissionDone(1, 4).Level(30).Crystals(100));
        before = Player.OnServer;
        Deposit.OnDeposit.Subscribe(Deposit.Lifetime, (result, _) => deposits.Add(result));
    }

    /// <summary>The account is far enough from its next level that a mission brings no reward for one.</summary>
    void Begin(int mission = 5)
    {
        Start();
        Player.StartMission(1, mission);
    }

    /// <summary>Each room, with its coins and its level-up, must have counted once.</summary>
    SessionResult WinTheRest()
    {
        Player.PlayMission();
        var result = AssertPaidOnce(Session.LastResult!);
        Assert.True(result.DidCompleteChapter);
        Assert.Equal(Mission.GetLevelCount(), result.LevelsCompleted);
        Assert.Equal(Mission.Steps.Sum(step => step.Coins) + result.WheelGold, result.Gold);
        Assert.Equal(1 + Mission.Steps.Sum(step => step.LevelUp), result.CharacterLevel);
        return result;
    }

    void Kill()
    {
        Player.Kill();
        Player.Start();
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

    /// <summary>The server has added the result to what it held before the mission, and the client shows the same.</summary>
    SessionResult AssertPaidOnce(SessionResult result)
    {
        Player.Until(() => Deposit.DepositStorageIsEmpty, seconds: 90);
        Player.Pass(1);
        var (server, user) = (Player.OnServer, Player.Service<UserModel>());
        Assert.True(result.Gold > 0);
        Assert.Equal((before.Inventory.Gold + result.Gold, before.Xp + result.Experience), (server.Inventory.Gold, server.Xp));
        Assert.Equal((server.Inventory.Gold, server.Inventory.Crystal, server.Xp), (user.Gold.Current, user.Crystal.Current, user.Experience.Current));
        Assert.Equal(server.Inventory.Items.OfType<EquipmentItemDto>().Count(), Player.Service<UserEquipmentController>().Equipments.Count());
        Assert.True(Session.IsNewGame);
        return result;
    }
}
