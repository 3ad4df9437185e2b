using Settings.Game.Entity.Base;
using Shared.Types.Enums;

namespace Settings.Game.Entity;

public class ClanLeagueDescriptor : GameSettingsEntity
{
    public LeagueType Type { get; set; }
    public int MinPower { get; set; }

    /// <summary>Belongs to the league.</summary>
    public int MaxPower { get; set; }
}

public class UserLeagueDescriptor : GameSettingsEntity
{
    public LeagueType Type { get; set; }
    public int MinPower { get; set; }

    /// <summary>Belongs to the league.</summary>
    public int MaxPower { get; set; }
}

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

public class CvcTaskDescriptor : GameSettingsEntity
{
    public CompetitionTaskGroup Group { get; set; }
    public CompetitionTaskType Type { get; set; }
    public int TaskKey { get; set; }
    public int Points { get; set; }
}

public class CvcMilestoneDescriptor : GameSettingsEntity
{
    public LeagueType League { get; set; }
    public int MilestoneGroup { get; set; }
    public CvcMilestone Milestone { get; set; }
    public int Points { get; set; }
    public int Bundle { get; set; }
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

public class PvpTaskDescriptor : GameSettingsEntity
{
    public CompetitionTaskGroup Group { get; set; }
    public CompetitionTaskType Type { get; set; }
    public int TaskKey { get; set; }
    public int Points { get; set; }
}

public class PvpMilestoneDescriptor : GameSettingsEntity
{
    public LeagueType League { get; set; }
    public int MilestoneGroup { get; set; }
    public PvpMilestone Milestone { get; set; }
    public int Points { get; set; }
    public int Bundle { get; set; }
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

public class LadderTaskDescriptor : GameSettingsEntity
{
    public CompetitionTaskGroup Group { get; set; }
    public CompetitionTaskType Type { get; set; }
    public int TaskKey { get; set; }
    public int Points { get; set; }
}

public class LadderMilestoneDescriptor : GameSettingsEntity
{
    public LeagueType League { get; set; }
    public int MilestoneGroup { get; set; }
    public LadderMilestone Milestone { get; set; }
    public int Points { get; set; }
    public int Bundle { get; set; }
}

public class LadderRewardDescriptor : GameSettingsEntity
{
    public LeagueType League { get; set; }
    public int RewardGroup { get; set; }
    public int PlaceFrom { get; set; }

    /// <summary>Belongs to the range.</summary>
    public int PlaceTo { get; set; }

    public int Bundle { get; set; }
}
