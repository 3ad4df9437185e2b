using Server.Jobs;
using Server.Players;

namespace Server.Features.Clans;

/// <summary>
/// Members who stay away lose their rank, and later their place. Only time in which another player of the clan was here counts: nobody is missed in
/// a clan that rests, and a start with a wrong clock costs nothing.
/// </summary>
sealed class AbsenceJob : ITimedJob
{
    static readonly TimeSpan ShortestPause = TimeSpan.FromDays(1);

    public DateTime? NextDue(UnitOfWork work) =>
        work.Database.Read("SELECT min(absence_check) FROM clan_members") is long ticks ? new DateTime(ticks, DateTimeKind.Utc) : null;

    public void Run(UnitOfWork work)
    {
        foreach (var character in work.Database.ReadAll("SELECT character FROM clan_members WHERE absence_check <= $1", row => row.Id(0), work.Now))
        {
            var next = Check(work.FindClanOf(character)!, character);
            if (next <= work.Now)
                next = work.Context.Now + ShortestPause;
            work.Database.Write("UPDATE clan_members SET absence_check = $2 WHERE character = $1", character, next);
        }
    }

    /// <summary>Gives the time of the next check.</summary>
    static DateTime Check(Clan clan, ObjectId character)
    {
        var work = clan.Work;
        var lastSeen = LastSeen(character);
        var lastSeenOfAll = clan.Members.Where(member => !member.IsMadeUp).Max(member => LastSeen(member.Id));
        var constants = work.Settings.Constants;
        var demotion = lastSeen + constants.ClanAutoDemotePeriod;
        var exclusion = lastSeen + constants.ClanAutoExcludePeriod;

        // All members were away: the first to come back must not cost the others their place on the next day.
        if (work.Context.Now - lastSeenOfAll >= constants.ClanAutoDemotePeriod)
            return work.Context.Now + constants.ClanAutoExcludePeriod;
        if (lastSeenOfAll < demotion)
            return demotion;

        var member = clan.Member(character);
        if (lastSeenOfAll >= exclusion)
        {
            clan.Kick(character, character);
        }
        else if (member.Rank != ClanMemberType.Warrior)
        {
            clan.SetRank(character, member, ClanMemberType.Warrior);
            if (member.Rank == ClanMemberType.Leader)
                clan.ChooseLeader(except: character);
        }

        return exclusion;

        DateTime LastSeen(ObjectId member) => work.FindProfile(member)!.LastActivity;
    }
}
