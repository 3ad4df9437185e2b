using Shared.Types.Enums;

namespace Game.Social;

/// <summary>A competition in which sides meet in pairs over three rounds.</summary>
public abstract class BracketController(string shownKey, NotifyFlags refreshFlags) : CompetitionController(shownKey, refreshFlags)
{
    public const int RoundCount = 3;

    /// <summary>From 0: the first until it has begun, and the last after the end.</summary>
    public int Round => Math.Clamp(Stage - (FinishedStage - RoundCount), 0, RoundCount - 1);

    /// <summary>Before there are pairs nobody has lost, except in the stage after the announcement, in which no side has its seat yet.</summary>
    public override bool IsMyClanLose => !HaveActiveTournament || Stage == 1 || (PairsOf(Round) != null && FindMe(Round) == null);

    public bool ActiveParticipantInTournament => !IsMyClanLose;

    /// <summary>None without a grid.</summary>
    public List<BracketPair>? PairsOf(int round) => Tournament?.Rounds.ElementAtOrDefault(round);

    public BracketSide? FindMe(int round) => PairsOf(round)?.SelectMany(pair => pair.Participants).FirstOrDefault(side => side.Id == MyId);

    public override long GetEarnedPoints() => HasBegun ? FindMe(Round)?.Points ?? 0 : 0;
}
