using ContentBuilder.Reading;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace ContentBuilder.Settings;

/// <summary>
/// Leagues, and for each kind of competition the milestones and places that pay: "clan-standings" gives the values of the lowest league,
/// each higher one pays more by "league-growth" and asks more by "points-growth".
/// </summary>
sealed class CompetitionBlocks(GameSettings settings, Rewards rewards)
{
    /// <summary>All milestones and places are of one group, which the editions name.</summary>
    public const int Group = 1;

    const string File = "settings/competitions.txt";
    const int Milestones = 3, Places = 8;

    /// <summary>The last place of each range that the ladder pays alike.</summary>
    static readonly int[] ladderPlaces = [1, 2, 3, 10];

    static readonly LeagueType[] leagues = Enum.GetValues<LeagueType>();

    public IEnumerable<Block> Blocks =>
    [
        new("leagues", Phase.Settings, ReadLeagues) { OnceIn = File },
        new("clan-standings", Phase.Settings, ReadClanStandings) { OnceIn = File },
        new("duel-standings", Phase.Settings, ReadDuelStandings) { OnceIn = File },
        new("ladder-standings", Phase.Settings, ReadLadderStandings) { OnceIn = File },
    ];

    /// <summary>"from" is the lowest power of each league; clans need "clans" times as much.</summary>
    void ReadLeagues(SourceLine line)
    {
        var rows = new NamedRows(line, 1, "from", "clans");
        var (bounds, factor) = (Rising(rows["from"], leagues.Length), rows["clans"].Whole);
        if (bounds[0] != 0)
            throw rows["from"].Wrong($"a power below {bounds[0]} is in no league; begin with 0");
        if (factor < 1)
            throw rows["clans"].Wrong("the leagues of the clans would have no width; write 1 or more");

        foreach (var (index, league) in leagues.Index())
        {
            settings.UserLeagues.Add(new UserLeagueDescriptor { Id = index + 1, Type = league, MinPower = MinPower(1), MaxPower = MaxPower(1) });
            settings.ClanLeagues.Add(new ClanLeagueDescriptor { Id = index + 1, Type = league, MinPower = MinPower(factor), MaxPower = MaxPower(factor) });

            int MinPower(int times) => (int)bounds[index] * times;
            int MaxPower(int times) => league == leagues[^1] ? int.MaxValue : (int)bounds[index + 1] * times - 1;
        }
    }

    void ReadClanStandings(SourceLine line)
    {
        var (milestones, places) = ReadStandings(line, Places);
        settings.CvcMilestones.AddRange(milestones.Select(Milestone<CvcMilestoneDescriptor, CvcMilestone>));
        settings.CvcRewards.AddRange(places.Select(it => new CvcRewardDescriptor
        {
            Id = it.Id, League = it.League, RewardGroup = Group, Place = CvcPlace.Place1 + it.Index, Bundle = it.Bundle,
        }));
    }

    void ReadDuelStandings(SourceLine line)
    {
        var (milestones, places) = ReadStandings(line, Places);
        settings.PvpMilestones.AddRange(milestones.Select(Milestone<PvpMilestoneDescriptor, PvpMilestone>));
        settings.PvpRewards.AddRange(places.Select(it => new PvpRewardDescriptor
        {
            Id = it.Id, League = it.League, RewardGroup = Group, Place = PvpPlace.Place1 + it.Index, Bundle = it.Bundle,
        }));
    }

    void ReadLadderStandings(SourceLine line)
    {
        var (milestones, places) = ReadStandings(line, ladderPlaces.Length);
        settings.LadderMilestones.AddRange(milestones.Select(Milestone<LadderMilestoneDescriptor, LadderMilestone>));
        settings.LadderRewards.AddRange(places.Select(it => new LadderRewardDescriptor
        {
            Id = it.Id, League = it.League, RewardGroup = Group, Bundle = it.Bundle,
            PlaceFrom = ladderPlaces.ElementAtOrDefault(it.Index - 1) + 1, PlaceTo = ladderPlaces[it.Index],
        }));
    }

    static TRow Milestone<TRow, TMilestone>(Prize it) where TRow : MilestoneDescriptor<TMilestone>, new() where TMilestone : struct, Enum => new()
    {
        Id = it.Id, League = it.League, MilestoneGroup = Group, Milestone = Enum.GetValues<TMilestone>()[it.Index], Points = it.Points, Bundle = it.Bundle,
    };

    (List<Prize> Milestones, List<Prize> Places) ReadStandings(SourceLine line, int places)
    {
        var rows = new NamedRows(
            line, 1, "league-growth", "points-growth", "milestone-points", "milestone-gold", "milestone-crystals", "place-gold", "place-crystals");
        var (growth, pointsGrowth) = (rows["league-growth"].Number, rows["points-growth"].Number);
        if (growth < 0)
            throw rows["league-growth"].Wrong("a higher league would pay less; write a share of 0 or more");
        if (pointsGrowth < 0)
            throw rows["points-growth"].Wrong("a higher league would ask less; write a share of 0 or more");

        return (Prizes("milestone", Rising(rows["milestone-points"], Milestones)), Prizes("place", new double[places]));

        List<Prize> Prizes(string kind, double[] points)
        {
            var (gold, crystals) = (rows[$"{kind}-gold"].Numbers(points.Length), rows[$"{kind}-crystals"].Numbers(points.Length));
            var prizes = new List<Prize>();
            foreach (var league in leagues)
                for (var index = 0; index < points.Length; index++)
                {
                    var gems = (int)Math.Round(Grown(crystals, growth), MidpointRounding.AwayFromZero);
                    var text = $"{Curve.ToTens(Grown(gold, growth))} gold" + (gems > 0 ? $" + {gems} crystals" : "");
                    prizes.Add(new Prize(prizes.Count + 1, league, index, (int)Grown(points, pointsGrowth), rewards.Group(text, rows[$"{kind}-gold"].Place)));

                    decimal Grown(double[] row, double share) => Curve.Grow(row[index], share, (int)league);
                }
            return prizes;
        }
    }

    static double[] Rising(Setting row, int count)
    {
        var values = row.Numbers(count);
        return values.Zip(values.Skip(1)).All(pair => pair.First < pair.Second)
            ? values
            : throw row.Wrong($"\"{row.Name}\" falls or stands still; let it rise");
    }

    /// <param name="Index">Which milestone or place it is, from 0.</param>
    sealed record Prize(int Id, LeagueType League, int Index, int Points, int Bundle);
}
