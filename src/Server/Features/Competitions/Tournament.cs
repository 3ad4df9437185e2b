using Server.Storage;
using Settings.Game;

namespace Server.Features.Competitions;

/// <summary>
/// The sides of one league that play against each other in one edition, for the length of a unit of work. A bracket is a knockout of eight: the losers of
/// the first round are out, and those of the second play for the third place.
/// </summary>
sealed class Tournament(UnitOfWork work, TournamentState state, Edition edition, string? stored) : IEntity
{
    public UnitOfWork Work => work;
    public TournamentState State => state;
    public Edition Edition => edition;
    public IEnumerable<CompetitionMilestone> Milestones => edition.Rules.Milestones[state.League];
    public bool IsDecided => state.Ranking.Count > 0;

    public Side? FindSide(ObjectId id) => state.Sides.Find(side => side.Id == id);

    /// <summary>Empty for a round that has not been reached.</summary>
    public List<Pair> PairsOf(int stage) => state.Bracket.ElementAtOrDefault(stage - edition.Rules.FirstRound) ?? [];

    public bool Plays(ObjectId side, int stage) =>
        edition.Rules.IsRound(stage) && (!edition.Competition.IsKnockout || PairsOf(stage).Exists(pair => pair.First == side || pair.Second == side));

    public Score ScoreOf(Side side, int stage) => Score.Sum(side.Entrants.Select(entrant => ScoreOf(side, entrant, stage)));

    public Score ScoreOf(Side side, Entrant entrant, int stage) =>
        !Plays(side.Id, stage) ? default
        : entrant.Targets is { } targets ? MadeUpScores.At(work.Now, edition, stage, entrant.Id, targets[stage - edition.Rules.FirstRound])
        : work.ReadScore(edition, entrant.Id, stage);

    /// <summary>The best first; of two with equal points, the one who had them first.</summary>
    public List<(ObjectId Side, Score Score)> Rank(IEnumerable<ObjectId> sides, int stage) =>
    [
        .. sides.Select(id => (Side: id, Score: ScoreOf(FindSide(id)!, stage))).OrderByDescending(row => row.Score.Points).ThenBy(row => row.Score.Reached),
    ];

    /// <summary>From 1; 0 until the tournament is decided.</summary>
    public int PlaceOf(ObjectId side) => state.Ranking.IndexOf(side) + 1;

    public PlaceReward? RewardOf(ObjectId side) => edition.Rules.Rewards[state.League].FirstOrDefault(reward => reward.Covers(PlaceOf(side)));

    /// <summary>Names the winners of the oldest open round, and pairs the next one or fixes the places. Returns that round's stage.</summary>
    public int SettleRound()
    {
        var stage = edition.Rules.FirstRound + state.SettledRounds++;
        if (!edition.Competition.IsKnockout)
        {
            state.Ranking = Rank(state.Sides.Select(side => side.Id), stage).ConvertAll(row => row.Side);
            return stage;
        }

        var pairs = PairsOf(stage);
        foreach (var pair in pairs)
            pair.Winner = Rank([pair.First, pair.Second], stage)[0].Side;

        var winners = pairs.Select(pair => pair.Winner);
        if (state.SettledRounds == 1)
            AddRound(winners);
        else if (state.SettledRounds == 2)
            AddRound(winners.Concat(pairs.Select(pair => pair.Loser())));
        else
            state.Ranking = [.. pairs.SelectMany(pair => (ObjectId[])[pair.Winner, pair.Loser()]), .. RankFirstLosers()];
        return stage;
    }

    public void AddRound(IEnumerable<ObjectId> sides) => state.Bracket.Add([.. sides.Chunk(2).Select(two => new Pair(two[0], two[1]))]);

    public void Save()
    {
        var text = StoredJson.Write(state);
        if (text == stored)
            return;

        work.Database.Write("UPDATE tournaments SET content = $2 WHERE id = $1", state.Id, text);
        stored = text;
    }

    IEnumerable<ObjectId> RankFirstLosers() => Rank(state.Bracket[0].Select(pair => pair.Loser()), edition.Rules.FirstRound).Select(row => row.Side);
}
