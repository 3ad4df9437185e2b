using Server.Storage;

namespace Server.Features.Competitions;

/// <summary>Gets tournaments into a unit of work, and out of the database.</summary>
static class TournamentLookup
{
    public static Competition CompetitionOf(this UnitOfWork work, CompetitionType type) => work.Context.Competitions[(int)type];

    /// <summary>The tournament into which a clan or a character was drawn; null for none.</summary>
    public static Tournament? FindTournament(this UnitOfWork work, Edition edition, ObjectId side) =>
        work.Database.Read("SELECT tournament FROM tournament_sides WHERE edition = $1 AND side = $2", edition.Id, side) is string id
            ? work.Load(ObjectId.Parse(id))
            : null;

    public static List<Tournament> AllTournaments(this UnitOfWork work, CompetitionType type) =>
        work.Database.ReadAll("SELECT id FROM tournaments WHERE type = $1 ORDER BY rowid", row => row.Id(0), type).ConvertAll(work.Load);

    public static Tournament AddTournament(this UnitOfWork work, Edition edition, LeagueType league, List<Side> sides)
    {
        var state = new TournamentState
        {
            Id = ObjectId.New(), Type = edition.Competition.Type, Key = edition.Rules.Key, Begin = edition.Begin, League = league, Sides = sides,
        };
        work.Database.Write("INSERT INTO tournaments (id, type, content) VALUES ($1, $2, '{}')", state.Id, state.Type);
        foreach (var side in sides)
            work.Database.Write("INSERT INTO tournament_sides (edition, side, tournament) VALUES ($1, $2, $3)", edition.Id, side.Id, state.Id);
        return work.Add(state.Id, new Tournament(work, state, edition, stored: null));
    }

    public static void Delete(this Tournament tournament)
    {
        tournament.Work.Database.Write("DELETE FROM tournament_sides WHERE tournament = $1", tournament.State.Id);
        tournament.Work.Database.Write("DELETE FROM tournaments WHERE id = $1", tournament.State.Id);
    }

    static Tournament Load(this UnitOfWork work, ObjectId id) => work.Find(id, () =>
    {
        var stored = (string)work.Database.Read("SELECT content FROM tournaments WHERE id = $1", id)!;
        var state = StoredJson.Read<TournamentState>(stored);
        var competition = work.CompetitionOf(state.Type);

        // A tournament whose descriptor has left the settings goes on by the rules of another one.
        var rules = competition.Editions.FirstOrDefault(it => it.Key == state.Key) ?? competition.Editions[0];
        return new Tournament(work, state, new Edition(competition, rules, state.Begin), stored);
    })!;
}
