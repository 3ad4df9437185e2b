using Server.Jobs;
using Server.Players;

namespace Server.Features.Clans;

/// <summary>Members who stay away lose their rank, and later their place. The only member of a clan keeps both.</summary>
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
                next = work.Now + ShortestPause;
            work.Database.Write("UPDATE clan_members SET absence_check = $2 WHERE character = $1", character, next);
        }
    }

    /// <summary>Gives the time of the next check.</summary>
    static DateTime Check(Clan clan, ObjectId character)
    {
        var work = clan.Work;
        var lastSeen = work.FindProfile(character)!.LastActivity;
        var demotion = lastSeen + work.Settings.Constants.ClanAutoDemotePeriod;
        var exclusion = lastSeen + work.Settings.Constants.ClanAutoExcludePeriod;
        if (work.Now < demotion || clan.Members.Count == 1)
            return demotion;

        var member = clan.Member(character);
        if (work.Now >= exclusion)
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
    }
}
