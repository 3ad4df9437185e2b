using Game.Sessions;
using Game.UI.Views;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Shared.Types;

namespace Journeys.Tests;

// The way of a result to the server, when that fails or refuses it.
public partial class SessionJourneys
{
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

    [Fact]
    public void A_victory_that_waits_for_the_server_stays_one_though_a_new_version_has_a_longer_mission_and_lacks_an_item()
    {
        Begin();
        Server.SetFaults(new { Path = Complete, Status = 500, Calls = 1000 });
        Player.PlayMission();
        var results = Player.Service<SessionResultStorage<SessionResult>>();
        var (id, result) = results.Single();
        result.LevelsCompleted--;
        result.Equipment = [.. result.Equipment, new() { ObjectId = ObjectId.New(), Id = 999, Type = EquipmentType.Weapon, Level = 1 }];
        results.UpdateElement(id, result.Clone());
        Player.Kill();

        Server.SetFaults();
        Player.Expect("Item will be ignored");
        Player.Start();
        Player.See<SessionResultWindow>();
        Player.Frames(300);
        Assert.Equal(Mission.GetLevelCount(), Player.OnServer.Campaign.Missions.Single(record => record is { Chapter: 1, Mission: 5 }).Level);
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

        Player.ReturnToLobby();
        Server.SetFaults();
        if (restarts)
            Kill();
        AssertPaidOnce(result);
        Assert.Equal(result.Experience, Player.See<SessionResultWindow>().Data!.StartExperience);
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

    /// <summary>It is sent again after two seconds: just before the lobby is left.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public void A_result_that_comes_when_the_next_battle_is_on_its_way_waits_for_the_lobby(double delay)
    {
        Begin(mission: 1);
        Server.SetFaults(new { Path = Complete, Status = 500, Calls = 1 });
        Player.PlayMission();
        Player.See(ScriptLocalization.SessionResult_Delayed);
        Server.SetFaults(new { Path = Complete, Kind = "Delay", Delay = TimeSpan.FromSeconds(delay), Calls = 1 });

        Player.Pass(1);
        Player.Service<SessionStartController>().Start(new() { ChapterMission = new(ChapterId.Chapter1, ChapterType.Default, MissionId.Mission2) });
        Player.Frames(5);
        Player.AwaitsAnswers = delay == 0;
        Player.Until(() => Player.World != null);
        Player.WaitUntilLoaded();
        Player.AwaitsAnswers = true;
        Player.Pass(1);
        Assert.Single(deposits);
        Assert.False(Player.Sees<SessionResultWindow>());

        Session.Leave();
        Player.Until(() => Sight.All<SessionResultWindow>().Exists(window => window.Data!.Output == deposits[0]));
        Player.ReturnToLobby();
        Player.CheckBalances();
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

    /// <summary>As after damage to its database, or when the log beside that is lost.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_was_fought_is_paid_by_a_server_that_has_gone_back_to_its_copy(bool isOver)
    {
        Start();
        Player.Kill();
        Server.Stop();
        var database = Path.Combine(Server.DataFolder, "accounts.db");
        var copy = File.ReadAllBytes(database);
        Server.Start();
        Player.Start();
        Player.StartMission(1, 5);
        Player.FightUntil(() => HasCome(Moment.InARoom));
        if (isOver)
        {
            Server.SetFaults(new { Path = Complete, Status = 500, Calls = 1000 });
            Session.KillSession(GameTerminatingType.FromMenu);
        }

        var result = Session.LastResult!;
        Player.Kill();
        Server.Stop();
        Server.SetFaults();
        File.WriteAllBytes(database, copy);
        Server.Start();
        Player.Start();
        if (isOver)
        {
            AssertPaidOnce(result);
            return;
        }

        Resume();
        WinTheRest();
        Assert.Equal(Session.LastResult!.Gold, Player.See<SessionResultWindow>().Data!.Output.Gold);
    }

    [Fact]
    public void A_result_that_the_server_does_not_know_is_not_shown_as_won()
    {
        Begin();
        Player.FightUntil(() => HasCome(Moment.InARoom));
        var options = Player.Service<SessionOptionsController>();
        options.SaveStartOptions(options.StartOptions with { BattleId = ObjectId.New() }, didStartOffline: false);
        Session.KillSession(GameTerminatingType.FromMenu);
        Player.See(ScriptLocalization.SessionResult_Refused);
        Player.Tap(ScriptLocalization.OK);
        Player.CheckBalances();
        Assert.Equal((before.Inventory.Gold, 0), (Player.OnServer.Inventory.Gold, deposits.Count));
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
}
