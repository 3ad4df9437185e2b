using Server.Features.Clans;
using Settings.Game;

namespace Server.Features.Competitions;

/// <summary>A clan gets into its tournament when enough of its members have each earned the qualification score.</summary>
static class Qualification
{
    public const int Stage = (int)CvcStage.Qualification;

    /// <summary>A member who joined after the announcement neither scores nor is paid.</summary>
    public static bool Counts(this ClanMember member, Edition edition) => member.Joined <= edition.Begin;

    public static IEnumerable<ClanMember> MembersIn(this Clan clan, Edition edition) => clan.Members.Where(member => member.Counts(edition));

    /// <summary>Made-up members all get there, some early and some in the last hours.</summary>
    public static long PointsOf(UnitOfWork work, Edition edition, ClanMember member)
    {
        if (!member.Counts(edition))
            return 0;
        if (!member.IsMadeUp)
            return work.ReadScore(edition, member.Id, Stage).Points;

        var target = work.Settings.Constants.CvcQualificationScore * (0.55 + MadeUpScores.Share(edition, Stage, member.Id));
        return MadeUpScores.At(work.Now, edition, Stage, member.Id, (long)target).Points;
    }

    public static CvcApplicantDto Apply(this Clan clan, Edition edition)
    {
        var settings = clan.Work.Settings;
        var points = clan.Members.Select(member => PointsOf(clan.Work, edition, member)).ToList();
        return new()
        {
            League = clan.League(),
            QualificationPoints = points.Sum(),
            QualifiedMembers = points.Count(earned => earned >= settings.Constants.CvcQualificationScore),
        };
    }

    public static bool HasQualified(this Clan clan, Edition edition) =>
        clan.State.Created <= edition.Begin && clan.Apply(edition).QualifiedMembers >= clan.Work.Settings.Constants.CvcQualifiedMembers;

    public static LeagueType League(this Clan clan) => clan.Work.Settings.GetClanLeague(clan.Power);
}
