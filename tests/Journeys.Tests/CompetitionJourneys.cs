/*
 * Drives a game client against a test server through the three kinds of competition, from the
 * announcement to the prizes, and through cases where a player is barred, banned, late or met by
 * failing calls. The field type picks the controller, the lobby button, the server path, the mail
 * types and the picture names, so Announce or the test itself sets it before the helpers that need
 * it run. The long journeys call Announce, move the clock with CrossInto, earn points with
 * WinBattle and ScoreToWin, and end with EndWeek. The helpers share one screen, and several rely
 * on the competition window being open or closed as the previous step left it.
 */
using Game.Social;
using Game.UI.Views;
using Platform;
using Settings.Game.Enums;

namespace Journeys.Tests;

/// <summary>The journeys begin on a Wednesday, when the ladder is announced and the other two are in their first round.</summary>
public class CompetitionJourneys : Journey
{
    /// <summary>
    /// Has to beat the opponent of a round and to reach the first goal at one stroke; ScoreToWin
    /// asserts the latter.
    /// </summary>
    const int WinningPoints = 20_000;

    /// <summary>
    /// The margin kept before or after a deadline. CrossInto lets 1.5 seconds pass before the
    /// change and 4 more across it, so its checks hold only while this stays above 1.5 and below
    /// 5.5 seconds.
    /// </summary>
    static readonly TimeSpan Moment = TimeSpan.FromSeconds(3);

    /// <summary>
    /// xUnit makes a new instance for each case, so the value doesn't leak from one journey into
    /// the next.
    /// </summary>
    CompetitionType type;

    /// <summary>
    /// Looked up afresh at each use, so it follows both a change of type and a restart of the
    /// player.
    /// </summary>
    CompetitionController Competition => type switch
    {
        CompetitionType.Cvc => Player.Service<UserClanTournamentsController>(),
        CompetitionType.Pvp => Player.Service<PvpTournamentsController>(),
        _ => Player.Service<LadderController>(),
    };

    string HudButton => type switch
    {
        CompetitionType.Cvc => nameof(TournametsHudButton),
        CompetitionType.Pvp => nameof(PvpHudButton),
        _ => nameof(LadderHudButton),
    };

    /// <summary>
    /// The end of the path on which calls are counted and faults are set: Pvp gives
    /// "/pvp/tournaments".
    /// </summary>
    string TournamentsCall => $"/{type.ToString().ToLowerInvariant()}/tournaments";

    [Theory]
    [InlineData(CompetitionType.Cvc)]
    [InlineData(CompetitionType.Pvp)]
    [InlineData(CompetitionType.Ladder)]
    public void A_winner_goes_from_the_announcement_to_the_cup(CompetitionType kind)
    {
        // The journey counts calls, and an expired token would repeat one.
        Server.Switch("TokenLifetime", TimeSpan.FromDays(100));
        Announce(kind);
        // Cvc has a qualification to get through first. The other two cross into matchmaking
        // straight from the announcement.
        if (kind == CompetitionType.Cvc)
            Qualify();
        CrossInto(Competition.Rules!.Matchmaking);
        Player.See(ScriptLocalization.Competition_Matchmaking);

        // Stages count on from FirstRound, while reports count rounds from 1, hence the
        // subtraction below: the stage after FirstRound is round 2.
        for (var stage = Competition.Rules.FirstRound; stage < Competition.Rules.Finished; stage++)
        {
            CrossInto(stage);
            Player.See(ScriptLocalization.Competition_Table);
            WinBattle();
            Player.Skip(TimeSpan.FromHours(14));
            Player.Pass(2);
            Open();
            Picture($"Tasks{stage}");
            ShowTable($"Table{stage}");

            Player.Tap(ScriptLocalization.Competition_Tasks);
            ScoreToWin(round: stage - Competition.Rules.FirstRound + 1);
            // Claim taps the button twice, so a single call here shows that the second tap sends
            // nothing.
            var calls = Player.CallsDuring(() => Claim(Competition.GetMilestones()[0].Bundle));
            Assert.Single(calls, call => call.EndsWith("/milestone/claim"));
            if (stage == Competition.Rules.FirstRound)
                Picture("Claimed");
        }

        CrossInto(Competition.Rules.Finished);
        Picture("Over");
        if (kind == CompetitionType.Cvc)
            Assert.Contains(" 60", Player.See<ClanTournamentTasksTab>().MyPoints);
        Player.Back();
        Open();
        Player.See(ScriptLocalization.competition_finished_can_claim_rewards);
        Picture("Rewards");
        Claim(Competition.GetRewards()[0].Bundle);
        Player.See(ScriptLocalization.RewardAlreadyClaimed);
        // The first two calls of that second are left out of the check; from the third on, none
        // may concern a reward.
        Assert.DoesNotContain(Player.CallsDuring(() => Player.Pass(1)).Skip(2), call => call.Contains("/reward/"));
        ShowTable("Result");

        EndWeek();
        // The tournament reward was claimed by hand above, so no mail may bring it again. The
        // stage rewards still bring one mail, since the journey claims just the first goal of each
        // round.
        Assert.Equal((1, 1, 0), (CountMails(MailType.CvcStageReward), CountMails(MailType.CvcTournamentFinished), CountMails(MailType.CvcTournamentReward)));
        ShowCups();
    }

