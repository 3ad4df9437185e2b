using Game.UI.Views;
using Settings.Game;
using Simulation;

namespace Journeys.Tests;

/// <summary>
/// A new account, played through the screens alone with two visits a day. As a test it ends after the tutorials; by hand,
/// <c>CAREER_CHAPTERS=3</c> plays to the end of that chapter.
/// </summary>
public class CareerJourneys : Journey
{
    const int MostVisits = 40;

    static readonly TimeSpan BetweenVisits = TimeSpan.FromHours(12);

    readonly int chapters = int.Parse(Environment.GetEnvironmentVariable("CAREER_CHAPTERS") ?? "0");

    [Fact]
    public void A_new_player_comes_through_the_tutorials_and_the_chapters_with_the_servers_balances()
    {
        Player.GetsCalendarAtStart = Player.GetsGiftsAtStart = Player.GetsOffersAtStart = Player.GetsAnnouncements = true;
        Player.StartFirstTime(Account.New);
        var shopper = new ThriftyPlayer(Player);
        for (var visit = 1; ; visit++)
        {
            Assert.True(visit <= MostVisits, "The campaign can't be won in time.");
            shopper.MakeTheRounds();
            var dungeonsTried = new HashSet<(int, int)>();
            while ((OpenDungeons().Except(dungeonsTried).Cast<(int, int)?>().FirstOrDefault() ?? NextMission()) is { } mission && HasEnergy)
            {
                if (NextMission() != mission)
                    dungeonsTried.Add(mission);
                Play(mission);
                shopper.MakeTheRounds();
                var character = Player.OnServer;
                Console.Error.WriteLine(
                    $"Visit {visit}: {mission} {(IsWon(mission) ? "won" : "lost")}; "
                        + $"level {character.Level}, power {character.Power}, gold {character.Inventory.Gold}");
            }

            if (NextMission() == null)
                return;

            Player.Quit();
            Server.MoveClock(BetweenVisits);
            Player.Start();
        }
    }

    bool HasEnergy => Player.OnServer.Inventory.Energy >= Server.Settings.Constants.EnergyForBattle;

    (int Chapter, int Mission)? NextMission() => Unwon(MissionType.Campaign).Cast<(int, int)?>().Min();

    /// <summary>
    /// The open dungeons of the chapter that the lobby shows. They are harder than the missions beside them, so each is tried once a visit.
    /// </summary>
    IEnumerable<(int Chapter, int Mission)> OpenDungeons() => Unwon(MissionType.Dungeon).Where(dungeon =>
        dungeon.Chapter == NextMission()?.Chapter
        && Server.Settings.GetCampaignParentDescriptor(dungeon.Chapter, dungeon.Mission) is { } parent && IsWon((parent.Chapter, parent.Mission)));

    IEnumerable<(int Chapter, int Mission)> Unwon(MissionType type) => Server.Settings.CampaignMissions
        .Where(row => row.Type == type && row.Chapter >= 1 && row.Chapter <= chapters)
        .Select(row => (row.Chapter, row.Mission))
        .Where(mission => !IsWon(mission));

    bool IsWon((int Chapter, int Mission) mission) => Player.OnServer.Campaign.Missions.Exists(record => (record.Chapter, record.Mission) == mission
        && record.Level >= Server.Settings.CampaignMissions.First(row => (row.Chapter, row.Mission) == mission).NumberOfLevels);

    /// <summary>Takes the abilities that an average player likes, and gives up where the hero falls.</summary>
    void Play((int Chapter, int Mission) mission)
    {
        Player.GoTo(MenuPageType.Stage);
        Player.Tap("Play button");
        var campaign = Player.Service<UserCampaignController>();
        if (((int)campaign.CurrentChapterId, (int)campaign.CurrentMissionId) != mission)
        {
            // A dungeon that has just opened is selected in place of the mission.
            Player.ReturnToLobby();
            Player.TapMission(mission.Chapter, mission.Mission);
        }

        Player.Until(() => Player.World != null || Player.CanTap("Start"));
        if (Player.World == null)
            Player.Tap("Start");
        Player.Until(() => Player.World != null);
        while (true)
        {
            Player.FightUntil(() => Player.Session.IsNewGame || Player.Windows is [.., { View: LevelUpWindow or RevivePopup }], seconds: 1200);
            if (Player.Windows is not [.., { View: LevelUpWindow window }])
                break;

            // A tap before the reels stand takes nothing, and the next round taps again.
            Player.Tap($"{PerkChoice.Of(window.Data!.Abilities)}");
            Player.Pass(1);
        }
    }
}
