using Settings.Game.Entity.Base;
using Shared.Types.Enums;

namespace Settings.Game.Entity;

public abstract class LeagueDescriptor : GameSettingsEntity
{
    public LeagueType Type { get; set; }
    public int MinPower { get; set; }

    /// <summary>This power still belongs to the league.</summary>
    public int MaxPower { get; set; }
}

public class ClanLeagueDescriptor : LeagueDescriptor;

public class UserLeagueDescriptor : LeagueDescriptor;

/// <summary>Something that earns points in the editions that list its key.</summary>
public abstract class CompetitionTaskDescriptor : GameSettingsEntity
{
    public CompetitionTaskGroup Group { get; set; }
    public CompetitionTaskType Type { get; set; }
    public int TaskKey { get; set; }
    public int Points { get; set; }
}

public class CvcTaskDescriptor : CompetitionTaskDescriptor;

public class PvpTaskDescriptor : CompetitionTaskDescriptor;

public class LadderTaskDescriptor : CompetitionTaskDescriptor;

/// <summary>What a league pays for reaching so many points.</summary>
public abstract class MilestoneDescriptor<TMilestone> : GameSettingsEntity where TMilestone : struct, Enum
{
    public LeagueType League { get; set; }
    public int MilestoneGroup { get; set; }
    public TMilestone Milestone { get; set; }
    public int Points { get; set; }
    public int Bundle { get; set; }
}

public class CvcMilestoneDescriptor : MilestoneDescriptor<CvcMilestone>;

public class PvpMilestoneDescriptor : MilestoneDescriptor<PvpMilestone>;

public class LadderMilestoneDescriptor : MilestoneDescriptor<LadderMilestone>;

/// <summary>One edition of the competition.</summary>
public class CvcDescriptor : GameSettingsEntity
{
    public int CvcKey { get; set; }
    public string? Tasks { get; set; }
    public List<int> TaskKeyList { get; set; }
    public int MilestoneGroup { get; set; }
    public int RewardGroup { get; set; }
    public TimeSpan UpcomingDuration { get; set; }
    public TimeSpan QualificationDuration { get; set; }
    public TimeSpan MatchmakingDuration { get; set; }

    /// <summary>Length of each of the three stages.</summary>
    public TimeSpan StageDuration { get; set; }

    public TimeSpan FinishedDuration { get; set; }
}

public class CvcRewardDescriptor : GameSettingsEntity
{
    public LeagueType League { get; set; }
    public int RewardGroup { get; set; }
    public CvcPlace Place { get; set; }
    public int Bundle { get; set; }
}

/// <summary>One edition of the competition.</summary>
public class PvpDescriptor : GameSettingsEntity
{
    public int PvpKey { get; set; }
    public string? Tasks { get; set; }
    public List<int> TaskKeyList { get; set; }
    public int MilestoneGroup { get; set; }
    public int RewardGroup { get; set; }
    public TimeSpan UpcomingDuration { get; set; }
    public TimeSpan MatchmakingDuration { get; set; }

    /// <summary>Length of each of the three stages.</summary>
    public TimeSpan StageDuration { get; set; }

    public TimeSpan FinishedDuration { get; set; }
}

public class PvpRewardDescriptor : GameSettingsEntity
{
    public LeagueType League { get; set; }
    public int RewardGroup { get; set; }
    public PvpPlace Place { get; set; }
    public int Bundle { get; set; }
}

/// <summary>One edition of the competition.</summary>
public class LadderDescriptor : GameSettingsEntity
{
    public int LadderKey { get; set; }
    public string? Tasks { get; set; }
    public List<int> TaskKeyList { get; set; }
    public int MilestoneGroup { get; set; }
    public int RewardGroup { get; set; }
    public TimeSpan UpcomingDuration { get; set; }
    public TimeSpan MatchmakingDuration { get; set; }
    public TimeSpan ActiveDuration { get; set; }
    public TimeSpan FinishedDuration { get; set; }
}

public class LadderRewardDescriptor : GameSettingsEntity
{
    public LeagueType League { get; set; }
    public int RewardGroup { get; set; }
    public int PlaceFrom { get; set; }

    /// <summary>This place still belongs to the range.</summary>
    public int PlaceTo { get; set; }

    public int Bundle { get; set; }
}
