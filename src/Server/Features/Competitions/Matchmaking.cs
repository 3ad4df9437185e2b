using Server.Features.Clans;
using Server.Players;
using Settings.Game;

namespace Server.Features.Competitions;

/// <summary>Draws the tournaments of an edition: the real players or their clans, league by league, with made-up ones in all free seats.</summary>
static class Matchmaking
{
    /// <param name="present">The real players who have been here lately.</param>
    public static void Draw(UnitOfWork work, Edition edition, List<Player> present)
    {
        var competition = edition.Competition;
        var applicants = competition.IsForClans
            ? present.Select(player => work.FindClanOf(player.Id)).OfType<Clan>().Distinct().Where(clan => clan.HasQualified(edition))
                .ToLookup(clan => clan.League(), clan => clan.Id)
            : present.Where(competition.Admits).ToLookup(player => work.Settings.GetUserLeague(player.Character.Power), player => player.Id);
        if (applicants.Count == 0)
            return;

        var opponents = new MadeUpOpponents(work, present[0].State.Language);
        foreach (var league in applicants)
            foreach (var real in league.Shuffle().Chunk(competition.Capacity))
            {
                var free = competition.Capacity - real.Length;
                var sides = competition.IsForClans
                    ? SeatClans(work, edition, league.Key, real, opponents.TakeClans(league.Key, free))
                    : SeatPlayers(edition, real, opponents.TakePlayers(league.Key, free));
                var tournament = work.AddTournament(edition, league.Key, sides);
                if (competition.IsKnockout)
                    tournament.AddRound(DrawSeats([.. sides.Select(side => side.Id)]));
            }
    }

    /// <summary>
    /// The seats are drawn by lot, or a player who plays equally much every week would always end at the same place. But the first side, a
    /// real one, can meet the last side, the keenest, only in the final.
    /// </summary>
    static ObjectId[] DrawSeats(ObjectId[] sides)
    {
        ObjectId[] others = [.. sides[1..^1].Shuffle()];
        var half = sides.Length / 2;
        return [sides[0], .. others[..(half - 1)], sides[^1], .. others[(half - 1)..]];
    }

    static List<Side> SeatPlayers(Edition edition, ObjectId[] real, List<ObjectId> madeUp)
    {
        var sides = real.Select(id => new Side(id, [new() { Id = id }])).ToList();
        foreach (var id in madeUp)
        {
            var zeal = ZealOf(edition, sides.Count);
            sides.Add(new Side(id, [new() { Id = id, Targets = [.. edition.Rounds.Select(stage => MadeUpScores.Target(edition, stage, zeal, id))] }]));
        }

        return sides;
    }

    /// <summary>
    /// Ten made-up clanmates reach the second milestone by themselves. A made-up clan earns what the mates of a real one do, and on top of that what a single
    /// opponent would: so the real players decide.
    /// </summary>
    static List<Side> SeatClans(UnitOfWork work, Edition edition, LeagueType league, ObjectId[] real, List<Clan> madeUp)
    {
        var ofMate = (edition.Rules.Milestones[league].ElementAtOrDefault(1)?.Points ?? 0) / 10;
        var sides = real.Select(id => work.FindClan(id)!)
            .Select(clan => Seat(edition, clan, _ => ofMate * clan.MembersIn(edition).Count(it => it.IsMadeUp))).ToList();
        var ofMates = ofMate * sides[0].Entrants.Count(entrant => entrant.Targets is not null);
        foreach (var clan in madeUp)
        {
            var zeal = ZealOf(edition, sides.Count);
            sides.Add(Seat(edition, clan, stage => ofMates + MadeUpScores.Target(edition, stage, zeal, clan.Id)));
        }

        return sides;
    }

    /// <param name="targetOf">What the made-up members earn together in a stage.</param>
    static Side Seat(Edition edition, Clan clan, Func<int, long> targetOf)
    {
        var members = clan.MembersIn(edition).ToList();
        return new Side(clan.Id, members.ConvertAll(member => new Entrant
        {
            Id = member.Id,
            Targets = member.IsMadeUp ? [.. edition.Rounds.Select(stage => (long)Math.Ceiling(targetOf(stage) * PartOf(member, stage)))] : null,
        }));

        double PartOf(ClanMember member, int stage) =>
            MadeUpScores.Share(edition, stage, member.Id) / members.Where(it => it.IsMadeUp).Sum(it => MadeUpScores.Share(edition, stage, it.Id));
    }

    /// <summary>The made-up sides have the last places of the list, each a little keener than the one before.</summary>
    static double ZealOf(Edition edition, int place) => (place - 1) / (edition.Competition.Capacity - 2.0);
}