    /// <summary>
    /// The battle's points are the player's whole score here. Without ScoreToWin they are too few
    /// to win the first round, which is what puts the player out.
    /// </summary>
    [Theory]
    [InlineData(CompetitionType.Cvc)]
    [InlineData(CompetitionType.Pvp)]
    [InlineData(CompetitionType.Ladder)]
    public void Who_drops_out_watches_on_and_gets_the_rest_by_mail(CompetitionType kind)
    {
        Announce(kind);
        CrossInto(Competition.Rules!.FirstRound);
        WinBattle();
        Open();
        // The ladder has no rounds to be knocked out of, so it goes straight on to the end.
        if (kind != CompetitionType.Ladder)
        {
            CrossInto(Competition.Rules.FirstRound + 1);
            Player.See(ScriptLocalization.Competition_Out);
            Picture("Out");
            Player.Tap(ScriptLocalization.Competition_Table);
            Player.See(ScriptLocalization.competition_Stage2);
            Player.Tap("Round 1");
            Picture("Lost");
            Player.Tap(ScriptLocalization.Competition_Tasks);
            Player.Tap(ScriptLocalization.Competition_Table);
            Player.See(ScriptLocalization.competition_Stage1);
            Player.Tap("Side");
            // A side of the table opens a player's profile or a clan's points, depending on the
            // kind, and either will do.
            Player.Until(() => Player.Sees<ProfileWindow>() || Player.Sees<ClanPointsCompetitionPopup>());
            Picture("Details");
            Player.Back();
            if (kind == CompetitionType.Cvc)
                TapTwoClansAtOnce();
            Player.Tap(ScriptLocalization.Competition_Tasks);
        }

        CrossInto(Competition.Rules.Finished);
        Player.See(string.Format(ScriptLocalization.Competition_Over, Competition.MyPlace));
        Assert.InRange(Competition.MyPlace, 5, 50);

        EndWeek();
        // Nothing is claimed in this journey, so the reward of a bracket comes by mail. The
        // ladder's player gets the closing mail alone.
        Assert.Equal((1, kind == CompetitionType.Ladder ? 0 : 1), (CountMails(MailType.CvcTournamentFinished), CountMails(MailType.CvcTournamentReward)));
        Player.Tap(ScriptLocalization.Hud_Mail);
        Player.See(ScriptLocalization.MailCompetitionFinished_Title);
        Picture("Mail");
    }

