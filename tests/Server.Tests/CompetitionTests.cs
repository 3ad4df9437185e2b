using Server.Features.Clans;
using Server.Features.Competitions;
using Server.Players;
using Shared.Json;
using Shared.Protocol.Clans;
using Shared.Protocol.Identity;

namespace Server.Tests;

public sealed class CompetitionTests : ServerTest
{
    static readonly TimeSpan Minute = TimeSpan.FromMinutes(1);

    Edition edition = null!;

    public CompetitionTests() => Life = new { Clans = 2, Pace = 0 };

    [Theory]
    [InlineData(CompetitionType.Ladder, 0, 50, 50)]
    [InlineData(CompetitionType.Ladder, 12, 2, 25)]
    [InlineData(CompetitionType.Ladder, 20, 1, 1)]
    [InlineData(CompetitionType.Pvp, 0, 8, 8)]
    [InlineData(CompetitionType.Pvp, 17, 1, 2)]
    [InlineData(CompetitionType.Pvp, 20, 1, 1)]
    [InlineData(CompetitionType.Cvc, 0, 5, 8)]
    [InlineData(CompetitionType.Cvc, 17, 1, 2)]
    [InlineData(CompetitionType.Cvc, 20, 1, 1)]
    public async Task The_place_follows_from_the_battles_of_a_day(CompetitionType type, int battlesADay, int best, int worst)
    {
        await Enter(type);
        foreach (var stage in edition.Rounds)
        {
            await GoTo(stage);
            await Play((int)(battlesADay * (edition.EndOf(stage) - edition.StartOf(stage)).TotalDays));
        }

        await GoTo(edition.Rules.Finished);
        var mail = Assert.Single(await Mails(), it => it.Attachment is null);
        var place = int.Parse(mail.Parameters![0].Value);
        Assert.InRange(place, best, worst);

        var statistics = (await Profile()).Statistics;
        var clanCups = (await Ask(new ClanStatusRequest())).Clan?.Statistics.CvcResults.Select(it => (int)it.Place) ?? [];
        var cups = statistics.PvpResults.Select(it => (int)it.Place).Concat(statistics.LadderResults.Select(it => it.Place));
        Assert.Equal(place <= 3 ? [place] : [], cups.Concat(clanCups));
    }

    [Fact]
    public async Task No_reward_is_given_early_or_twice_and_what_is_left_comes_by_mail()
    {
        // Less than the laziest opponent earns.
        Rules.PvpMilestones.ForEach(row => row.Points /= 10);
        await Enter(CompetitionType.Pvp);
        var first = new PvpMilestoneRewardClaimRequest { TournamentId = edition.Id, Stage = PvpStage.Stage1 };
        var final = new PvpTournamentRewardClaimRequest { TournamentId = edition.Id };
        await Refused(ErrorCode.PvpTournamentIncorrectStageAction, first);
        await Refused(ErrorCode.PvpTournamentNotFound, new PvpMilestoneRewardClaimRequest { TournamentId = ObjectId.New() });

        await GoTo((int)PvpStage.Stage1);
        await Refused(ErrorCode.PvpMilestoneScoreNotReached, first);
        await Fight(new() { Statistics = new() { KilledMonsters = edition.Rules.Milestones[LeagueType.Copper].ElementAt(1).Points } });
        Assert.True((await Changes()).HasFlag(NotifyFlags.PvpUpdate | NotifyFlags.PvpMilestonePassed | NotifyFlags.PvpAnalytics));
        Assert.True((await Delta(first)).Gold > 0);
        await Refused(ErrorCode.PvpMilestoneRewardAlreadyTaken, first);
        await Refused(ErrorCode.PvpTournamentIncorrectStageAction, new PvpMilestoneRewardClaimRequest { TournamentId = edition.Id, Stage = PvpStage.Stage2 });
        await Refused(ErrorCode.PvpTournamentIncorrectStageAction, final);

        await GoTo((int)PvpStage.Stage2);
        first.Milestone = PvpMilestone.Milestone2;
        await Refused(ErrorCode.PvpMilestoneRewardAlreadyTaken, first);
        Assert.Empty(await Mails());

        // A player who is out scores no more, and is paid for a low place all the same.
        await Play(5);
        Assert.Equal([PvpStage.Stage1], (await Tournament()).StagePoints.Keys);
        await GoTo((int)PvpStage.Finished);
        Assert.True((await Delta(final)).Gold > 0);
        await Refused(ErrorCode.PvpTournamentRewardAlreadyTaken, final);

        await TravelTo(edition.EndOf((int)PvpStage.Finished) + Minute);
        Assert.Equal([MailType.PvpStageReward, MailType.PvpTournamentFinished], (await Mails()).Select(it => it.Type));
        await Refused(ErrorCode.PvpTournamentNotFound, final);

        async Task<PvpTournamentDto> Tournament() => (await Ask(new PvpActiveTournamentsRequest())).Tournaments[0];
    }

