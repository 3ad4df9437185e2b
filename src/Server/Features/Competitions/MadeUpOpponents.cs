using Server.Features.Clans;
using Settings.Game.Entity;

namespace Server.Features.Competitions;

/// <summary>
/// Hands out made-up players and clans for one draw, each only once. Where a league has too few, more are
/// made up; they stay for later weeks.
/// </summary>
sealed class MadeUpOpponents
{
    const int UsualClanSize = 13;

    readonly UnitOfWork work;
    readonly Language language;
    readonly HashSet<ObjectId> taken = [];

    public MadeUpOpponents(UnitOfWork work, Language language)
    {
        this.work = work;
        this.language = language;
        MadeUpClans.Populate(work, language);
    }

    public List<ObjectId> TakePlayers(LeagueType league, int count)
    {
        var (least, most) = PowersOf(work.Settings.UserLeagues, league, MadeUpClans.StrongestPower);
        const string select = "SELECT character FROM made_up_players JOIN profiles USING (character) WHERE power BETWEEN $1 AND $2 ORDER BY random()";
        var players = work.Database.ReadAll(select, row => row.Id(0), least, most).Where(id => !taken.Contains(id)).Take(count).ToList();

        // A new one is a little stronger than was asked for.
        while (players.Count < count)
            players.Add(MadeUpPlayers.Create(work, (int)double.Lerp(least, most, 0.8 * Random.Shared.NextDouble())).Id);
        taken.UnionWith(players);
        return players;
    }

    public List<Clan> TakeClans(LeagueType league, int count)
    {
        var (least, most) = PowersOf(work.Settings.ClanLeagues, league, MadeUpClans.StrongestPower * UsualClanSize);
        var clans = work.AllClans()
            .Where(clan => !taken.Contains(clan.Id) && clan.Members.Count >= work.Settings.Constants.CvcQualifiedMembers)
            .Where(clan => clan.Members.All(member => member.IsMadeUp) && clan.Power >= least && clan.Power <= most)
            .ToList();

        // Twice as many as are needed, so that about half of them change from week to week.
        while (clans.Count < 2 * count)
            clans.Add(MadeUpClans.Create(work, language, MadeUpClans.MemberPowerOf(least / 2 + most / 2)));
        clans = [.. clans.Shuffle().Take(count)];
        taken.UnionWith(clans.Select(clan => clan.Id));
        return clans;
    }

    /// <summary>In a league beyond the reach of made-up players the strongest of them will do; else new ones would be made every week.</summary>
    static (int Least, int Most) PowersOf(IEnumerable<LeagueDescriptor> leagues, LeagueType league, int reach) =>
        leagues.FirstOrDefault(row => row.Type == league) is { } row ? (Math.Min(row.MinPower, reach * 4 / 5), Math.Min(row.MaxPower, reach * 3)) : (0, reach);
}
