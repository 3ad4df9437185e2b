using Server.Players;

namespace Server.Features.Clans;

/// <summary>The clans of made-up players. They are made when somebody first looks for a clan, but look as if they had existed for months.</summary>
static class MadeUpClans
{
    public const int WeakestPower = 90, StrongestPower = 1150;

    /// <summary>How many pictures the client has for flags.</summary>
    const int FlagForms = 6, FlagColours = 10, FlagIcons = 12;

    /// <summary>Makes clans until there are as many as the switch says; their descriptions are in the language of the player who looks.</summary>
    public static void Populate(Player viewer) => Populate(viewer.Work, viewer.State.Language);

    public static void Populate(UnitOfWork work, Language language)
    {
        var wanted = work.Context.Switches.Current.Life.Clans;
        for (var index = Count(work); index < wanted; index++)
        {
            // Many are for beginners, few for veterans.
            var standing = Math.Pow(index / Math.Max(wanted - 1.0, 1), 2.2);
            Create(work, language, WeakestPower + (int)(standing * (StrongestPower - WeakestPower)));
        }
    }

    /// <summary>One more clan, whose members have about this power each.</summary>
    public static Clan Create(UnitOfWork work, Language language, int memberPower)
    {
        var index = Count(work);
        var random = new Random(index);
        var (name, country, description) = MadeUpNames.ForClan(index, language);
        var clan = work.AddClan(new ClanState
        {
            IsMadeUp = true,
            Created = work.Now.AddDays(-random.Next(40, 300)),
            Name = Enumerable.Range(1, int.MaxValue).Select(n => n == 1 ? name : $"{name} {n}").First(it => work.IsClanNameFree(it)),
            Description = description,
            Country = country,
            Language = language,
            Access = index % 3 == 1 ? ClanAccessType.Private : ClanAccessType.Public,
            RequiredPower = Math.Max(memberPower - 100, 0) / 75 * 50,
            Badge = new() { Background = index % FlagForms, Pattern = index * 3 % FlagColours, Icon = index * 5 % FlagIcons },
        });
        AddMembers(clan, memberPower, random);
        AddCups(clan.State, memberPower, random);
        clan.Save();
        return clan;
    }

    /// <summary>
    /// The power of the members of a clan that has this power in all. The stronger they are, the more there
    /// are: see <see cref="AddMembers"/>.
    /// </summary>
    public static int MemberPowerOf(int clanPower) => (int)(130 * (Math.Sqrt(42.25 + clanPower / 130.0) - 6.5));

    static int Count(UnitOfWork work) => (int)(long)work.Database.Read("SELECT count(*) FROM clans WHERE content ->> '$.IsMadeUp'")!;

    static void AddMembers(Clan clan, int memberPower, Random random)
    {
        var work = clan.Work;

        // A smaller clan could not get into the clan cup, where players are to meet all of these clans.
        var constants = work.Settings.Constants;
        var size = Math.Min(Math.Max(random.Next(9, 15), constants.CvcQualifiedMembers) + memberPower / 150, constants.ClanMaxMembers - 1);
        for (var i = 0; i < Math.Max(size, 1); i++)
        {
            var rank = i switch { 0 => ClanMemberType.Leader, 1 => ClanMemberType.Elder, < 4 => ClanMemberType.Commander, _ => ClanMemberType.Warrior };
            var power = memberPower * (1.4 - 0.75 * i / size + 0.1 * random.NextDouble());
            var joined = clan.State.Created + (work.Now - clan.State.Created) * i / (size + 2);
            var member = MadeUpPlayers.Create(work, (int)power);
            member.State.LastActivity = joined;
            clan.AddMember(member.Id, rank, joined);
        }
    }

    static void AddCups(ClanState state, int memberPower, Random random)
    {
        var league = (LeagueType)Math.Min(memberPower / 300, (int)LeagueType.Diamond);
        foreach (var place in (CvcPlace[])[CvcPlace.Place3, CvcPlace.Place2, CvcPlace.Place1])
        {
            var count = random.Next(-2, 2 + (int)league);
            if (count <= 0)
                continue;

            state.Statistics.CvcResults.Add(new() { League = league, Place = place, Count = count });
            if (random.Next(2) == 0 || state.Badge.Cup == null)
                state.Badge.Cup = new() { League = league, Place = place };
        }
    }
}
