using Game.Shop;
using Game.UI;
using Game.UI.Views;
using Platform;
using Settings.Game.Entity;
using Settings.Game.Enums;

namespace Journeys.Tests;

/// <summary>Offers that come and go.</summary>
public class OfferJourneys : ShopJourney
{
    BankOffersController Offers => Player.Service<BankOffersController>();
    TriggeredOfferController Triggered => Player.Service<TriggeredOfferController>();

    [Fact]
    public void The_special_offer_greets_the_player_and_loses_the_lot_that_is_bought()
    {
        StartWithOffers(Account.Ready.Crystals(0));
        Player.See<SpecialOfferPopup>();
        Player.Picture("Special");
        Player.Back();
        Player.Picture("Lobby");
        Player.GoToBankTab(OffersTab);
        Player.Picture("Tab");

        var cheapest = Offers.SpecialOffersDescriptors[^1];
        var lots = Sight.All<SpecialOfferLotPanel>();
        Assert.Equal(ScriptLocalization.Get($"SpecialLot_{cheapest.Id}"), lots[0].Title);
        var goods = Offers.FindLotData(cheapest)!.LootBag;
        var gold = User.Gold.Current;
        Player.Tap("Price", near: lots[0].Title);
        Player.Until(() => Player.Host.Offers("Buy"));
        Assert.All(lots, lot => Assert.False(lot.IsButtonActive));
        Player.Picture("Store");
        Player.Answer("Buy");

        Player.Until(() => Offers.CheckIfPurchasedSpecialLot(cheapest));
        Assert.True(User.Crystal.Current >= cheapest.Crystals && User.Gold.Current >= gold + goods.Gold);
        Assert.Equal(2, Player.See<SpecialOfferBankTab>().SpecialOffers.Count);
        AssertClientAgrees();
    }

    [Fact]
    public void A_popup_has_its_full_height_from_its_first_picture_on()
    {
        StartWithOffers(Account.Ready);
        Player.See<SpecialOfferPopup>();
        Player.Back();
        Player.SeeNo<SpecialOfferPopup>();

        var opened = Player.Service<UIConfig>().SpecialOfferPopup.Open(new SpecialOfferPopupData())!;
        Player.Frames();
        var window = (UiRect)opened.View!.Object.Get<SizeFitter>(Find.Children)!.Transform;
        var height = window.Size.Y;
        Player.Frames(30);
        Assert.Equal(height, window.Size.Y);
    }

    [Fact]
    public void A_lot_that_lifts_the_player_a_level_shows_its_item_the_level_and_that_levels_offer()
    {
        StartWithOffers(Account.Ready.Level(4).With(character => character.Xp = Server.Settings.Levelups.First(row => row.Level == 5).CumulativeXp - 1));
        Player.See<SpecialOfferPopup>();
        Player.Tap("Price", near: Sight.All<SpecialOfferLotPanel>()[0].Title);
        Player.Answer("Buy");
        Player.See<EquipmentRewardWindow>();
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.See<PlayerLevelUpWindow>();
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.Tap(ScriptLocalization.Button_NoThanks);
        Player.See<TriggeredOfferPopup>();
        Player.See(string.Format(ScriptLocalization.TriggerOffer_Level, 5));
    }

    [Fact]
    public void A_level_that_a_purchase_brings_after_a_battle_is_told_once()
    {
        var almostLevel12 = Server.Settings.Levelups.First(row => row.Level == 12).CumulativeXp - 90;
        StartWithOffers(Account.Ready.Strong().Level(11).With(character => character.Xp = almostLevel12));
        Player.StartMission(1, 1);
        Player.PlayMission();
        Player.ReturnToLobby();
        Assert.Equal(11, User.AccountLevel.Current);

        Player.Service<UIConfig>().SpecialOfferPopup.Open(new SpecialOfferPopupData());
        Player.Tap("Price", near: Sight.All<SpecialOfferLotPanel>()[0].Title);
        Player.Answer("Buy");
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.See<PlayerLevelUpWindow>();
        Player.ReturnToLobby();

        Player.Quit();
        Player.Start();
        Player.Pass(5);
        Assert.False(Player.Sees<PlayerLevelUpWindow>());
    }

