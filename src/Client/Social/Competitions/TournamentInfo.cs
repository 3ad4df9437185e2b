using Shared.Types;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>
/// What the tournament records of the three competitions have in common. Stages, milestones and places
/// are the numbers of their enumerations.
/// </summary>
/// <param name="Record">As the server sent it.</param>
public sealed record TournamentInfo(object Record, ObjectId Id, DateTime BeginTime, LeagueType League, bool IsQualified)
{
    /// <summary>None without a grid.</summary>
    public LeagueType? GridLeague { get; init; }

    public required List<MilestoneStatus> Milestones { get; init; }
    public required RewardStatus FinalReward { get; init; }
    public Dictionary<ObjectId, int>? Places { get; init; }

    /// <summary>The pairs of the three rounds; none on the ladder.</summary>
    public List<BracketPair>?[] Rounds { get; init; } = [];
}

public readonly record struct RewardStatus(bool Available, bool Taken)
{
    public bool IsWaiting => Available && !Taken;
}

public sealed record MilestoneStatus(int Stage, int Milestone, RewardStatus Reward);

/// <param name="WinnerId">Empty while the round lasts.</param>
public sealed record BracketPair(List<BracketSide> Participants, ObjectId WinnerId);

/// <summary>A clan or a player in a pair.</summary>
public sealed record BracketSide(ObjectId Id, long Points);
