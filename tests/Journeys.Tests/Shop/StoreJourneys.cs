using Game.Net;
using Game.Shop;
using Game.UI.Views;
using Game.UI.Views.Overlay;
using Game.Worlds;
using Platform;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Protocol.Lobby;
using Shared.Types;

namespace Journeys.Tests;

/// <summary>Real money: nothing that is paid is lost, and nothing is given twice.</summary>
public class StoreJourneys : ShopJourney
{
    public enum Goods { Pack, Lot, TriggerOffer }

    const string Validation = "/lobby/api/v1/market/google/*";
    const int Always = 1000;

    int crystalsBefore;

    public static IEnumerable<object[]> Mishaps =>
        from goods in Enum.GetValues<Goods>()
        from mishap in (string[])["DropBefore", "DropAfter", "Half", "Nonsense", "503", "504", "Gone"]
        select new object[] { goods, mishap };

    (ObjectId Account, string Secret) Credentials =>
        (Player.Service<ServerAuthorizationModel>().AccountId.Current, Player.Service<ServerAuthorizationModel>().Secret.Current);

    int CrystalsOnServer => Player.OnServer.Inventory.Crystal;

    [Fact]
    public void A_pack_is_paid_credited_and_confirmed_and_can_be_bought_again()
    {
        var crystals = Begin(Goods.Pack);
        Player.Answer("Buy");
        Player.Until(() => User.Crystal.Current == crystals && Store.Pending.Count == 0);
        Player.Tap("Price", near: "ShopCrystals_pack_02");
        Player.Answer("Buy");
        AssertAfterRestart(2 * crystals);
    }

    [Fact]
    public void Whoever_hurries_a_pack_pays_nothing_before_the_stores_question_is_answered()
    {
        Open(Goods.Pack);
        Player.Hurry("Price", near: "ShopCrystals_pack_01");
        Assert.Equal(crystalsBefore, CrystalsOnServer);
        Player.Answer("Buy");
        Player.Until(() => CrystalsOnServer > crystalsBefore);
    }

    [Theory]
    [InlineData(Goods.Lot, "Payment declined")]
    [InlineData(Goods.TriggerOffer, "Fail")]
    public void A_payment_that_fails_gives_nothing_and_leaves_the_offer_on_sale(Goods goods, string answer)
    {
        var crystals = Begin(goods);
        Player.Expect("Purchase fail reason");
        Player.Answer(answer);
        Player.See<InfoPopup>();
        Player.Picture("Failed");
        Player.Back();
        Assert.Equal(crystalsBefore, CrystalsOnServer);

        TapPrice(goods);
        Player.Answer("Buy");
        AssertAfterRestart(crystals);
    }

    [Fact]
    public void The_store_says_what_is_bought_and_who_cancels_hears_no_more_of_it()
    {
        var crystals = Begin(Goods.Pack);
        Player.Until(() => Player.Host.Offers("Cancel"));
        Assert.Contains(Sight.Texts(), text => text.Contains(string.Format(ScriptLocalization.Store_Crystals, crystals)));
        Player.Picture("Store");
        Player.Expect("Purchase fail reason");
        Player.Answer("Cancel");
        Player.Pass(1);
        Assert.False(Player.Sees<InfoPopup>());
        TapPrice(Goods.Pack);
        Player.Answer("Buy");
        AssertAfterRestart(crystals);
    }

    [Theory]
    [InlineData(Goods.Pack)]
    [InlineData(Goods.Lot)]
    [InlineData(Goods.TriggerOffer)]
    public void Killed_before_the_payment_nothing_is_given(Goods goods)
    {
        Begin(goods);
        Player.Kill();
        Player.Start();
        AssertAfterRestart(0);
    }