    [Fact]
    public void The_special_offer_counts_down_and_the_next_takes_its_place()
    {
        StartWithOffers(Account.Ready);
        var tab = Player.See<SpecialOfferBankTab>();
        var (end, text) = (Offers.SpecialData!.NextOfferUpdateTime, tab.TimerText!);
        Player.See(text);
        Player.Skip(TimeSpan.FromHours(3));
        Player.Until(() => tab.TimerText != text);

        Player.Skip(end - Server.Now + TimeSpan.FromSeconds(5));
        Player.Until(() => Offers.SpecialData.NextOfferUpdateTime > end && tab.EnablePanelTimer);
    }

    [Fact]
    public void Trigger_offers_are_bought_or_run_out_and_their_window_closes_with_the_last()
    {
        Player.GetsOffersAtStart = true;
        Player.Start(Account.Ready.ChapterDone(3).Level(20));
        Player.See<TriggeredOfferWindow>();
        Player.Picture("Window");
        var count = Triggered.TriggerOffersCount;
        var first = Sight.All<TriggeredOfferLot>()[0];
        var crystals = User.Crystal.Current + first.LootCollection.Single(loot => loot.Type == LootItemType.Crystal).Amount;
        Player.Tap("Price", near: first.Title);
        Player.Answer("Buy");
        Player.Until(() => Triggered.TriggerOffersCount == count - 1 && User.Crystal.Current == crystals);

        Player.Skip(TimeSpan.FromHours(12.1));
        Player.Until(() => Triggered.TriggerOffersCount < count - 1);
        Player.Picture("Later");
        Player.Wheel(ScriptedPlayer.Pixel(0.5f, 0.5f), 30);
        Player.Picture("End");
        Player.Skip(TimeSpan.FromHours(12));
        Player.SeeNo<TriggeredOfferWindow>();
        Player.SeeNo<TriggeredOfferHudButton>();

        // A level that is reached during a battle opens it before the client knows the level's offer.
        Player.Service<UIConfig>().TriggeredOfferPopup.Open(new TriggeredOfferWindowData());
        Player.SeeNo<TriggeredOfferPopup>();
    }

    [Fact]
    public void A_single_trigger_offer_has_a_popup_and_a_button()
    {
        Player.GetsOffersAtStart = true;
        Player.Start(Account.Ready.ChapterDone(1));
        Player.See<TriggeredOfferPopup>();
        Player.Picture("Popup");
        Player.Back();
        Player.Tap(nameof(TriggeredOfferHudButton));
        Player.See<TriggeredOfferPopup>();
    }

    [Fact]
    public void Offers_and_gifts_show_the_gold_of_a_chapter_that_is_known_after_them()
    {
        Player.GetsOffersAtStart = true;
        Player.Expect("/character/campaign");
        Server.Start();
        Server.SetFaults(new { Path = "*/character/campaign", Status = 500, Calls = 1 });
        Player.Start(Account.Ready.ChapterDone(1));
        Player.See<TriggeredOfferPopup>();
        var lot = Sight.All<TriggeredOfferLot>()[0];
        var gold = User.Gold.Current + GoldOf(lot.LootCollection);
        Player.Tap("Price", near: lot.Title);
        Player.Answer("Buy");
        Player.Until(() => User.Gold.Current == gold);

        var gifts = Player.Service<UserOnlineTimeRewardController>();
        gold += GoldOf(gifts.RewardInfoList[0].Loot);
        Player.Skip(TimeSpan.FromMinutes(5), frameSeconds: 1);
        Player.Tap(nameof(OnlineRewardsHudButton));
        Player.Tap(ScriptLocalization.Button_Claim);
        Player.Until(() => User.Gold.Current == gold);

        static int GoldOf(IEnumerable<LootDescriptor> loot) => loot.Single(item => item.Type == LootItemType.Gold).Amount;
    }

    [Theory]
    [InlineData(2)]
    [InlineData(null)]
    public void The_lobby_greets_the_player_though_the_offer_is_refused_and_the_store_does_not_start(int? code)
    {
        Server.Settings.Constants.NumberOfLogInsToShowSpecialOffers = 0;
        LetClientFetchSettings();
        Player.GetsCalendarAtStart = true;
        Player.Expect("/special/enable");
        Server.SetFaults(new { Path = "*/special/enable", Code = code });
        Player.Launch();
        Store.FailsToStart = StoreStartFailure.PurchasingUnavailable;
        Player.See<CalendarRewardWindow>();
    }
}
