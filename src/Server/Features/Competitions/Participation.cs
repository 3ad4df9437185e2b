using Server.Features.Clans;
using Server.Players;
using Settings.Game;

namespace Server.Features.Competitions;

/// <summary>
/// How one player stands in the edition that runs now, and what the player may claim there. The calls of
/// all three kinds are answered from it.
/// </summary>
sealed class Participation
{
    readonly Player player;

    Participation(Player player, Edition edition)
    {
        this.player = player;
        Edition = edition;
        Stage = edition.StageAt(player.Now);
        Clan = Competition.IsForClans ? player.Work.FindClanOf(player.Id) : null;

        var side = Clan?.Id ?? player.Id;
        Tournament = player.Work.FindTournament(edition, side);
        Side = Tournament?.FindSide(side);
        Entrant = IsNewClanMember ? null : Side?.Entrants.Find(entrant => entrant.Id == player.Id);
    }

    public Edition Edition { get; }
    public int Stage { get; }

    /// <summary>Only in the clans' competition.</summary>
    public Clan? Clan { get; }

    /// <summary>Null before the draw, and for a side that was not drawn.</summary>
    public Tournament? Tournament { get; }

    public Side? Side { get; }

    /// <summary>Null also for a new member of a clan that plays.</summary>
    public Entrant? Entrant { get; }

    public bool IsNewClanMember => Clan?.Member(player.Id).Counts(Edition) == false;
    public LeagueType League => Tournament?.State.League ?? Clan?.League() ?? player.Settings.GetUserLeague(player.Character.Power);

    /// <summary>The status of a single player; the ladder's enumeration has the same numbers. Until the draw it tells what will be.</summary>
    public PvpMemberStatus Status =>
        Tournament is not null ? PvpMemberStatus.Participant
        : !Competition.Admits(player) ? PvpMemberStatus.CharacterCampaignRestriction
        : Stage < Edition.Rules.Matchmaking ? PvpMemberStatus.Participant
        : PvpMemberStatus.CharacterPresenceRestriction;

    Competition Competition => Edition.Competition;

    /// <summary>Null when the settings have no such competition.</summary>
    public static Participation? Find(Player player, CompetitionType type) =>
        player.Work.CompetitionOf(type).EditionAt(player.Now) is { } edition ? new Participation(player, edition) : null;

    /// <summary>For the client's lists. A new player hears of competitions from the second day on.</summary>
    public static Participation? FindListed(Player player, CompetitionType type) => player.IsOnFirstDay() ? null : Find(player, type);

    /// <summary>A refusal for any id but that of the edition that runs now.</summary>
    public static Participation Get(Player player, CompetitionType type, ObjectId id) =>
        Find(player, type) is { } found && found.Edition.Id == id ? found : throw player.Work.CompetitionOf(type).Refusal(ErrorCode.CvcTournamentNotFound);

    /// <summary>The side with this id in the player's own tournament; others are refused like an unknown id.</summary>
    public Side GetSide(ObjectId id) => Tournament?.FindSide(id) ?? throw Competition.Refusal(ErrorCode.CvcTournamentNotFound);

    /// <summary>The points of a side in each round that it has played or plays.</summary>
    public IEnumerable<(int Stage, long Points)> PointsOf(Side? side, Entrant? only = null) =>
        from stage in Edition.Rounds
        where side is not null && stage <= Stage && Tournament!.Plays(side.Id, stage)
        select (stage, (only is null ? Tournament!.ScoreOf(side!, stage) : Tournament!.ScoreOf(side!, only, stage)).Points);

    public T FinalReward<T>() where T : TakenRewardDto, new() =>
        new() { Available = Entrant is not null && Tournament!.RewardOf(Side!.Id) is not null, Taken = Entrant?.HasFinalReward == true };

    public IEnumerable<(int Stage, int Index, bool Available, bool Taken)> Milestones() =>
        from stage in Edition.Rounds
        where Tournament is not null
        let points = Entrant is null ? -1 : Tournament!.ScoreOf(Side!, stage).Points
        from milestone in Tournament!.Milestones
        select (stage, milestone.Index, points >= milestone.Points, Entrant?.Milestones.Contains(new(stage, milestone.Index)) == true);

    public void ClaimMilestone(int stage, int index)
    {
        var entrant = RequireEntrant();
        if (entrant.Milestones.Contains(new(stage, index)))
            throw Competition.Refusal(ErrorCode.CvcMilestoneRewardAlreadyTaken);
        if (stage != Stage || !Edition.Rules.IsRound(stage))
            throw Competition.Refusal(ErrorCode.CvcTournamentIncorrectStageAction);

        var milestone = Tournament!.Milestones.FirstOrDefault(it => it.Index == index) ?? throw Competition.Refusal(ErrorCode.CvcTournamentDescriptorNotFound);
        if (Tournament.ScoreOf(Side!, stage).Points < milestone.Points)
            throw Competition.Refusal(ErrorCode.CvcMilestoneScoreNotReached);

        entrant.Milestones.Add(new(stage, index));
        player.GiveReward(milestone.Bundle, scaleGold: false);
    }

    public void ClaimFinalReward()
    {
        var entrant = RequireEntrant();
        if (!Tournament!.IsDecided)
            throw Competition.Refusal(ErrorCode.CvcTournamentIncorrectStageAction);
        if (entrant.HasFinalReward)
            throw Competition.Refusal(ErrorCode.CvcTournamentRewardAlreadyTaken);

        var reward = Tournament.RewardOf(Side!.Id) ?? throw Competition.Refusal(ErrorCode.CvcTournamentUndefinedPlace);
        entrant.HasFinalReward = true;
        player.GiveReward(reward.Bundle, scaleGold: false);
    }

    Entrant RequireEntrant() => Entrant ?? throw Competition.Refusal(
        Tournament is not null ? ErrorCode.CvcJoinedTimeRequirementMissed
        : Stage < Edition.Rules.Matchmaking ? ErrorCode.CvcTournamentIncorrectStageAction
        : ErrorCode.CvcTournamentQualificationMissed);
}
