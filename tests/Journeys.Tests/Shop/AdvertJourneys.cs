using Game.Shop;
using Game.Social;
using Game.UI.Views;
using Game.Worlds;
using Platform;

namespace Journeys.Tests;

/// <summary>What a video pays for, and videos that go wrong.</summary>
public class AdvertJourneys : ShopJourney
{
    [Fact]
    public void Each_gift_is_taken_for_a_video_cools_down_and_comes_back()
    {
        Server.Settings.Constants.InitialCommonKeysCount = 0;
        Player.Start(Account.Ready.Gold(0).Crystals(0).Energy(0));
        var items = ItemCount;
        Player.GoToBankTab(AdvertsTab);
        var tab = Bank.Object.Get<AdvertisingTab>(Find.Children)!;
        foreach (var action in (AdAction[])[AdAction.OpenChest, AdAction.GetGold, AdAction.GetCrystals, AdAction.GetEnergy])
        {
            Player.Until(() => tab.ActiveAdvertisingOfferType == action);
            Player.Tap("Price", near: "Featured");
            if (action == AdAction.GetGold)
                Player.Picture("Video", after: 2);
            Player.WatchAdvert();
            if (action == AdAction.OpenChest)
                TakePrizes();
        }

        Player.Until(() => tab.IsTimerActive && tab.ActiveAdvertisingOfferType == AdAction.OpenChest);
        Assert.Equal((items + 1, 100, 5, 5), (ItemCount, User.Gold.Current, User.Crystal.Current, User.Energy.Current));
        Player.Picture("Taken");
        Player.GoToBankTab(ChestsTab);
        Player.Picture("Chests");

        Player.GoToBankTab(AdvertsTab);
        Player.Skip(TimeSpan.FromMinutes(61));
        Player.Tap("Price", near: $"{AdAction.GetGold}");
        Player.WatchAdvert();
        Player.Until(() => User.Gold.Current == 200);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_watched_video_pays_once_though_the_server_fails_or_the_game_is_closed(bool isKilled)
    {
        Player.Start(Account.Ready.Gold(0));
        Player.GoToBankTab(AdvertsTab);
        Player.Expect(RandomJourneys.FaultMessages);
        Server.SetFaults(new { Path = "*/market/offer/purchase", Status = 503, Calls = 5 });
        Player.Tap("Price", near: $"{AdAction.GetGold}");
        Player.WatchAdvert();
        Player.Until(() => Player.CanTap(ScriptLocalization.retry));
        if (isKilled)
        {
            Player.Kill();
            Player.Start();
            Player.See<LateGoodsPopup>();
        }
        else
        {
            Player.Tap(ScriptLocalization.retry);
        }

        Player.Until(() => User.Gold.Current == 100);
        Player.Restart();
        Player.Pass(3);
        Assert.Equal((100, 100), (User.Gold.Current, Player.OnServer.Inventory.Gold));
    }

    [Fact]
    public void A_fallen_hero_gets_up_for_a_video_but_not_for_half_of_one()
    {
        FallWithoutCrystals();
        var health = Player.Service<SessionHealthController>();
        Player.Tap("Video");
        Player.Answer(ScriptedPlayer.CloseVideo);
        Player.Pass(0.5);
        Assert.False(health.IsAlive);

        Player.Tap("Video");
        Player.WatchAdvert();
        Player.Until(() => health.IsAlive);
    }

    [Theory]
    [InlineData(AdvertOutcome.Rewards, false, "success")]
    [InlineData(AdvertOutcome.RewardsLate, false, "hide success")]
    [InlineData(AdvertOutcome.Rewards, true, "hide")]
    [InlineData(AdvertOutcome.FailsToLoad, false, "failure")]
    [InlineData(AdvertOutcome.NoneReady, false, "failure")]
    [InlineData(AdvertOutcome.NeverAnswers, false, "")]
    public void However_a_video_ends_the_music_is_back_and_the_next_one_pays_once(AdvertOutcome outcome, bool closesEarly, string expected)
    {
        Player.Start(Account.Ready.Gold(0));
        Player.GoToBankTab(AdvertsTab);
        List<string> heard = [];
        var resets = 0;
        Adverts.Outcome = outcome;
        Player.Service<RewardedVideoController>().ShowRewardedVideo(
            RewardedVideoPlacement.ReceiveGold, Bank.Lifetime, _ => heard.Add("success"), () => heard.Add("failure"), () => resets++, () => heard.Add("hide"));
        if (closesEarly)
            Player.Answer(ScriptedPlayer.CloseVideo);
        Player.Pass(8);
        Assert.Equal(expected, string.Join(' ', heard));
        Assert.NotEqual(0, resets);
        Assert.Contains(Sight.All<SoundSource>(), source => source is { Loop: true, IsPlaying: true });

        Adverts.Outcome = AdvertOutcome.Rewards;
        Player.Tap("Price", near: $"{AdAction.GetGold}");
        Player.WatchAdvert();
        Player.Pass(1);
        Assert.Equal((expected, 100), (string.Join(' ', heard), Player.OnServer.Inventory.Gold));
    }

    [Fact]
    public void A_wait_that_ends_without_a_connection_leaves_no_empty_clock()
    {
        Player.Start(Account.Ready.Energy(0));
        Player.GoToBankTab(EnergyTab);
        Player.Tap("Price", near: ScriptLocalization.Energy_NextBattle);
        Player.WatchAdvert();
        Player.See(ScriptLocalization.Energy_NextVideo);
        Player.Expect(RandomJourneys.FaultMessages);
        Server.SetFaults(new { Path = "*", Status = 504, Calls = 1000 });
        Player.Await(Player.Service<MailController>().CheckMails());
        Player.Skip(TimeSpan.FromMinutes(61));
        Player.SeeNo(ScriptLocalization.Energy_NextVideo);
    }

    [Fact]
    public void Two_taps_while_the_server_is_slow_bring_one_video()
    {
        Player.Start(Account.Ready.Gold(0));
        Player.GoToBankTab(AdvertsTab);
        Player.Pass(1);
        Player.LongestAnswer = 6;
        Player.Tap("Price", near: $"{AdAction.GetGold}");
        Player.Tap("Price", near: $"{AdAction.GetGold}");
        Player.LongestAnswer = 0;
        Player.WatchAdvert();
        Player.Until(() => User.Gold.Current == 100);
        Assert.Single(Player.Logged, entry => entry.Text.Contains("VideoWindowWillDisplay"));
    }
}