    [Theory]
    [MemberData(nameof(Mishaps))]
    public void What_is_paid_comes_once_whatever_happens_to_its_receipt(Goods goods, string mishap)
    {
        var crystals = Begin(goods);
        Player.Expect(RandomJourneys.FaultMessages);
        if (mishap == "Gone")
            Server.Stop();
        else if (int.TryParse(mishap, out var status))
            Server.SetFaults(new { Path = Validation, Status = status, Calls = Always });
        else
            Server.SetFaults(new { Path = Validation, Kind = mishap, Calls = Always });
        Player.Answer("Buy");
        Player.Pass(20);
        Assert.Single(Store.Pending);
        Player.Kill();

        // The next start fares no better; by the one after it the offer is long over.
        if (mishap != "Gone")
        {
            Player.Launch();
            Player.Pass(20);
            Assert.Single(Store.Pending);
            Player.Kill();
        }

        Server.SetFaults();
        Server.Start();
        Server.MoveClock(TimeSpan.FromDays(3));
        Player.Start();
        AssertAfterRestart(crystals);
    }

    [Fact]
    public void All_payments_that_a_failing_server_left_open_arrive_when_it_answers_and_are_shown()
    {
        Begin(Goods.Pack);
        PayWhileTheServerFails();
        Player.Tap(ScriptLocalization.OK);
        Player.Tap("Price", near: "ShopCrystals_pack_01");
        Player.Answer("Buy");
        Player.Tap(ScriptLocalization.OK);
        Assert.Equal(2, Store.Pending.Count);

        Server.SetFaults();
        Player.Until(() => Store.Pending.Count == 0, seconds: 60);
        Player.Picture("Arrived", after: 1);
        Player.Tap(ScriptLocalization.Button_Continue);
        Player.Tap(ScriptLocalization.Button_Continue);
        Player.SeeNo<LateGoodsPopup>();

        // The special offer waits for the third start all the same.
        Assert.Equal(0, Player.Service<BankOffersController>().SpecialOffersCount);
        AssertAfterRestart(250 + 80);
    }

    [Theory]
    [InlineData(Goods.Lot)]
    [InlineData(Goods.TriggerOffer)]
    public void What_a_payment_that_was_credited_late_has_bought_is_no_longer_on_sale(Goods goods)
    {
        Begin(goods);
        var (special, triggered) = (Player.Service<BankOffersController>(), Player.Service<TriggeredOfferController>());
        Player.Expect(RandomJourneys.FaultMessages);
        Server.SetFaults(new { Path = Validation, Status = 503, Calls = 2 });
        Player.Answer("Buy");
        Player.See<LateGoodsPopup>();
        Player.Until(() => goods == Goods.Lot ? special.CheckIfPurchasedSpecialLot(special.SpecialOffersDescriptors[^1]) : !triggered.HaveAnyTriggerOffers);
    }

    [Fact]
    public void A_payment_waits_for_the_game_that_made_it_even_without_the_devices_own_file()
    {
        Player.SwitchDevice("another");
        Player.Start(Account.Ready.Crystals(7));
        var other = Credentials;
        Player.SwitchDevice("first");
        var crystals = Begin(Goods.TriggerOffer);
        var own = Credentials;
        PayWhileTheServerFails();
        Player.See(ScriptLocalization.Store_Pending);
        Server.SetFaults();

        Player.GetsOffersAtStart = false;
        SignInAs(other);
        Player.See(ScriptLocalization.Store_OtherGame);
        Player.Picture("OtherGame", after: 1);
        Player.Tap(ScriptLocalization.OK);
        Player.Pass(20);
        Assert.Equal((7, 1), (User.Crystal.Current, Store.Pending.Count));

        SignInAs(own, () => File.Delete(Path.Combine(Player.DataFolder, "device.json")));
        Player.See<LateGoodsPopup>();
        Assert.Equal((crystalsBefore + crystals, 0), (User.Crystal.Current, Store.Pending.Count));
    }

