using ContentBuilder.Reading;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace ContentBuilder.Settings;

/// <summary>
/// Leagues, and for each kind of competition the milestones and places that pay: "standings Cvc" gives the values of the lowest league,
/// each higher one pays more by "league-growth".
/// </summary>
sealed class CompetitionBlocks(SettingsBlocks settings)
{
    const int Group = 1;

    public IEnumerable<Block> Blocks => [new("leagues", ReadLeagues), new("standings", ReadStandings)];

    /// <summary>"leagues 0 150 300, clans 20": the lowest power of each league; clans need that many times as much.</summary>
    void ReadLeagues(SourceLine line)
    {
        var factor = Setting.In(line, 1).Skip(1).Single().Whole;
        var bounds = line.Words.Skip(1).TakeWhile(word => word != ",").Select(word => Values.Whole(word, line.Place)).ToArray();
        for (var i = 0; i < bounds.Length; i++)
        {
            var (from, to) = (bounds[i], i + 1 < bounds.Length ? bounds[i + 1] : (int?)null);
            settings.Document.UserLeagues.Add(new UserLeagueDescriptor { Id = i + 1, Type = (LeagueType)i, MinPower = from, MaxPower = to - 1 ?? int.MaxValue });
            settings.Document.ClanLeagues.Add(new ClanLeagueDescriptor { Id = i + 1, Type = (LeagueType)i, MinPower = from * factor, MaxPower = (to * factor) - 1 ?? int.MaxValue });
        }
    }

    void ReadStandings(SourceLine line)
    {
        var rows = Setting.Of(line, 2).ToDictionary(setting => setting.Name);
        double[] Row(string name) => rows.TryGetValue(name, out var row) ? [.. row.Words.Select(word => Values.Number(word, row.Place))] : throw line.Wrong($"the standings lack \"{name}\"");

        var growth = Row("league-growth")[0];
        var (points, milestoneGold, milestoneCrystals) = (Row("milestone-points"), Row("milestone-gold"), Row("milestone-crystals"));
        var (placeGold, placeCrystals) = (Row("place-gold"), Row("place-crystals"));
        foreach (var league in Enum.GetValues<LeagueType>())
        {
            var factor = Math.Pow(growth, (int)league);
            for (var i = 0; i < points.Length; i++) AddMilestone(line, league, i, (int)(points[i] * factor), Reward(milestoneGold[i], milestoneCrystals[i]));
            for (var i = 0; i < placeGold.Length; i++) AddPlace(line, league, i, Reward(placeGold[i], placeCrystals[i]));

            int Reward(double gold, double crystals)
            {
                var (rounded, gems) = ((int)Math.Round(gold * factor / 10) * 10, (int)Math.Round(crystals * factor));
                return settings.Reward(gems > 0 ? $"{rounded} gold + {gems} crystals" : $"{rounded} gold", line.Place);
            }
        }
    }

    void AddMilestone(SourceLine line, LeagueType league, int number, int points, int bundle)
    {
        var document = settings.Document;
        switch (line.Words[1])
        {
            case "Cvc":
                document.CvcMilestones.Add(new CvcMilestoneDescriptor { Id = document.CvcMilestones.Count + 1, League = league, MilestoneGroup = Group, Milestone = (CvcMilestone)number, Points = points, Bundle = bundle });
                break;
            case "Pvp":
                document.PvpMilestones.Add(new PvpMilestoneDescriptor { Id = document.PvpMilestones.Count + 1, League = league, MilestoneGroup = Group, Milestone = (PvpMilestone)number, Points = points, Bundle = bundle });
                break;
            case "Ladder":
                document.LadderMilestones.Add(new LadderMilestoneDescriptor { Id = document.LadderMilestones.Count + 1, League = league, MilestoneGroup = Group, Milestone = (LadderMilestone)number, Points = points, Bundle = bundle });
                break;
            default:
                throw line.Wrong($"no competition \"{line.Words[1]}\"; known are Cvc, Pvp and Ladder");
        }
    }

    /// <summary>Clans and duels have eight places; the ladder pays the first three and the rest down to the tenth together.</summary>
    void AddPlace(SourceLine line, LeagueType league, int number, int bundle)
    {
        var document = settings.Document;
        switch (line.Words[1])
        {
            case "Cvc":
                document.CvcRewards.Add(new CvcRewardDescriptor { Id = document.CvcRewards.Count + 1, League = league, RewardGroup = Group, Place = (CvcPlace)(number + 1), Bundle = bundle });
                break;
            case "Pvp":
                document.PvpRewards.Add(new PvpRewardDescriptor { Id = document.PvpRewards.Count + 1, League = league, RewardGroup = Group, Place = (PvpPlace)(number + 1), Bundle = bundle });
                break;
            default:
                document.LadderRewards.Add(new LadderRewardDescriptor { Id = document.LadderRewards.Count + 1, League = league, RewardGroup = Group, PlaceFrom = number + 1, PlaceTo = number < 3 ? number + 1 : 10, Bundle = bundle });
                break;
        }
    }
}