    [Theory]
    [InlineData(true, PvpMemberStatus.Participant)]
    [InlineData(false, PvpMemberStatus.CharacterCampaignRestriction)]
    public async Task A_player_who_has_won_the_duels_mission_is_drawn_though_an_update_made_it_longer(bool hasWon, PvpMemberStatus status)
    {
        await Enter(CompetitionType.Pvp);
        Edit(player =>
        {
            var (chapter, mission) = (Constants.PvpRequiredChapter, Constants.PvpRequiredMission);
            player.Character.Campaign.Missions.Single(row => row.Chapter == chapter && row.Mission == mission).Level--;
            if (hasWon)
                player.State.MissionLengths[$"{chapter}/{mission}"]--;
        });
        await ResetMirror();

        // The draw is due before the sign-in.
        await TravelTo(edition.StartOf(edition.Rules.FirstRound) + Minute);
        await Start();
        Assert.Equal(status, (await Ask(new PvpActiveTournamentsRequest())).Tournaments[0].Status);
    }

    [Fact]
    public async Task A_milestone_that_waits_for_its_letter_is_paid_though_an_update_has_changed_its_reward()
    {
        await Enter(CompetitionType.Pvp);
        await GoTo((int)PvpStage.Stage1);
        await Fight(new() { Statistics = new() { KilledMonsters = edition.Rules.Milestones[LeagueType.Copper].First().Points } });
        await GoTo((int)PvpStage.Stage2);
        await Ask(new PvpActiveTournamentsRequest());

        var reward = Reward(Some(LootItemType.Crystal, 7));
        Rules.PvpMilestones.ForEach(row => row.Bundle = reward);
        await Start();
        await TravelTo(edition.EndOf((int)PvpStage.Finished) + Minute);
        Assert.Equal(7, (await Mails()).Single(mail => mail.Type == MailType.PvpStageReward).Attachment!.Crystals);
    }

    [Fact]
    public async Task First_opponents_change_from_week_to_week_and_the_keenest_waits_in_the_other_half()
    {
        await Start();
        Edit(player =>
        {
            PassCampaign(player);
            var firstOpponents = new HashSet<int>();
            for (var week = 1; week <= 20; week++)
            {
                edition = Competition.All(Rules)[(int)CompetitionType.Pvp].EditionAt(Now.AddDays(7 * week))!;
                Matchmaking.Draw(player.Work, edition, [player]);
                var state = player.Work.FindTournament(edition, player.Id)!.State;
                var seats = state.Bracket[0].SelectMany(pair => (ObjectId[])[pair.First, pair.Second]).ToList();
                Assert.Equal(state.Sides.Select(side => side.Id).ToHashSet(), seats.ToHashSet());

                var (middling, keenest) = (state.Sides[4], state.Sides[^1]);
                Assert.True(keenest.Entrants[0].Targets!.Min() > middling.Entrants[0].Targets!.Max());
                Assert.NotEqual(seats.IndexOf(player.Id) / 4, seats.IndexOf(keenest.Id) / 4);
                firstOpponents.Add(state.Sides.FindIndex(side => side.Id == seats[seats.IndexOf(player.Id) ^ 1]));
            }

            Assert.True(firstOpponents.Count > 1);
        });
    }