    [Fact]
    public void Who_cannot_take_part_is_told_why()
    {
        var constants = Server.Settings.Constants;
        Server.Switch("Life", new { Pace = 0 });
        Player.Start(Account.Ready.Founded("Lone Wolves"));
        Player.Picture("Lobby");
        See(CompetitionType.Ladder,
            string.Format(ScriptLocalization.Competition_Missed_Text, constants.LadderRequiredMission, constants.LadderRequiredChapter));
        See(CompetitionType.Pvp,
            string.Format(ScriptLocalization.competition_cant_participate_text1, constants.PvpRequiredMission, constants.PvpRequiredChapter));
        See(CompetitionType.Cvc, ScriptLocalization.ClanCup_TooYoung);

        // Changes the account while the game is running. The chapter requirement no longer bars
        // the player from the duels, so the next reason has to show instead.
        Server.Prepare(Player.DeviceId, Account.New.ChapterDone(2));
        See(CompetitionType.Pvp, ScriptLocalization.Competition_Presence);
        Player.Skip(TimeSpan.FromDays(7));
        See(CompetitionType.Cvc, ScriptLocalization.ClanCup_NotQualified);

        void See(CompetitionType kind, string text)
        {
            type = kind;
            Open();
            Player.See(text);
            // The day tells the two Cvc pictures apart, which are taken a week from each other.
            Picture($"Barred{Server.Now.Day}");
            Player.Back();
        }
    }

    [Fact]
    public void Who_joins_a_playing_clan_only_watches()
    {
        type = CompetitionType.Cvc;
        Server.Switch("Life", new { Pace = 0 });
        Server.Start();
        Server.Prepare("a clanmate", Account.Ready.InClan());
        // The clock moves before the player starts, so the clan is already playing when this
        // member turns up.
        Server.MoveClock(TimeSpan.FromDays(7.6));
        Player.Start(Account.Ready.JoinedJustNow());

        Open();
        Player.See(ScriptLocalization.Competition_NewMember);
        Picture("NewMember");
        // The points are enough for the first goal, so the missing claim below is due to the late
        // joining and not to a low score.
        Assert.True(Competition.GetEarnedPoints() > Competition.GetMilestones()[0].Points);
        // Calls the item's handler directly, which tests the refusal itself and not just the state
        // of a button.
        Assert.DoesNotContain(Player.CallsDuring(() => Sight.All<MilestoneItem>()[0].ClaimReward()), call => call.EndsWith("/claim"));
    }

    [Fact]
    public void Who_leaves_the_clan_gets_the_goals_that_were_reached_by_mail()
    {
        Announce(CompetitionType.Cvc);
        Qualify();
        CrossInto(Competition.Rules!.Matchmaking);
        CrossInto(Competition.Rules.FirstRound);
        WinBattle();
        ScoreToWin(round: 1);

        Player.GoTo(MenuPageType.Clan);
        Player.Tap("Leave");
        Player.Tap(ScriptLocalization.OK);
        Player.See<SearchClanTab>();
        // The goal was reached but not claimed before leaving, so its reward has to arrive as one
        // mail.
        Player.Until(() => CountMails(MailType.CvcStageReward) == 1);
        Player.GoTo(MenuPageType.Stage);
        Player.Tap(ScriptLocalization.Hud_Mail);
        Player.See(ScriptLocalization.MailCompetitionReward_Text);
        Picture("GoalsByMail");
    }

    [Fact]
    public void A_goal_that_clanmates_reach_marks_the_way_to_the_clan_cup()
    {
        type = CompetitionType.Cvc;
        Player.Start(Account.Ready.InClan());
        // Nobody plays a battle here and, unlike in Announce, the Life switch is left alone, so
        // the goal must come with time. The loop gives up after ten days, in 80 steps of three
        // hours.
        for (var hours = 0; hours < 10 * 24 && !Competition.HaveUnclaimedMileStonesReward; hours += 3)
        {
            Server.MoveClock(TimeSpan.FromHours(3));
            Player.Pass(2.2);
        }

        Assert.True(Competition.HaveUnclaimedMileStonesReward);

        // The button goes with the clan, though the server no longer answers about the cup.
        Player.Expect(RandomJourneys.FaultMessages);
        Server.SetFaults(new { Path = "*" + TournamentsCall, Status = 503, Calls = 1000 });
        Player.See(HudButton);
        Player.Service<UserClanController>().SendClanLeaveRequest();
        Player.SeeNo(HudButton);
    }

