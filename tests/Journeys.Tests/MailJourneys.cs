using Game.Sessions;
using Game.Social;
using Game.UI.Views;
using Platform;

namespace Journeys.Tests;

public class MailJourneys : Journey
{
    MailController Mailbox => Player.Service<MailController>();

    [Fact]
    public void A_new_account_is_greeted_by_the_news_and_takes_its_gift_there()
    {
        Player.GetsGiftsAtStart = true;
        Player.Start();
        Player.See(ScriptLocalization.MailWelcome_Text);
        Player.Picture("News");
        var letters = Sight.All<NewsItem>();
        Assert.All(letters, letter => Assert.True(letter.IsNew));
        Player.Tap(ScriptLocalization.NewsChapter1_Title);
        Player.See(ScriptLocalization.NewsChapter1_Text);
        Assert.Single(letters, letter => letter.IsNew);

        // A look at something else takes no mark away.
        Player.Tap(nameof(AvatarHudButton));
        Player.See<UserProfileWindow>();
        Player.Back();
        Player.SeeNo<UserProfileWindow>();
        Assert.Single(Sight.All<NewsItem>(), letter => letter.IsNew);

        var before = Player.OnServer.Inventory.Crystal;
        Server.SetFaults(new { Path = "*/mail/claim", Status = 500 });
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.See("done");
        Player.Back();
        Player.SeeNo<NewsPopup>();
        Assert.Equal((before + 10, 0), (Player.OnServer.Inventory.Crystal, Mailbox.UnreadMailsCount));
        Assert.False(Player.Sees<GameEntryGiftsPopup>());
    }

    [Fact]
    public void Every_kind_of_mail_is_read_and_each_reward_is_claimed_once()
    {
        var account = Account.Ready.Gold(0);
        foreach (var type in Enum.GetValues<MailType>().Reverse())
            account = account.Mail(MailOf(type));
        Player.Start(account);
        Player.Tap(ScriptLocalization.Hud_Mail);
        Player.See<MailWindow>();
        Player.Picture("Window");

        var rewards = Mailbox.Mails.Count(mail => mail.HasUnclaimedReward);
        for (var left = rewards; left > 0; left--)
        {
            Player.ScrollTo(ScriptLocalization.Button_Claim);
            Player.DoubleTap(ScriptLocalization.Button_Claim);
            Player.Until(() => Mailbox.Mails.Count(mail => mail.HasUnclaimedReward) == left - 1);
        }

        Player.ScrollTo("PvpTournamentFinished (copy)");
        Player.Tap("Head", near: "PvpTournamentFinished (copy)");
        Player.See(string.Format(ScriptLocalization.MailPvPCompetitionWinner_Text, 2));
        Player.Picture("Claimed");
        Player.Back();
        Player.Until(() => Mailbox.UnreadMailsCount == 0);
        Assert.Equal((rewards * 100, rewards * 100), (Player.OnServer.Inventory.Gold, Player.Service<UserModel>().Gold.Current));
    }

    [Fact]
    public void A_gift_that_is_being_claimed_stays_so_when_a_new_list_comes()
    {
        Player.Start(Account.Ready.Mail(MailOf(MailType.PvpStageReward)));
        Player.Tap(ScriptLocalization.Hud_Mail);
        var letter = Player.See<InfoMailMessageWithReward>();
        Server.SetFaults(new { Path = "*/mail/claim", Kind = "Delay", Delay = TimeSpan.FromSeconds(2) });
        Player.AwaitsAnswers = false;
        var list = Mailbox.CheckMails();
        letter.ClaimReward();
        Player.Until(() => list.Resolved);
        Assert.False(letter.ClaimButtonIsActive);
    }