    [Fact]
    public async Task Who_joins_a_clan_late_neither_scores_nor_is_paid_even_as_a_former_member()
    {
        await Enter(CompetitionType.Cvc);
        await TravelTo(edition.EndOf((int)CvcStage.Stage1) - Minute);
        var before = (await Ask(new CvcActiveTournamentsRequest())).Tournaments[0];
        Assert.Contains(before.MilestoneRewards, it => it.Available);

        var clan = (await Ask(new ClanStatusRequest())).Clan!;
        await Ask(new ClanLeaveRequest());
        await Ask(new ClanJoinRequest { ClanId = clan.Id });
        await Play(3);
        Assert.Empty((await Ask(new CvcAnalyticsEventsRequest())).Events);
        Assert.DoesNotContain((await Ask(new CvcActiveTournamentsRequest())).Tournaments[0].MilestoneRewards, it => it.Available);
        await Refused(ErrorCode.CvcJoinedTimeRequirementMissed, new CvcMilestoneRewardClaimRequest { TournamentId = edition.Id, Stage = CvcStage.Stage1 });

        await GoTo((int)CvcStage.Finished);
        await Refused(ErrorCode.CvcJoinedTimeRequirementMissed, new CvcTournamentRewardClaimRequest { TournamentId = edition.Id });
        await TravelTo(Now.AddDays(2));

        // What was open when the player left has come by then, and nothing since.
        Assert.Equal([MailType.CvcStageReward], await CupMails());
    }

    [Fact]
    public async Task Who_is_removed_before_collecting_the_prize_gets_it_by_mail()
    {
        await Enter(CompetitionType.Cvc);
        await GoTo((int)CvcStage.Finished);
        var before = await CupMails();
        Assert.DoesNotContain(MailType.CvcTournamentReward, before);

        Edit(player => player.OwnClan().Kick(player.Id, player.Id));
        Assert.Equal([.. before, MailType.CvcTournamentReward], await CupMails());
        await TravelTo(Now.AddDays(9));
        Assert.Equal([.. before, MailType.CvcTournamentReward], await CupMails());
    }

    [Fact]
    public async Task A_founded_clan_is_too_young_at_first_and_qualifies_the_week_after()
    {
        await Start();
        Folder.Switch(new { ClockOffset = Now - DateTime.UtcNow, TokenLifetime = TimeSpan.FromDays(1000) });
        Assert.Empty((await Ask(new CvcActiveTournamentsRequest())).Tournaments);
        Edit(player =>
        {
            player.State.Created -= TimeSpan.FromDays(1);
            player.Found(new ClanState { Name = "Ours", Created = player.Now });
        });
        Assert.Equal(CvcMemberStatus.ClanCreationRestriction, (await Ask(new CvcActiveTournamentsRequest())).Tournaments[0].Status);

        Folder.Switch(new { ClockOffset = Now.AddHours(2) - DateTime.UtcNow, TokenLifetime = TimeSpan.FromDays(1000) });
        await Changes();
        edition = NextEdition(CompetitionType.Cvc);
        await GoTo((int)CvcStage.Stage1);
        Assert.True((await Ask(new CvcActiveTournamentsRequest())).Tournaments[0] is { Status: CvcMemberStatus.Participant, Grid.Clans.Count: 8 });
    }