    [Fact]
    public void The_announcement_leads_a_player_without_a_clan_to_the_clans_and_comes_only_once()
    {
        // The ladder would be announced at this time too, and its popup could stand in for the one
        // that is meant.
        Server.Settings.LadderDescriptors.Clear();
        Player.GetsAnnouncements = true;
        Player.Start(Account.Ready);
        Player.Picture("NoClan");
        Player.Tap(ScriptLocalization.ClanCup_FindClan);
        Player.Until(() => Sight.All<MainMenu>()[0].CurrentPage == (int)MenuPageType.Clan);

        Player.Restart();
        Player.Pass(1);
        Assert.False(Player.Sees<AnnouncementPopup>() || Player.Sees(nameof(TournametsHudButton)) || Player.Sees(nameof(LadderHudButton)));
    }

    [Fact]
    public void Who_is_banned_in_the_lobby_opens_no_competition_until_the_ban_is_lifted()
    {
        Player.Start(Account.Ready.ChapterDone(1));
        Server.Switch("Ban", true);
        Player.See<BanPermanentPopup>();
        Player.Back();
        // The first popup must be gone, or the next sight of one wouldn't prove that the button
        // brought it up.
        Player.SeeNo<BanPermanentPopup>();
        Player.Tap(nameof(PvpHudButton));
        Player.See<BanPermanentPopup>();
        Assert.False(Player.Sees<PvpUpcomingWindow>());

        Server.Switch("Ban", false);
        Player.Back();
        Player.Pass(2);
        Player.Tap(nameof(PvpHudButton));
        Player.See<PvpUpcomingWindow>();
    }

    [Fact]
    public void A_server_that_fails_after_a_stage_has_ended_is_asked_at_most_once_a_second()
    {
        type = CompetitionType.Ladder;
        Player.Start(Account.Ready);
        Open();
        // Stops three seconds before the stage ends. Of the seven seconds that pass below, about
        // four lie after the end, and at one question a second that makes four calls, give or take
        // one.
        Player.Skip(Competition.GetActiveTimer() - Moment);
        Server.SetFaults(new { Path = "*" + TournamentsCall, Code = 117, Calls = 1000 });
        var calls = Player.CallsDuring(() => Player.Pass(Moment.TotalSeconds + 4));
        Assert.InRange(calls.Count(call => call.EndsWith(TournamentsCall)), 3, 5);
    }

    [Fact]
    public void The_announcement_does_not_send_a_member_to_look_for_a_clan_when_the_clan_comes_late()
    {
        Server.Settings.Constants.CvcStartOffset = new TimeSpan(2, 8, 50, 0);
        Server.Settings.LadderDescriptors.Clear();
        Server.Settings.PvpDescriptors.Clear();
        Player.GetsAnnouncements = true;
        Player.Expect(RandomJourneys.FaultMessages);
        // The first five answers about the clan fail, so the announcement opens as if there were
        // none. Its button has to change once the clan is known, without the popup being opened
        // again.
        Server.SetFaults(new { Path = "*/clan/status", Status = 500, Calls = 5 });
        Player.Start(Account.Ready.InClan());
        Player.See(ScriptLocalization.ClanCup_FindClan);
        Player.Until(() => Player.Service<UserClanController>().InClan, seconds: 60);
        Player.See(ScriptLocalization.Competition_Look);
    }

    [Fact]
    public void A_late_word_that_there_is_no_clan_closes_no_duels()
    {
        Player.Expect(RandomJourneys.FaultMessages);
        Server.Start();
        // Puts off the news that the player has no clan until the duel window is open. That news
        // may close what belongs to a clan, but not this window.
        Server.SetFaults(new { Path = "*/clan/status", Status = 500, Calls = 3 });
        Player.Start(Account.Ready.ChapterDone(1));
        Player.Tap(nameof(PvpHudButton));
        Player.See<PvpUpcomingWindow>();
        Player.Pass(30);
        Assert.True(Player.Sees<PvpUpcomingWindow>());
    }

    [Fact]
    public void The_players_own_points_come_though_the_first_answer_fails()
    {
        Announce(CompetitionType.Cvc);
        CrossInto((int)CvcStage.Qualification);
        Server.Prepare(Player.DeviceId, Account.New.Scored(WinningPoints));
        Player.Pass(2);
        Player.Back();
        Player.Expect(RandomJourneys.FaultMessages);
        Server.SetFaults(new { Path = "*/cvc/points", Status = 500 });
        Open();
        // Asks for exactly the prepared points, so no battle may be won earlier in this journey:
        // it would add to them.
        Player.Until(() => Player.See<ClanQualificationWindow>().MyPoints == WinningPoints);
        Picture("OwnPoints");
    }

