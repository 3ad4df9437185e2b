using Server.Storage;

namespace Server.Features.Competitions;

/// <summary>
/// One start with a wrong clock must not cost a tournament. A clock that was ahead has ended the running tournaments: they are kept for a while, with
/// their points, and go on when their time comes back. While the clock is behind, tournaments that begin later are left alone.
/// </summary>
static class TimeReturns
{
    const int KeptEditions = 4;

    /// <summary>Takes back what was settled of this stage and of later ones. Milestones that were paid stay paid.</summary>
    public static void ReturnTo(this Tournament tournament, int stage)
    {
        var state = tournament.State;
        var roundsBefore = Math.Max(stage - tournament.Edition.Rules.FirstRound, 0);
        state.IsClosed = false;
        if (state.SettledRounds <= roundsBefore)
            return;

        tournament.CountCups(-1);
        state.SettledRounds = roundsBefore;
        state.Ranking.Clear();
        state.Bracket = [.. state.Bracket.Take(roundsBefore + 1)];
        state.Bracket.LastOrDefault()?.ForEach(pair => pair.Winner = ObjectId.Empty);
        foreach (var (_, entrant) in tournament.RealEntrants())
            TakeBackNews(tournament, entrant);
    }

    /// <summary>To be called before an edition is drawn: it may have been drawn already while the clock was ahead.</summary>
    public static void ForgetDraw(this UnitOfWork work, Edition edition)
    {
        foreach (var tournament in work.AllTournaments(edition.Competition.Type).Where(tournament => tournament.Edition.Id == edition.Id))
            tournament.Delete();
    }

    /// <summary>Deletes what has ended so long ago that its time won't come back.</summary>
    public static void ForgetOldTournaments(this UnitOfWork work, CompetitionType type)
    {
        var ended = work.AllTournaments(type).Where(tournament => tournament.State.IsClosed).GroupBy(tournament => tournament.State.Begin);
        foreach (var tournament in ended.OrderByDescending(edition => edition.Key).Skip(KeptEditions).SelectMany(edition => edition))
            tournament.Delete();

        const string deletePoints = """
            DELETE FROM competition_points
            WHERE type = $1 AND edition NOT IN (SELECT DISTINCT edition FROM competition_points WHERE type = $1 ORDER BY edition DESC LIMIT $2)
            """;
        work.Database.Write(deletePoints, type, KeptEditions + 1);
    }

    /// <summary>Deletes the letters about an end that has not come yet. A prize that was claimed stays the player's.</summary>
    static void TakeBackNews(Tournament tournament, Entrant entrant)
    {
        var (work, competition) = (tournament.Work, tournament.Edition.Competition);
        var (end, prize) = (competition.Mail(MailType.CvcTournamentFinished), competition.Mail(MailType.CvcTournamentReward));
        foreach (var letter in work.ReadMail(entrant.Id).Where(it => it.CreatedOn > work.Now && !it.Claimed && (it.Type == end || it.Type == prize)))
        {
            work.DeleteMail(letter.Id);
            entrant.HasFinalReward &= letter.Type != prize;
        }
    }
}