    [Fact]
    public async Task A_player_and_a_clan_that_began_with_a_wrong_clock_are_not_too_young_for_years()
    {
        await TravelTo(Noon.AddDays(400));
        await Start();
        Edit(player => player.Found(new ClanState { Name = "Ours", Created = player.Now }));
        await TravelTo(Noon);
        await Start();

        edition = NextEdition(CompetitionType.Cvc);
        await GoTo(CompetitionRules.Upcoming);
        Assert.Equal(CvcMemberStatus.None, Assert.Single((await Ask(new CvcActiveTournamentsRequest())).Tournaments).Status);
    }

    [Fact]
    public async Task Months_without_a_server_end_the_open_tournament_once_and_draw_nobody_who_is_away()
    {
        await Enter(CompetitionType.Ladder);
        await GoTo((int)LadderStage.Active);
        await Play(100);

        await TravelTo(edition.StartOf((int)LadderStage.Active).AddDays(20 * 7 + 1));
        await Start();
        var mails = (await Mails()).Where(it => it.Type >= MailType.LadderTournamentFinished).Select(it => it.Type);
        Assert.Equal(
            [MailType.LadderStageReward, MailType.LadderTournamentFinished, MailType.LadderTournamentReward, MailType.LadderTournamentFinished], mails);
        Assert.True((await Ask(new LadderActiveTournamentsRequest())).Tournaments is [{ Status: LadderMemberStatus.CharacterPresenceRestriction, Grid: null }]);
    }

    [Fact]
    public async Task Opponents_fill_the_ladder_and_gain_points_through_the_day()
    {
        await Enter(CompetitionType.Ladder);
        await GoTo((int)LadderStage.Active);
        var earlier = await Grid();
        Assert.Equal(Enumerable.Range(1, Constants.LadderCapacity), earlier.Places.Values.Order());
        Assert.Equal(earlier.Places.Keys.ToHashSet(), earlier.Profiles.Select(it => it.CharacterId).ToHashSet());
        for (var i = 0; i < 8; i++)
        {
            await TravelTo(Now.AddHours(3));
            var later = await Grid();
            Assert.All(later.Points, row => Assert.True(row.Value >= earlier.Points[row.Key]));
            Assert.True(later.Points.Values.Sum() > earlier.Points.Values.Sum());
            earlier = later;
        }

        async Task<LadderGridDto> Grid() => (await Ask(new LadderActiveTournamentsRequest())).Tournaments[0].Grid!;
    }

    [Fact]
    public async Task Small_amounts_add_up_to_a_task_and_each_event_is_handed_out_once()
    {
        await Enter(CompetitionType.Pvp);
        await GoTo((int)PvpStage.Stage1);
        for (var i = 0; i < 4; i++)
            Edit(player =>
            {
                player.Inventory.AddGold(Constants.PvpSpendGoldPerTask);
                player.Inventory.TakeGold(Constants.PvpSpendGoldPerTask * 6 / 10);
            });

        var points = Rules.PvpTasks.Single(row => row.Type == CompetitionTaskType.SpentGold).Points;
        Assert.Equal([points, 2 * points], (await Ask(new PvpAnalyticsEventsRequest())).Events.Select(it => (int)it.CurrentStageEarnedPoints));
        Assert.Empty((await Ask(new PvpAnalyticsEventsRequest())).Events);
        Assert.Equal(2 * points, (await Ask(new PvpEarnedPointsRequest { TournamentId = edition.Id })).StagePoints[PvpStage.Stage1]);
        await Refused(ErrorCode.PvpTournamentNotFound, new PvpEarnedPointsRequest { TournamentId = edition.Id, CharacterId = ObjectId.New() });
    }