    [Fact]
    public void One_start_with_a_wrong_clock_takes_no_gift_and_stops_no_quests()
    {
        Player.Start();
        Server.MoveClock(TimeSpan.FromDays(400));
        Player.Restart();
        Server.MoveClock(TimeSpan.FromDays(-400));
        Player.Restart();
        Assert.InRange(Player.OnServer.QuestsData.NextQuestUpdateTimeUtc, Server.Now, Server.Now.AddDays(1));
        Player.See<WelcomeBackPopup>();
        Player.Back();
        Player.Tap(ScriptLocalization.Hud_Mail);
        var gold = Player.OnServer.Inventory.Gold;
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.See("done");
        Assert.Equal(gold + 100, Player.OnServer.Inventory.Gold);
    }

    [Fact]
    public void A_gift_that_comes_while_the_mail_is_open_unfolds_and_one_that_was_folded_stays_so()
    {
        Player.Start(Account.Ready.Mail(MailOf(MailType.OrvellLinkReward)));
        Player.Tap(ScriptLocalization.Hud_Mail);
        Player.Tap("Head", near: "OrvellLinkReward (copy)");
        Server.Prepare(Player.DeviceId, Account.New.Mail(MailOf(MailType.PvpStageReward)));
        Player.Until(() => Mailbox.Mails.Exists(mail => mail.MailDto.Type == MailType.PvpStageReward));
        Assert.Equal([MailType.OrvellLinkReward], Mailbox.Mails.Where(mail => mail.HasUnclaimedReward && !mail.Restored).Select(mail => mail.MailDto.Type));
    }

    [Theory]
    [InlineData("Status", 1)]
    [InlineData("DropAfter", 0)]
    public void A_claim_that_fails_can_be_made_again_and_one_that_is_resent_grants_once(string fault, int moreTaps)
    {
        Player.Start(Account.Ready.Gold(0));
        Player.Tap(ScriptLocalization.Hud_Mail);
        Server.SetFaults(new { Path = "*/mail/claim", Kind = fault });
        for (var i = 0; i <= moreTaps; i++)
            Player.Tap(ScriptLocalization.Button_Claim);
        Player.See("done");
        Assert.Equal((100, 100), (Player.OnServer.Inventory.Gold, Player.Service<UserModel>().Gold.Current));
    }

    [Fact]
    public void A_letter_keeps_its_gift_for_longer_than_it_lasts_itself()
    {
        Player.Start(Account.Ready.Gold(0));
        Player.Tap(ScriptLocalization.Hud_Mail);
        Player.See(ScriptLocalization.Button_Claim);
        Server.MoveClock(TimeSpan.FromDays(31));
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.See(ScriptLocalization.Mail_Empty);
        Assert.Equal(100, Player.OnServer.Inventory.Gold);
    }

    [Fact]
    public void Gifts_are_taken_one_by_one_also_when_the_mail_fails_at_the_start()
    {
        Player.GetsGiftsAtStart = true;
        Player.Boot(Account.Ready.MissionDone(1, 2));
        Server.SetFaults(new { Path = "*/mail/list", Status = 500, Calls = 1000 });
        Scene.Load(GameClient.GameScene);
        Player.WaitUntilLoaded();
        var popup = Player.See<GameEntryGiftsPopup>();
        var count = Player.OnServer.Campaign.Rewards.Count;

        Server.SetFaults(new { Path = "*/campaign/reward", Status = 500 });
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.Until(() => !popup.IsProcessing);
        Assert.Equal($"{count}", popup.AvailableRewardsToClaim);
        for (var i = 0; i < count; i++)
            Player.Tap(ScriptLocalization.Button_Claim);
        Player.SeeNo<GameEntryGiftsPopup>();
        Assert.Empty(Player.OnServer.Campaign.Rewards);
    }