    /// <summary>Starts the game with this competition alone, in the first minutes of a new edition, and follows the announcement to the window.</summary>
    void Announce(CompetitionType kind)
    {
        type = kind;
        var constants = Server.Settings.Constants;
        // All three offsets are 2 days, 8 hours and 50 minutes, so whichever kind is kept has just
        // begun. This and the clearing of the other kinds must come before Player.Start, when the
        // game takes its settings.
        constants.CvcStartOffset = constants.PvpStartOffset = constants.LadderStartOffset = new TimeSpan(2, 8, 50, 0);
        if (kind != CompetitionType.Cvc)
            Server.Settings.CvcDescriptors.Clear();
        if (kind != CompetitionType.Pvp)
            Server.Settings.PvpDescriptors.Clear();
        if (kind != CompetitionType.Ladder)
            Server.Settings.LadderDescriptors.Clear();
        Server.Switch("Life", new { Pace = 0 });

        Player.GetsAnnouncements = true;
        // ShowTable looks for the name Willow in the brackets of players, so the two must change
        // together.
        Player.Start(Account.Ready.Named("Willow").MissionDone(2, 4).Strong().InClan());
        Player.See<AnnouncementPopup>();
        Picture("Announcement");
        Player.Tap(ScriptLocalization.Competition_Look);
        Player.See(ScriptLocalization.Competition_Upcoming);
        Picture("Upcoming");
    }

    /// <summary>
    /// Needs the table of a Cvc round on the screen with at least two sides.
    /// </summary>
    void TapTwoClansAtOnce()
    {
        Player.SeeNo<ClanPointsCompetitionPopup>();
        var sides = Sight.All<Button>().FindAll(side => side.Object.Name == "Side");
        // Raises both clicks in the same frame, which taps through the player could not do. The
        // popup must show the clan clicked last, and one Back must be enough to leave none behind.
        sides[0].Clicked.Raise();
        sides[1].Clicked.Raise();
        var shown = Player.See<ClanPointsCompetitionPopup>().Data!.Clan.Name;
        List<Label> texts = [];
        sides[1].Object.GetAll(texts, Platform.Find.Children);
        Assert.Contains(shown, texts.Select(text => text.Text));
        Player.Back();
        Player.SeeNo<ClanPointsCompetitionPopup>();
    }

    void Qualify()
    {
        CrossInto((int)CvcStage.Qualification);
        WinBattle();
        Player.Skip(TimeSpan.FromHours(15));
        Player.Pass(2);
        Open();
        Player.See(ScriptLocalization.ClanCup_QualifiedMembers);
        Picture("Qualification");
        Player.Tap("Members' points");
        Player.See<ClanPointsCompetitionPopup>();
        Picture("Members");
        Player.Back();
    }

    /// <summary>Lives through the beginning of a stage with the window open.</summary>
    void CrossInto(int stage)
    {
        // Jumps to three seconds before the stage. If it begins at 12:00:00 and it is 09:00:00,
        // the skip is 2:59:57. Stages in between may be leapt over, as long as the client has
        // reached the one just before when the assertion runs.
        Player.Skip(Competition.Tournament!.BeginTime + Competition.Rules!.DelayOf(stage) - Moment - Server.Now);
        Player.Pass(1.5);
        Assert.Equal(stage - 1, Competition.Stage);

        // One question each for the timer's end, the server's flag, and a window that takes over.
        var calls = Player.CallsDuring(() => Player.Pass(4));
        Assert.InRange(calls.Count(call => call.EndsWith(TournamentsCall)), 1, 3);
        Assert.Equal(stage, Competition.Stage);
        Assert.True(Competition.GetActiveTimer() > TimeSpan.FromMinutes(30));
    }

    void Open()
    {
        // The double tap makes each opening also a test that a second tap does no harm.
        Player.DoubleTap(HudButton);
        Player.See("Back");
        Player.SeeNo("Waiting");
    }