    /// <param name="isRunning">The clock is put right while the server runs, and in the next round.</param>
    [Theory]
    [InlineData(CompetitionType.Ladder, 400, false)]
    [InlineData(CompetitionType.Pvp, 7, false)]
    [InlineData(CompetitionType.Pvp, 7, true)]
    [InlineData(CompetitionType.Cvc, 7, false)]
    [InlineData(CompetitionType.Ladder, -9000, false)]
    [InlineData(CompetitionType.Pvp, -9000, true)]
    [InlineData(CompetitionType.Pvp, -12, false)]
    [InlineData(CompetitionType.Cvc, -12, false)]
    public async Task Who_leads_still_wins_after_a_start_with_a_wrong_clock(CompetitionType type, int daysOff, bool isRunning)
    {
        await Enter(type);
        foreach (var stage in edition.Rounds)
        {
            await GoTo(stage);
            await Play((int)(20 * (edition.EndOf(stage) - edition.StartOf(stage)).TotalDays));
            if (stage != edition.Rules.FirstRound)
                continue;

            var before = Now;
            await TravelTo(before.AddDays(daysOff));
            await Start();
            await Play(1);
            if (isRunning)
            {
                await TravelTo(edition.EndOf(stage) + Minute);
                await Player.SignIn();
            }
            else
            {
                await TravelTo(before + Minute);
                await Start();
            }
        }

        await GoTo(edition.Rules.Finished);
        var mail = Assert.Single(await Mails(), it => it.Attachment is null);
        Assert.Equal("1", mail.Parameters![0].Value);
        var statistics = (await Profile()).Statistics;
        var clanCups = (await Ask(new ClanStatusRequest())).Clan?.Statistics.CvcResults.Sum(it => it.Count) ?? 0;
        Assert.Equal(1, statistics.PvpResults.Sum(it => it.Count) + statistics.LadderResults.Sum(it => it.Count) + clanCups);
    }

    [Fact]
    public async Task A_start_with_a_clock_that_was_ahead_costs_no_place_when_its_time_comes()
    {
        await Enter(CompetitionType.Pvp);
        var announced = Now;
        await TravelTo(announced.AddDays(8));
        await Start();
        for (var day = 0; day < 10; day++)
        {
            await TravelTo(announced.AddDays(day));
            await Changes();
        }

        Assert.Equal(PvpMemberStatus.Participant, (await Ask(new PvpActiveTournamentsRequest())).Tournaments[0].Status);
    }

    [Fact]
    public async Task A_start_with_a_clock_that_was_ahead_draws_no_newcomer_into_a_duel_that_runs()
    {
        edition = NextEdition(CompetitionType.Pvp);
        var nextRound = edition.EndOf(edition.Rules.FirstRound) + Minute;
        var arrival = nextRound.AddHours(-12);
        foreach (var moment in (DateTime[])[arrival, nextRound, arrival + Minute, nextRound + Minute])
        {
            await TravelTo(moment);
            await Start();
            Edit(PassCampaign);
        }

        Assert.Equal(PvpMemberStatus.CharacterPresenceRestriction, (await Ask(new PvpActiveTournamentsRequest())).Tournaments[0].Status);
    }

    [Fact]
    public async Task Clans_that_are_made_up_for_a_league_are_in_it_and_play_there_again()
    {
        await Start();
        Edit(player =>
        {
            // One that has become too small for the cup stays out of it.
            MadeUpClans.Populate(player);
            var small = player.Work.AllClans()[0];
            while (small.Members.Count >= Constants.CvcQualifiedMembers)
                small.RemoveMember(small.Members[0].Id);

            // No made-up clan gets into the two highest leagues.
            foreach (var league in Rules.ClanLeagues.Where(row => row.Type <= LeagueType.Gold))
            {
                var drawn = Draw(league.Type);
                Assert.All(drawn, clan => Assert.InRange(clan.Power, league.MinPower, league.MaxPower));
                Assert.DoesNotContain(small, drawn);
                var clans = player.Work.AllClans().Count;
                var later = Enumerable.Range(0, 4).SelectMany(_ => Draw(league.Type)).ToHashSet();
                Assert.True(later.Count > drawn.Count, $"The same clans play in every cup of {league.Type}.");
                Assert.Equal((league.Type, clans), (league.Type, player.Work.AllClans().Count));
            }

            List<Clan> Draw(LeagueType league) => new MadeUpOpponents(player.Work, default).TakeClans(league, 7);
        });
    }