    [Fact]
    public void A_gift_that_the_server_refuses_is_no_longer_offered()
    {
        Player.GetsGiftsAtStart = true;
        Player.Start(Account.Ready.MissionDone(1, 2));
        Player.See<NewsPopup>();
        Player.Back();
        var popup = Player.See<GameEntryGiftsPopup>();
        var count = int.Parse(popup.AvailableRewardsToClaim);
        Server.SetFaults(new { Path = "*/mail/claim", Code = (int)ErrorCode.MailAlreadyClaimed });
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.Until(() => !popup.IsProcessing);
        Player.Picture("Refused", after: 0.3);
        Assert.Equal($"{count - 1}", popup.AvailableRewardsToClaim);
    }

    [Fact]
    public void Gifts_are_counted_on_the_top_bar_at_once_also_while_a_battle_waits()
    {
        Player.Start(Account.Ready.MissionDone(1, 2));
        Player.StartMission(1, 3);
        Player.Kill();
        Player.GetsGiftsAtStart = true;
        Player.Start();
        Player.See<NewsPopup>();
        Player.Back();
        Player.See<GameEntryGiftsPopup>();
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.Until(() => Player.See<MainMenuHud>().Gold.Amount == Player.OnServer.Inventory.Gold);
        Assert.True(Player.Sees<GameEntryGiftsPopup>() && Player.Service<GameSessionRestoreController>().CanRestoreProgress());
    }

    [Fact]
    public void Gifts_of_all_four_kinds_wait_behind_the_news()
    {
        Player.Start(Account.Ready.MissionDone(1, 1).DailyTasksDone());
        Player.Skip(TimeSpan.FromMinutes(6), frameSeconds: 1);
        Player.GetsGiftsAtStart = true;
        Player.Restart();
        Player.See<NewsPopup>();
        Player.Back();
        var popup = Player.See<GameEntryGiftsPopup>();
        Player.Picture("Gifts");
        Assert.Equal(4, Player.Service<Game.UI.UIContext>().Resolve<GameEntryGiftsController>()!.ItemDatas.DistinctBy(gift => gift.GetType()).Count());

        for (var left = int.Parse(popup.AvailableRewardsToClaim); left > 0; left--)
            Player.Tap(ScriptLocalization.Button_Claim);
        Player.SeeNo<GameEntryGiftsPopup>();
        Assert.Equal(Player.OnServer.Inventory.Gold, Player.Service<UserModel>().Gold.Current);
    }

    [Fact]
    public void An_hour_online_is_paid_and_an_advert_doubles_it()
    {
        Player.Start(Account.Ready.Gold(0));
        Player.Skip(TimeSpan.FromMinutes(61), frameSeconds: 1);
        Player.Tap(ScriptLocalization.Hud_Gifts);
        Player.DoubleTap(ScriptLocalization.Button_Claim, near: Minutes(5));
        Player.Picture("Online");
        Player.Tap(ScriptLocalization.Button_Claim, near: Minutes(60));
        Player.See(ScriptLocalization.OnlineTime_Double);
        Player.Picture("OnlineDouble");

        var before = Player.OnServer.Inventory.Gold;
        Player.Tap(ScriptLocalization.OnlineTime_Double);
        Player.WatchAdvert();
        Player.SeeNo(ScriptLocalization.OnlineTime_Double);
        Assert.Equal((70, 120, 120), (before, Player.OnServer.Inventory.Gold, Player.Service<UserModel>().Gold.Current));

        static string Minutes(int count) => string.Format(ScriptLocalization.spentTimereward_minutesForReward, count);
    }

    static MailDto MailOf(MailType type) => new()
    {
        Type = type,
        TitleKey = "OV_Title",
        BodyKey = "OV_Linked_Desc",
        Attachment = $"{type}".EndsWith("Reward")
            ? new() { Gold = 100, Energy = 5, Items = [new ResourceItemDto { ItemType = ResourceItemType.RareKey, Count = 1 }] }
            : null,
        Parameters =
        [
            new() { Key = MailParam.CvcPlace, Value = "Place5" },
            new() { Key = MailParam.PvpPlace, Value = "2" },
            new() { Key = MailParam.LadderPlace, Value = "14" },
        ],
    };
}
