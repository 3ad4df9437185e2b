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
        var (lastRun, reached) = ReadClock(work);
        if (IsBack(work, lastRun, reached))
            return reached.AddTicks(1);
        if (lastRun == default)
            return competition.EditionAt(work.Now) is null ? null : work.Now;

        // Not stored, so that it follows a change of the settings.
        return competition.EditionAt(lastRun) is { } edition ? edition.EndOf(edition.StageAt(lastRun)).AddTicks(1) : null;
    }

    public void Run(UnitOfWork work)
    {
        var competition = work.CompetitionOf(type);
        var edition = competition.EditionAt(work.Now)!;
        var stage = edition.StageAt(work.Now);
        const string selectReal = "SELECT character FROM profiles WHERE character NOT IN (SELECT character FROM made_up_players)";
        var real = work.ReadProfiles(work.Database.ReadAll(selectReal, row => row.Id(0)));
        var present = real.FindAll(profile => (work.Now - profile.LastActivity).Duration() <= competition.RequiredActivity);

        // The clock was ahead once when this edition's draw was due, and nobody was there to be drawn.
        var matchmaking = edition.Rules.Matchmaking;
        var (lastRun, reached) = ReadClock(work);
        var isMissed = IsBack(work, lastRun, reached) && lastRun <= edition.StartOf(matchmaking)
            && !work.AllTournaments(type).Exists(it => it.Edition.Id == edition.Id);
        if (stage >= matchmaking && (isMissed || edition.StageAt(work.Now.AddTicks(-1)) < matchmaking))
        {
            work.ForgetDraw(edition);
            Matchmaking.Draw(work, edition, present.ConvertAll(profile => work.FindPlayer(profile.CharacterId)!));
        }

        var tournaments = work.AllTournaments(type).FindAll(it => it.Edition.Id == edition.Id || (it.Edition.Begin < edition.Begin && !it.State.IsClosed));
        foreach (var tournament in tournaments)
        {
            if (tournament.Edition.Id == edition.Id)
                Advance(tournament, stage);
            else
                tournament.Close();
        }

        work.ForgetOldTournaments(type);

        // A client that starts later asks by itself.
        var news = competition.Flags(stage == CompetitionRules.Upcoming ? NotifyFlags.CvcCreate : NotifyFlags.CvcUpdate);
        foreach (var profile in present.Where(profile => profile.OnlineStatus))
            work.Notify(profile.CharacterId, news);

        // Weeks in which nobody was here and nothing was at stake are skipped, up to the present stage.
        var latest = competition.EditionAt(work.Context.Now)!;
        var presentStage = latest.StartOf(latest.StageAt(work.Context.Now));
        var isIdle = present.Count == 0 && tournaments.Count == 0 && presentStage > work.Now;
        const string upsert = "INSERT INTO competition_clocks (type, last_run) VALUES ($1, $2) ON CONFLICT DO UPDATE SET last_run = $2";
        work.Database.Write(upsert, type, isIdle ? presentStage : work.Now);
    }

    (DateTime LastRun, DateTime Reached) ReadClock(UnitOfWork work) =>
        work.Database.ReadAll("SELECT last_run, reached FROM competition_clocks WHERE type = $1", row => (row.Time(0), row.Time(1)), type).SingleOrDefault();

    /// <summary>The clock had gone back, and the time from which it did so has come again.</summary>
    static bool IsBack(UnitOfWork work, DateTime lastRun, DateTime reached) => lastRun < reached && reached < work.Now;

    static void Advance(Tournament tournament, int stage)
    {
        tournament.ReturnTo(stage);
        tournament.SettleBefore(stage);
        foreach (var (_, entrant) in tournament.RealEntrants())
            tournament.Work.Notify(entrant.Id, tournament.Edition.Competition.Flags(NotifyFlags.CvcUpdate));
    }
}