    /// <summary>
    /// Expects the competition window to be open, closes it, and returns in the lobby with the
    /// window still closed. Callers that want to see the result call Open.
    /// </summary>
    void WinBattle()
    {
        Player.Back();
        Player.SeeNo("Back");
        Player.StartMission(1, 1);
        Player.PlayMission();
        Player.See<SessionResultWindow>();
        // The number of windows after a battle varies, so Back is repeated until the button of the
        // competition is within reach.
        while (!Player.CanTap(HudButton))
        {
            Player.Back();
            Player.Pass(0.5);
        }

        // The points arrive after the battle, and callers go on to compare them.
        Player.Until(() => Competition.GetEarnedPoints() > 0);
    }

    /// <summary>
    /// Gives the points on the server and waits for the client to notice. Callers win a battle
    /// first, because the last check wants more than WinningPoints.
    /// </summary>
    void ScoreToWin(int round)
    {
        var report = Assert.Single(Player.ReportsDuring(() =>
        {
            Server.Prepare(Player.DeviceId, Account.New.Scored(WinningPoints));
            Player.Pass(2);
        }));
        Assert.Equal(type == CompetitionType.Cvc ? "ClanTaskCompleted" : "CompetiotionTaskCompleted", report.Name);
        // For the first round this reads "KilledMonsters 20000 1". The number is compared as plain
        // digits, without separators.
        Assert.Equal($"KilledMonsters {WinningPoints} {round}", report.Values("TaskId", "Points", "Stage"));
        Assert.True(Competition.HaveUnclaimedMileStonesReward && Competition.GetEarnedPoints() > WinningPoints);
    }

    void Claim(int bundle)
    {
        var gold = Player.Service<UserModel>().Gold;
        // Worked out before the tap, since gold.Current changes with the claim. With 500 in hand
        // and 100 in the bundle, client and server must both end at 600, so a double tap that paid
        // twice would fail. Single demands exactly one entry of gold in the bundle.
        var expected = gold.Current + Competition.GetLoot(bundle).Single(loot => loot.Type == LootItemType.Gold).Amount;
        Player.DoubleTap(ScriptLocalization.Button_Claim);
        Player.See("done");
        Assert.Equal((expected, expected), (gold.Current, Player.OnServer.Inventory.Gold));
    }

    void ShowTable(string picture)
    {
        Player.Tap(ScriptLocalization.Competition_Table);
        // The ladder has no rounds, so its table is just pictured. Round counts from 0 and the
        // titles from 1: Round 0 looks for competition_Stage1.
        if (Competition is BracketController bracket)
        {
            Player.See(ScriptLocalization.Get($"competition_Stage{bracket.Round + 1}"));
            Player.See(type == CompetitionType.Cvc ? "Green Sprouts" : "Willow");
        }

        Picture(picture);
    }

    /// <summary>The window closes by itself when the next edition begins.</summary>
    void EndWeek()
    {
        // Lands three seconds after the edition's end, when the window should be gone without a
        // tap.
        Player.Skip(Competition.GetActiveTimer() + Moment);
        Player.SeeNo("Back");
        Player.Pass(2);
    }

    /// <summary>
    /// Starts from the lobby, where EndWeek leaves the player.
    /// </summary>
    void ShowCups()
    {
        if (type == CompetitionType.Cvc)
            Player.GoTo(MenuPageType.Clan);
        else
            Player.Tap(nameof(AvatarHudButton));
        Player.Pass(1);
        Player.Tap(type == CompetitionType.Cvc ? "Cups" : "Prizes");
        Player.See("×1");
        Picture("Cups");
    }

    /// <summary>
    /// The mail types of the kinds lie 100 apart in the order of CompetitionType, so callers name
    /// the Cvc type and a kind with the value 1 is counted at that type plus 100.
    /// </summary>
    int CountMails(MailType ofClans) => Player.Service<MailController>().Mails.Count(mail => mail.MailDto.Type == ofClans + 100 * (int)type);

    /// <summary>
    /// The kind in front keeps the cases of a theory from sharing a picture's name.
    /// </summary>
    void Picture(string name) => Player.Picture($"{type}{name}");
}