    [Fact]
    public void Editions_follow_each_other_without_a_gap_and_keep_their_last_instant()
    {
        foreach (var competition in Competition.All(Rules))
        {
            var running = competition.EditionAt(Noon)!;
            var end = running.EndOf(running.Rules.Finished);
            Assert.Equal(running.Id, competition.EditionAt(end)!.Id);
            Assert.Equal(end, competition.EditionAt(end.AddTicks(1))!.Begin);
        }
    }

    [Fact]
    public async Task A_higher_speed_is_served_under_a_version_of_its_own()
    {
        Folder.Switch(new { CompetitionSpeed = 24 });
        await using var host = await Folder.Start();
        using var caller = await Caller.Join(host.Address);
        var metadata = await caller.Ask(new MetadataRequest());
        var served = GameSettingsJson.Read(await caller.Http.GetStringAsync(metadata.SettingsUrl));

        Assert.Equal(metadata.SettingsVersion, served.Version);
        Assert.NotEqual(Rules.Version, served.Version);
        Assert.Equal(Rules.LadderDescriptors[0].ActiveDuration / 24, served.LadderDescriptors[0].ActiveDuration);
        host.EditPlayer(caller.Account.CharacterId, player => player.State.Created -= TimeSpan.FromDays(1));
        Assert.True((await caller.Ask(new LadderActiveTournamentsRequest())).Tournaments[0].BeginTime > DateTime.UtcNow.AddHours(-7.1));
    }

    /// <summary>A player who may take part in this competition alone, at the announcement of its next edition.</summary>
    async Task Enter(CompetitionType type)
    {
        if (type != CompetitionType.Pvp)
            Rules.PvpDescriptors.Clear();
        if (type != CompetitionType.Ladder)
            Rules.LadderDescriptors.Clear();
        await Start();
        Edit(player =>
        {
            PassCampaign(player);
            if (type != CompetitionType.Cvc)
                return;

            var clan = MadeUpClans.Create(player.Work, default, MadeUpClans.WeakestPower);
            clan.State.Statistics.CvcResults.Clear();
            clan.Admit(player.Id, ClanMemberType.Warrior);
        });
        await ResetMirror();
        edition = NextEdition(type);
        await GoTo(CompetitionRules.Upcoming);
    }

    void PassCampaign(Player player)
    {
        foreach (var mission in Rules.CampaignMissions)
            player.Advance(mission, mission.NumberOfLevels);
    }

    Edition NextEdition(CompetitionType type) => Competition.All(Rules)[(int)type].EditionAt(Now.AddDays(7))!;

    async Task GoTo(int stage)
    {
        await TravelTo(edition.StartOf(stage) + Minute);
        await Changes();
    }

    /// <summary>Battles as the scripted player has won them from 1/10 to 3/3, on average.</summary>
    async Task Play(int battles)
    {
        for (var i = 0; i < battles; i++)
        {
            Edit(player => player.Inventory.AddEnergy(Constants.EnergyForBattle));
            var statistics = new BattleStatisticsDto { KilledMonsters = 54, KilledBosses = i % 5 % 2, SpinRoulettes = 1 };
            await Fight(new() { Chapter = 2, Mission = 4, Level = 9, GainedXp = 210, Statistics = statistics });
        }
    }

    async Task<List<MailDto>> Mails() =>
        (await Ask(new MailListRequest())).Mails.FindAll(it => it.Type != MailType.Information && it.CreatedOn > edition.StartOf(edition.Rules.FirstRound));

    async Task<IEnumerable<MailType>> CupMails() =>
        (await Mails()).Select(it => it.Type).Where(type => type is >= MailType.CvcTournamentFinished and <= MailType.CvcStageReward);

    void Edit(Action<Player> edit) => Host.EditPlayer(Player.Account.CharacterId, edit);
}
