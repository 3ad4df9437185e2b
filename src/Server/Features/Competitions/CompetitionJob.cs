using Server.Jobs;
using Server.Players;
using Server.Storage;
using Settings.Game;

namespace Server.Features.Competitions;

/// <summary>Moves one competition on, in the first instant of each of its stages: draws, settles, closes, and tells those who are there.</summary>
sealed class CompetitionJob(CompetitionType type) : ITimedJob
{
    public DateTime? NextDue(UnitOfWork work)
    {
        var competition = work.CompetitionOf(type);
        if (work.Database.Read("SELECT last_run FROM competition_clocks WHERE type = $1", type) is not long ticks)
            return competition.EditionAt(work.Now) is null ? null : work.Now;

        // Not stored, so that it follows a change of the settings.
        var lastRun = new DateTime(ticks, DateTimeKind.Utc);
        return competition.EditionAt(lastRun) is { } edition ? edition.EndOf(edition.StageAt(lastRun)).AddTicks(1) : null;
    }

    public void Run(UnitOfWork work)
    {
        var competition = work.CompetitionOf(type);
        var edition = competition.EditionAt(work.Now)!;
        var stage = edition.StageAt(work.Now);
        const string selectReal = "SELECT character FROM profiles WHERE character NOT IN (SELECT character FROM made_up_players)";
        var real = work.ReadProfiles(work.Database.ReadAll(selectReal, row => row.Id(0)));
        var present = real.FindAll(profile => work.Now - profile.LastActivity <= competition.RequiredActivity);

        var matchmaking = edition.Rules.Matchmaking;
        if (stage >= matchmaking && edition.StageAt(work.Now.AddTicks(-1)) < matchmaking)
            Matchmaking.Draw(work, edition, present.ConvertAll(profile => work.FindPlayer(profile.CharacterId)!));

        var tournaments = work.AllTournaments(type);
        foreach (var tournament in tournaments)
        {
            if (tournament.Edition.Id == edition.Id)
                Advance(tournament, stage);
            else
                tournament.Close();
        }

        work.Database.Write("DELETE FROM competition_points WHERE type = $1 AND edition != $2", type, edition.Id);

        // A client that starts later asks by itself.
        var news = competition.Flags(stage == CompetitionRules.Upcoming ? NotifyFlags.CvcCreate : NotifyFlags.CvcUpdate);
        foreach (var profile in present.Where(profile => profile.OnlineStatus))
            work.Notify(profile.CharacterId, news);

        // Weeks in which nobody was here and nothing was at stake are skipped.
        var isIdle = present.Count == 0 && tournaments.Count == 0 && work.Context.Now > work.Now;
        work.Database.Write("INSERT OR REPLACE INTO competition_clocks (type, last_run) VALUES ($1, $2)", type, isIdle ? work.Context.Now : work.Now);
    }

    static void Advance(Tournament tournament, int stage)
    {
        tournament.SettleBefore(stage);
        foreach (var (_, entrant) in tournament.RealEntrants())
            tournament.Work.Notify(entrant.Id, tournament.Edition.Competition.Flags(NotifyFlags.CvcUpdate));
    }
}
