namespace Server.Features.Competitions;

/// <summary>
/// What is stored of a tournament as one text. The points of real players have a table of their own; those
/// of made-up ones follow from the clock.
/// </summary>
sealed class TournamentState
{
    public ObjectId Id { get; set; }
    public CompetitionType Type { get; set; }
    public int Key { get; set; }
    public DateTime Begin { get; set; }
    public LeagueType League { get; set; }
    public List<Side> Sides { get; set; } = [];

    /// <summary>The pairs of each round that has been reached; none on the ladder.</summary>
    public List<List<Pair>> Bracket { get; set; } = [];

    public int SettledRounds { get; set; }

    /// <summary>The sides, the winner first; empty until the last round is settled.</summary>
    public List<ObjectId> Ranking { get; set; } = [];

    /// <summary>Its week is over, and all that was left unclaimed has been sent: see <see cref="TimeReturns"/>.</summary>
    public bool IsClosed { get; set; }
}

/// <summary>A clan with those who were its members at the announcement, or a single player.</summary>
sealed record Side(ObjectId Id, List<Entrant> Entrants);

sealed class Entrant
{
    public ObjectId Id { get; set; }

    /// <summary>What a made-up player will have at the end of each round; null for a real one.</summary>
    public List<long>? Targets { get; set; }

    /// <summary>The milestones that were claimed, or whose reward waits for the letter.</summary>
    public List<PaidMilestone> Milestones { get; set; } = [];

    /// <summary>The indices of milestones that were not claimed in their round. They come as one letter.</summary>
    public List<int> Unclaimed { get; set; } = [];

    public bool HasFinalReward { get; set; }
}

sealed record PaidMilestone(int Stage, int Index);

sealed record Pair(ObjectId First, ObjectId Second)
{
    /// <summary>Empty until the round is settled.</summary>
    public ObjectId Winner { get; set; }

    public ObjectId Loser() => Winner == First ? Second : First;
}

/// <param name="Reached">When the last of the points were earned.</param>
readonly record struct Score(long Points, DateTime Reached)
{
    public static Score Sum(IEnumerable<Score> scores) =>
        scores.Aggregate(default(Score), (sum, score) => new(sum.Points + score.Points, score.Reached > sum.Reached ? score.Reached : sum.Reached));
}
