using Game.Sessions;
using Game.UI.Views;
using Game.Worlds;
using static Kalvo.Engine.Inputs.DebugActionInput;

namespace Journeys.Tests;

public class RunReportJourneys : ReportJourney
{
    [Fact]
    public void A_won_mission_is_told_room_by_room_and_adds_up_to_its_result()
    {
        Player.Start(Account.Ready.Strong().MissionDone(1, 4));
        var goldBefore = Player.OnServer.Inventory.Gold;
        var reports = Player.ReportsDuring(() =>
        {
            Player.StartMission(1, 5);
            Player.PlayMission();
            Player.See<SessionResultWindow>();
        });
        var result = Player.Session.LastResult!;
        var (start, finish) = (Assert.Single(reports.Named("StartRun")), Assert.Single(reports.Named("FinishRun")));
        var rooms = reports.Named("RunRoomInfo");

        Assert.Equal("1 5 1 -1 -1 0", start.Values("LocationId", "MissionsId", "Runnumber", "ClanID", "AddPower", "Interface"));
        Assert.Matches(@"^Epic_Weapon_\w+_\d+ $", start.Values("WeaponSlot", "LeftPetSlot"));
        Assert.Equal(
            Enumerable.Range(0, result.LevelsCompleted + rooms.Count(room => room["RoomName"].StartsWith("Roulette"))),
            rooms.Select(room => (int)room.Number("RoomNumber")));
        Assert.All(rooms, room => Assert.Equal(start["HealthPoint"], room["MaxHealth"]));
        Assert.StartsWith("Boss", rooms[^1]["RoomName"]);
        Assert.Equal($"-1 -1 0 {result.Gold} {goldBefore + result.Gold}",
            finish.Values("RoomNumber", "ResurrectedOnStr", "IsLeft", "GoldAmount", "GoldBalance"));
        Assert.Equal(rooms.Sum(room => room.Number("UserDamage")), finish.Number("UserDamage"));
        Assert.NotEqual(0, finish.Number("UserDamage"));
        Assert.Equal(result.CharacterLevel, finish["Perks"].Split('_').Count(perk => perk[0] == 'L'));
        Assert.Equal(
            Player.OnServer.Inventory.Gold - goldBefore,
            reports.Named(Movement).Where(report => report["ProductType"] == "Gold").Sum(report => report.Number("ProductAmount")));
    }

    [Fact]
    public void A_revival_is_paid_and_booked_as_healing_and_giving_up_is_told()
    {
        Player.Start(Account.Ready.Strong().Crystals(500));
        var health = Player.Service<SessionHealthController>();
        var room = 0;
        var reports = Player.ReportsDuring(() =>
        {
            Player.StartMission(1, 1);
            FightIntoRoom(1);
            room = Player.Session.LevelNumber;
            Player.Die();
            Player.Tap(ScriptLocalization.Revive_GetUp);
            Player.Until(() => health.IsAlive);
            Player.Cheat(DebugAction.DieAll);
            FightIntoRoom(room + 1);
            Player.FightUntil(() => Player.InWorld<WorldAnalyticController>().PlayerDamages.Length > 0);
            Player.Session.KillSession(GameTerminatingType.FromMenu);
        });

        var fullHealth = reports.Named("StartRun")[0]["HealthPoint"];
        var revival = Assert.Single(reports.Named("RunHeal"), heal => heal["HealType"] == "Ressurect");
        Assert.Equal($"{room} {fullHealth}", revival.Values("RoomNumber", "TotalHeal"));
        Assert.Equal(fullHealth, reports.Named("RunRoomInfo")[room]["RessurectHp"]);
        Assert.Equal($"{room} 1", reports.Named("FinishRun")[0].Values("ResurrectedOnStr", "IsLeft"));
        Assert.True(reports.Named("FinishRun")[0].Number("UserDamage") > reports.Named("RunRoomInfo").Sum(it => it.Number("UserDamage")),
            "The last room counts too.");
        Assert.Contains($"spend {500 - Player.OnServer.Inventory.Crystal} Gems revive", Movements(reports));
        AssertKeys(
            reports, "RunHeal", "RoomNumber|StageId|TotalHeal|MaxHealth|RunNumber|AccountLevel|UserPower",
            "WorldId|MissionsId|RoomName|HealType|PerksId|TalentsLevelid");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void A_resumed_run_is_not_counted_or_paid_again_and_keeps_its_perks(int room)
    {
        Player.Start(Account.Ready.Strong());
        var before = Player.ReportsDuring(() =>
        {
            Player.StartMission(1, 1);
            FightIntoRoom(room);
        });
        var perks = Platform.Preferences.Plain.GetText("AnalyticsAbilities");
        Player.Kill();
        Player.Start();
        var after = Player.ReportsDuring(() =>
        {
            Player.Tap(ScriptLocalization.OK);
            Player.Until(() => Player.World != null);
            Player.PlayMission();
        });

        var finish = Assert.Single(after.Named("FinishRun"));
        Assert.Empty(after.Named("StartRun"));
        Assert.DoesNotContain(Movements(after), movement => movement.StartsWith("spend"));
        Assert.Equal("1", finish["Runnumber"]);
        Assert.NotEmpty(perks);
        Assert.StartsWith(perks, finish["Perks"]);
        Assert.Distinct(before.Concat(after).Named("RunRoomInfo").Select(report => report["RoomNumber"]));
    }

    void FightIntoRoom(int room) => Player.FightUntil(() => Player.Session.LevelNumber >= room && Player.Session.Handler is { IsFinished: false }
        && Player.World is { Control.IsPlaying: true } && !Player.Service<SessionLevelController>().CanApplyLevelUp);
}