    [Fact]
    public void A_payment_that_is_lost_with_the_stores_key_is_not_lost_in_silence()
    {
        Begin(Goods.Pack);
        PayWhileTheServerFails();
        Player.See(ScriptLocalization.Store_Pending);
        Player.Quit();
        foreach (var file in (string[])[Server.StoreKeyFile, $"{Server.StoreKeyFile}.copy"])
            File.WriteAllText(file, "damaged");

        Server.SetFaults();
        Player.Expect("store.key");
        Player.Start();
        Player.See(ScriptLocalization.FileLost_Text);
        Player.Picture("Lost");
        Player.Tap(ScriptLocalization.OK);
        AssertAfterRestart(0);
    }

    [Theory]
    [InlineData(Goods.Lot, 503)]
    [InlineData(Goods.TriggerOffer, 504)]
    public void Without_a_capture_no_money_is_asked_for(Goods goods, int status)
    {
        Open(goods);
        Player.Expect(RandomJourneys.FaultMessages);
        Server.SetFaults(new { Path = "*/capture", Status = status, Calls = Always });
        TapPrice(goods);
        Player.Pass(20);
        Assert.False(Player.Host.Offers("Buy"));
    }

    [Fact]
    public void A_receipt_pays_only_unchanged_for_its_own_goods_and_once()
    {
        var crystals = Begin(Goods.Pack);
        Player.Expect(RandomJourneys.FaultMessages);
        Server.SetFaults(new { Path = Validation, Status = 500, Calls = Always });
        Player.Answer("Buy");
        Player.See(ScriptLocalization.Store_Pending);
        Player.Picture("Pending");

        // "Please try again" beside it would sell the same goods twice.
        Assert.False(Player.Sees<ToastNotification>());
        Server.SetFaults();
        var paid = Store.Pending.Single();

        Assert.Equal(ErrorCode.InappPurchaseValidationError, Send("not a receipt", 241));
        Assert.Equal(ErrorCode.InappPurchaseValidationError, Send(paid.Receipt.Replace("tolvane.price3", "tolvane.price50").Replace("\"241", "\"245"), 245));
        Assert.Equal(ErrorCode.InappPurchaseValidationError, Send(paid.Receipt.Replace(paid.Transaction, "another"), 241, "another"));
        Assert.Equal(ErrorCode.InappPurchaseProductMismatch, Send(paid.Receipt, 245));
        Assert.Equal(crystalsBefore, CrystalsOnServer);
        Assert.Null(Send(paid.Receipt, 241));
        Assert.Equal(ErrorCode.InappPurchaseAlreadyConsumed, Send(paid.Receipt, 241));
        Assert.Equal(crystalsBefore + crystals, CrystalsOnServer);

        Player.SwitchDevice("thief");
        Player.Start(Account.Ready.Crystals(0));
        Assert.Equal(ErrorCode.InappPurchaseDuplicateTransaction, Send(paid.Receipt, 241));

        // The store signs whatever offer the buyer names: the cheapest product must not pay for the dearest pack.
        Player.Service<IAPController>().Purchase(245, Offer<RegularOfferDescriptor>(240).ProductDescriptorId, cheap => paid = cheap, null, null);
        Player.Answer("Buy");
        Assert.Equal(ErrorCode.InappPurchaseProductMismatch, Send(paid.Receipt, 245));
        Assert.Equal(0, CrystalsOnServer);

        ErrorCode? Send(string receipt, int offerId, string? transaction = null)
        {
            var request =
                new RegularOfferGooglePurchaseRequest { OfferDescriptorId = offerId, Receipt = receipt, TransactionId = transaction ?? paid.Transaction };
            return Player.Await(Player.Service<RpcController>().Rpc.Request(request)) is { IsSuccess: false } refusal ? refusal.Error : null;
        }
    }

    [Fact]
    public void A_fallen_hero_without_crystals_buys_some_and_gets_up()
    {
        FallWithoutCrystals();
        var cost = Player.See<RevivePopup>().Data!.ReviveData.CrystalCost;

        // Crystals may come late. The check of the screen finds a price that doesn't follow them.
        User.Crystal.Current += cost;
        Player.Pass(1);
        User.Crystal.Current -= cost;
        Player.Tap(ScriptLocalization.Revive_GetUp);
        Player.See<BankWindow>();
        Player.Picture("Window");
        Assert.False(Player.CanTap("Pause"));
        Player.Tap("Price", near: "ShopCrystals_pack_01");
        Player.Answer("Buy");
        Player.Until(() => User.Crystal.Current == 80);

        Player.Back();
        Player.Tap(ScriptLocalization.Revive_GetUp);
        Player.Until(() => Player.Service<SessionHealthController>().IsAlive && CrystalsOnServer == 80 - cost);
    }

