using System.Numerics;
using Game.Descriptions;
using Game.Sessions;
using Game.UI.Views;
using Game.Utils.ExtensionMethods;
using Game.Worlds;
using Game.Worlds.Components;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using static Kalvo.Engine.Inputs.DebugActionInput;

namespace Journeys.Tests;

/// <summary>A mission from its start to its reward, with all that can come between: deaths, killed programs and failing servers.</summary>
public partial class SessionJourneys : Journey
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
    public void A_part_of_a_room_that_fails_at_its_end_keeps_nobody_from_the_lobby()
    {
        Begin(mission: 1);
        Player.Expect("a part that fails");
        Player.World!.Lifetime.AddAction(() => throw new InvalidOperationException("a part that fails"));
        Session.Leave();
        Player.See<SessionResultWindow>();
        Player.WaitUntilLoaded();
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
        Player.Service<WorldPassiveAbilityController>().AddSessionPassiveAbility(PlayerPassiveAbility.HpBoost, TypePassiveAbility.LevelUp);
        var total = Player.Service<SessionHealthController>().TotalHealth;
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
        Player.Pass(0.5);
        Assert.Equal(total, health.TotalHealth);
        Player.PlayMission();
        Assert.True(AssertPaidOnce(Session.LastResult!).DidCompleteChapter);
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
