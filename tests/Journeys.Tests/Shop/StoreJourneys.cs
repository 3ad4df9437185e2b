using Game.Shop;
using Game.UI;
using Game.UI.Views;
using Platform;

namespace Journeys.Tests;

/// <summary>Real money: nothing that is paid is lost, and nothing is given twice.</summary>
public class StoreJourneys : ShopJourney
{
    public enum Goods { Pack, Lot, TriggerOffer }

    const string Validation = "/lobby/api/v1/market/google/*";

    int crystalsBefore;

    public static IEnumerable<object[]> Mishaps =>
        from goods in Enum.GetValues<Goods>()
        from mishap in (string[])["DropBefore", "DropAfter", "Half", "Nonsense", "503", "504", "Gone"]
        select new object[] { goods, mishap };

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

    [Theory]
    [InlineData(Goods.Pack, "Cancel")]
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
        Player.Expect("");
        if (mishap == "Gone") Server.Stop();
        else if (int.TryParse(mishap, out var status)) Server.SetFaults(new { Path = Validation, Status = status });
        else Server.SetFaults(new { Path = Validation, Kind = mishap });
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

    [Theory]
    [InlineData(Goods.Lot, 503)]
    [InlineData(Goods.TriggerOffer, 504)]
    public void Without_a_capture_no_money_is_asked_for(Goods goods, int status)
    {
        Open(goods);
        Player.Expect("");
        Server.SetFaults(new { Path = "*/capture", Status = status });
        TapPrice(goods);
        Player.Pass(20);
        Assert.False(Player.Host.Offers("Buy"));
    }

    [Fact]
    public void The_bank_of_a_battle_sells_crystals()
    {
        Player.Start(Account.Ready.Crystals(0));
        Player.StartMission(1, 1);
        Player.Service<UIConfig>().GoToBank(TypeBankTab.Crystal);
        Player.See<BankWindow>();
        Player.Picture("Window");
        Player.Tap("Price", near: "ShopCrystals_pack_01");
        Player.Answer("Buy");
        Player.Until(() => User.Crystal.Current == 80);
    }

    void Open(Goods goods)
    {
        if (goods == Goods.Lot) StartWithOffers(Account.Ready.Crystals(0));
        else
        {
            Player.GetsOffersAtStart = goods == Goods.TriggerOffer;
            Player.Start(Account.Ready.Crystals(0).ChapterDone(1));
        }

        if (goods == Goods.Pack) Player.GoToBankTab(CrystalsTab);
        crystalsBefore = CrystalsOnServer;
    }

    /// <summary>Comes as far as the store's question, and gives the crystals that the goods hold.</summary>
    int Begin(Goods goods)
    {
        Open(goods);
        TapPrice(goods);
        Player.Until(() => Player.Host.Offers("Buy"));
        return goods switch { Goods.Pack => 250, Goods.Lot => Player.Service<BankOffersController>().SpecialOffersDescriptors[^1].Crystals, _ => 500 };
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