    [Fact]
    public void A_purchase_is_reported_with_what_sent_the_player_to_the_bank_and_only_that_one()
    {
        Player.Start(Account.Ready.Crystals(0));
        Player.GoToBankTab(ChestsTab);
        Player.Tap("Price", near: "RareChest");
        Player.Tap(ScriptLocalization.GoToShopButton);
        Assert.Contains("open_chest", ReportOfBuying("ShopCrystals_pack_01"));
        Assert.DoesNotContain("open_chest", ReportOfBuying("ShopCrystals_pack_02"));

        string ReportOfBuying(string pack)
        {
            var before = Services.Calls.Count;
            Player.Tap("Price", near: pack);
            Player.Answer("Buy");
            Player.Pass(1);
            return Services.Calls.Skip(before).Single(call => call.Text.Contains("ProductCredited")).Text;
        }
    }

    /// <summary>Starts the game with another account on the device, as after a restore.</summary>
    void SignInAs((ObjectId Account, string Secret) game, Action? whileClosed = null)
    {
        var model = Player.Service<ServerAuthorizationModel>();
        (model.AccountId.Current, model.Secret.Current) = game;
        Player.Quit();
        whileClosed?.Invoke();
        Player.Start();
    }

    void Open(Goods goods)
    {
        // The lot's experience would bring a new level, and the level more crystals.
        foreach (var row in Server.Settings.SpecialOfferProgressExpectations)
            row.XpImportancePercent = 0;
        if (goods == Goods.Lot)
            StartWithOffers(Account.Ready.Crystals(0));
        else
        {
            Player.GetsOffersAtStart = goods == Goods.TriggerOffer;
            Player.Start(Account.Ready.Crystals(0).ChapterDone(1));
        }

        Services.OffersFaults = true;
        if (goods == Goods.Pack)
            Player.GoToBankTab(CrystalsTab);
        crystalsBefore = CrystalsOnServer;
    }

    /// <summary>Comes as far as the store's question, and gives the crystals that the goods hold.</summary>
    int Begin(Goods goods)
    {
        Open(goods);
        TapPrice(goods);
        Player.Until(() => Player.Host.Offers("Buy"));
        return goods switch
        {
            Goods.Pack => 250,
            Goods.Lot => Player.Service<BankOffersController>().SpecialOffersDescriptors[^1].Crystals,
            _ => Sight.All<TriggeredOfferLot>()[0].LootCollection.Single(loot => loot.Type == LootItemType.Crystal).Amount,
        };
    }

    /// <summary>The store takes the money, and its receipt waits.</summary>
    void PayWhileTheServerFails()
    {
        Player.Expect(RandomJourneys.FaultMessages);
        Server.SetFaults(new { Path = Validation, Status = 503, Calls = Always });
        Player.Answer("Buy");
    }

    void TapPrice(Goods goods) => Player.Tap("Price", near: goods switch
    {
        Goods.Pack => "ShopCrystals_pack_02",
        Goods.Lot => Player.See<SpecialOfferPopup>().Object.Get<SpecialOfferLotPanel>(Find.Children)!.Title,
        _ => Player.See<TriggeredOfferLot>().Title,
    });

    void AssertAfterRestart(int crystals)
    {
        Player.Until(() => Player.Service<IAPController>().ProductsWithReceipt is []);
        Assert.Equal(crystalsBefore + crystals, CrystalsOnServer);
        AssertClientAgrees();
        Player.Restart();
        Player.Pass(1);
        Assert.Equal(crystalsBefore + crystals, CrystalsOnServer);
    }
}
