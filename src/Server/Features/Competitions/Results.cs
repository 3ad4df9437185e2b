using Server.Features.Clans;
using Server.Players;
using Server.Storage;

namespace Server.Features.Competitions;

/// <summary>What follows from the end of a round and of a tournament: cups, and mails with the place and with all that was left unclaimed.</summary>
static class Results
{
    const int Podium = 3;

    /// <summary>Settles every round that lies before this stage.</summary>
    public static void SettleBefore(this Tournament tournament, int stage)
    {
        while (!tournament.IsDecided && tournament.Edition.Rules.FirstRound + tournament.State.SettledRounds < stage)
        {
            KeepMilestones(tournament, tournament.SettleRound());
            if (tournament.IsDecided)
                Honour(tournament);
        }
    }

    public static void Close(this Tournament tournament)
    {
        tournament.SettleBefore(tournament.Edition.Rules.Finished);
        foreach (var (side, entrant) in tournament.RealEntrants())
        {
            MailFinalReward(tournament, side, entrant);
            tournament.Work.Notify(entrant.Id, tournament.Edition.Competition.Flags(NotifyFlags.CvcDelete));
        }

        tournament.State.IsClosed = true;
    }

    /// <summary>To be called before a member leaves the clan and so loses the way to its tournament: all open rewards come by mail.</summary>
    public static void PayOut(this Clan clan, ObjectId member)
    {
        if (clan.Work.CompetitionOf(CompetitionType.Cvc).EditionAt(clan.Work.Now) is not { } edition)
            return;
        if (clan.Work.FindTournament(edition, clan.Id) is not { } tournament)
            return;

        foreach (var (side, entrant) in tournament.RealEntrants().Where(it => it.Side.Id == clan.Id && it.Entrant.Id == member).ToList())
        {
            KeepMilestones(tournament, side, entrant, edition.StageAt(clan.Work.Now));
            MailMilestones(tournament, side, entrant);
            MailFinalReward(tournament, side, entrant);
        }
    }

    /// <summary>Without those who have left their clan since, even if they came back.</summary>
    public static IEnumerable<(Side Side, Entrant Entrant)> RealEntrants(this Tournament tournament) =>
        from side in tournament.State.Sides
        from entrant in side.Entrants
        where entrant.Targets is null
        where !tournament.Edition.Competition.IsForClans || tournament.Work.FindClan(side.Id)?.FindMember(entrant.Id)?.Counts(tournament.Edition) == true
        select (side, entrant);

    static void KeepMilestones(Tournament tournament, int stage)
    {
        foreach (var (side, entrant) in tournament.RealEntrants())
            KeepMilestones(tournament, side, entrant, stage);
    }

    static void KeepMilestones(Tournament tournament, Side side, Entrant entrant, int stage)
    {
        var points = tournament.ScoreOf(side, stage).Points;
        foreach (var milestone in tournament.Milestones.Where(it => it.Points <= points && !entrant.Milestones.Contains(new(stage, it.Index))))
        {
            entrant.Milestones.Add(new(stage, milestone.Index));
            entrant.Unclaimed.Add(milestone.Index);
        }
    }

    static void MailMilestones(Tournament tournament, Side side, Entrant entrant)
    {
        // An earlier version stored the bundles' own numbers, which are far higher than any index.
        var bundles = entrant.Unclaimed.ConvertAll(index => tournament.Milestones.FirstOrDefault(it => it.Index == index)?.Bundle ?? index);
        if (bundles.Count > 0)
            Mail(tournament, side, entrant, MailType.CvcStageReward, bundles, entrant.Milestones[^1].Stage);
        entrant.Unclaimed.Clear();
    }

    static void MailFinalReward(Tournament tournament, Side side, Entrant entrant)
    {
        if (entrant.HasFinalReward || tournament.RewardOf(side.Id) is not { } reward)
            return;

        entrant.HasFinalReward = true;
        Mail(tournament, side, entrant, MailType.CvcTournamentReward, [reward.Bundle]);
    }

    static void Honour(Tournament tournament)
    {
        foreach (var (side, entrant) in tournament.RealEntrants())
        {
            MailMilestones(tournament, side, entrant);
            Mail(tournament, side, entrant, MailType.CvcTournamentFinished);
        }

        tournament.CountCups(1);
    }

    /// <param name="change">1 to give the cups, and -1 to take them back.</param>
    public static void CountCups(this Tournament tournament, int change)
    {
        foreach (var (index, side) in tournament.State.Ranking.Take(Podium).Index())
        {
            if (tournament.Edition.Competition.IsForClans)
                CountCup(tournament.Work.FindClan(side), tournament.State.League, CvcPlace.Place1 + index, change);
            else
                CountCup(tournament.Work.FindPlayer(side), tournament.State, index + 1, change);
        }
    }

    /// <summary>The newest cup is shown on the flag; when it is taken back, an earlier one. The clan may have dissolved meanwhile.</summary>
    static void CountCup(Clan? clan, LeagueType league, CvcPlace place, int change)
    {
        if (clan is null)
            return;

        var cups = clan.State.Statistics.CvcResults;
        var cup = RowOf(cups, it => it.League == league && it.Place == place, new() { League = league, Place = place });
        cup.Count += change;
        clan.State.Badge.Cup = (change > 0 ? cup : cups.FindLast(it => it.Count > 0)) is { } shown
            ? new() { League = shown.League, Place = shown.Place }
            : null;
        clan.Notify(NotifyFlags.ClanStateUpdated);
    }

    static void CountCup(Player? player, TournamentState tournament, int place, int change)
    {
        if (player?.Character.Statistics is not { } statistics)
            return;

        var league = tournament.League;
        if (tournament.Type == CompetitionType.Pvp)
            RowOf(statistics.PvpResults, it => it.League == league && it.Place == (PvpPlace)place,
                new() { League = league, Place = (PvpPlace)place }).Count += change;
        else
            RowOf(statistics.LadderResults, it => it.League == league && it.Place == place, new() { League = league, Place = place }).Count += change;
    }

    /// <summary>The row that counts such results; the first of its kind is added.</summary>
    static T RowOf<T>(List<T> results, Predicate<T> isAlike, T first)
    {
        if (!results.Exists(isAlike))
            results.Add(first);
        return results.Find(isAlike)!;
    }

    static void Mail(Tournament tournament, Side side, Entrant entrant, MailType ofClans, List<int>? bundles = null, int? stage = null)
    {
        var (work, competition) = (tournament.Work, tournament.Edition.Competition);
        if (work.FindPlayer(entrant.Id) is not { } player)
            return;

        var (key, value) = stage is { } round ? (MailParam.CvcStage, round) : (MailParam.CvcPlace, tournament.PlaceOf(side.Id));
        work.SendMail(entrant.Id, new MailDto
        {
            Type = competition.Mail(ofClans),

            // From the day on which it can first be read: the server may not have run for weeks.
            ExpiredAt = work.Context.Now + work.Settings.Constants.MailNewExpiration,
            Attachment = bundles is null ? null : player.Pack(bundles.SelectMany(player.Draw), scaleGold: false),
            Parameters = [new() { Key = competition.MailParameter(key), Value = $"{value}" }],
        });
    }
}
