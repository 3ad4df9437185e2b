namespace Shared.Types.Enums;

public enum ClanAccessType
{
    Public = 0, Private = 1,
}

/// <summary>From the lowest rank to the highest.</summary>
public enum ClanMemberType
{
    Warrior = 0, Commander = 1, Elder = 2, Leader = 3,
}

/// <summary>How a clan takes part in a tournament, or why it does not.</summary>
public enum CvcMemberStatus
{
    None = 0,
    ClanCreationRestriction = 1,
    ClanLifetimeRestriction = 2,
    QualificationMissed = 3,
    QualificationNotPassed = 4,
    OpponentNotFound = 5,
    Participant = 6,
}

public enum CvcStage
{
    Upcoming = 0,
    Qualification = 1,
    Matchmaking = 2,
    Stage1 = 3,
    Stage2 = 4,
    Stage3 = 5,
    Finished = 6,
}

public enum CvcMilestone
{
    Milestone1 = 0, Milestone2 = 1, Milestone3 = 2,
}

public enum CvcPlace
{
    None = 0,
    Place1 = 1,
    Place2 = 2,
    Place3 = 3,
    Place4 = 4,
    Place5 = 5,
    Place6 = 6,
    Place7 = 7,
    Place8 = 8,
}
