using Game.Shop;
using Game.UI;
using Game.UI.Map;
using Game.UI.Views;
using Game.Utils.ExtensionMethods;
using Platform;
using Settings.Game.Entity;

namespace Journeys.Tests;

/// <summary>The bank's page, and what is bought there for crystals, gold and keys.</summary>
public class BankJourneys : ShopJourney
{
    [Fact]
    public void The_toggles_lead_to_their_tabs_and_follow_the_wheel()
    {
        Player.Start(Account.Ready.Crystals(180).Keys(ResourceItemType.EpicKey, 2));
        Player.Picture("Lobby");
        string[] tabs = [OffersTab, ChestsTab, AdvertsTab, CrystalsTab, GoldTab, EnergyTab];
        foreach (var (index, tab) in tabs.Index())
        {
            Player.GoToBankTab(tab);
            Player.Picture($"Tab{index}");
            Player.Pass(0.5);
            Assert.Equal(index, Bank.CurrentTab);
        }

        List<int> passed = [Bank.CurrentTab];
        for (var notch = 0; notch < 60; notch++)
        {
            Player.Wheel(ScriptedPlayer.Pixel(0.5f, 0.5f), -1);
            Player.Pass(0.2);
            if (passed[^1] != Bank.CurrentTab)
                passed.Add(Bank.CurrentTab);
        }

        Assert.Equal([5, 4, 3, 2, 1, 0], passed);
    }

    [Fact]
    public void Gold_and_energy_are_bought_for_crystals_after_a_question()
    {
        Player.Start(Account.Ready.ChapterDone(1).Crystals(200).Gold(0).Energy(0));
        Player.GoToBankTab(GoldTab);
        Player.Tap("Price", near: "ShopGold_pack2");
        var promised = Player.See<BuyConfirmPopup>().Data!.Amount;
        Player.Picture("Question");
        Player.Tap("Price", near: ScriptLocalization.InsufCoinsText);
        Player.Until(() => User.Gold.Current > 0);

        Player.GoToBankTab(EnergyTab);
        Player.Tap("Price", near: "ShopEnergy_pack_01");
        Player.Tap("Price", near: ScriptLocalization.InsufEnergyText);
        Player.Until(() => User.Energy.Current == 15);
        Assert.Equal((promised, 40), (Player.OnServer.Inventory.Gold.ToCommaString(), Player.OnServer.Inventory.Crystal));
        AssertClientAgrees();
    }

    [Fact]
    public void What_the_player_looks_at_stays_when_offers_come()
    {
        Player.Start(Account.Ready);
        Player.GoToBankTab(ChestsTab);
        Player.Pass(1);
        var chest = Sight.All<ChestPanel>()[0];
        var place = Sight.Bounds((UiRect)chest.Transform).Centre;
        var offers = Player.Service<TriggeredOfferController>();
        offers.InitTriggerOffers([new() { DescriptorId = offers.TriggerDescriptors[0].Id, OfferEndTimeUtc = Server.Now.AddDays(1) }]);
        Player.See<TriggeredOfferLot>();
        Player.Pass(1);
        Assert.Equal(place.Y, Sight.Bounds((UiRect)chest.Transform).Centre.Y, 1f);
    }

    [Fact]
    public void A_chest_that_is_asked_for_twice_is_bought_once()
    {
        Player.Start(Account.Ready.Keys(ResourceItemType.RareKey, 3));
        var bank = Player.Service<BankOffersController>();
        var chest = bank.GetDearestChestOffer(ChestType.Rare)!;
        for (var i = 0; i < 2; i++)
            bank.OpenChest(chest, chest, isOpeningWithKey: true);
        Player.See<EquipmentPreviewWindow>();
        Player.ReturnToLobby();
        Assert.Equal(2, User.RareKey.Current);
        AssertClientAgrees();
    }

    [Fact]
    public void A_battle_that_begins_before_a_chest_shows_leaves_the_buttons_to_the_player()
    {
        Player.Start(Account.Ready.Keys(ResourceItemType.RareKey, 3));
        var bank = Player.Service<BankOffersController>();
        var chest = bank.GetDearestChestOffer(ChestType.Rare)!;
        bank.OpenChest(chest, chest, isOpeningWithKey: true);
        Player.Until(() => Player.Service<UIConfig>().EquipmentPrevWindow.IsInHistory);
        Player.Service<MissionLauncher>().CloseWindows();
        Player.GoTo(MenuPageType.Hero);
        bank.OpenChest(chest, chest, isOpeningWithKey: true);
        Player.See<EquipmentPreviewWindow>();
    }

    [Fact]
    public void Gold_whose_answer_is_lost_shows_all_the_same()
    {
        Player.Start(Account.Ready.ChapterDone(1).Crystals(150).Gold(0));
        Player.GoToBankTab(GoldTab);
        Player.Tap("Price", near: "ShopGold_pack2");
        Server.SetFaults(new { Path = "*/market/*", Kind = "DropAfter" }, new { Path = "*/market/*", Status = 500 });
        Player.Tap("Price", near: ScriptLocalization.InsufCoinsText);
        Player.Until(() => User.Gold.Current > 0);
        Player.Until(() => Sight.TextsIn("crystals counter").Exists(text => text.StartsWith("- ")));
        AssertClientAgrees();
    }

    [Fact]
    public void Without_energy_Play_leads_to_the_next_battles_time_and_a_free_video()
    {
        Player.Start(Account.Ready.MissionDone(1, 5).Energy(3));
        Player.Picture("Tired");
        Player.Tap("Play button");
        Player.Tap("Start");
        Player.See(ScriptLocalization.Energy_NextBattle);
        Player.Picture("NextBattle", after: 1);
        Player.Tap("Price", near: ScriptLocalization.Energy_NextBattle);
        Player.WatchAdvert();
        Player.See(ScriptLocalization.Energy_Ready);
        Player.Picture("Rested", after: 1);
        AssertClientAgrees();
    }

    [Theory]
    [InlineData(ChestsTab, "RareChest")]
    [InlineData(GoldTab, "ShopGold_pack1")]
    [InlineData(EnergyTab, "ShopEnergy_pack_01")]
    public void Who_lacks_crystals_is_led_to_them(string tab, string goods)
    {
        Player.Start(Account.Ready.Crystals(3));
        Player.GoToBankTab(tab);
        Player.Tap("Price", near: goods);
        Player.Tap(ScriptLocalization.GoToShopButton);
        Player.Until(() => Bank.CurrentTab == 3 && Player.CanTap("Price", near: "ShopCrystals_pack_01"));
        Assert.Equal(3, Player.OnServer.Inventory.Crystal);
    }

    [Fact]
    public void Who_lacks_energy_for_a_mission_is_led_to_it_every_time()
    {
        Player.Start(Account.Ready.Energy(0));
        for (var visit = 0; visit < 2; visit++)
        {
            Player.Service<Game.Sessions.SessionStartController>().Start(new());
            Player.Until(() => Bank.IsOpened);
            Player.Pass(0.5);
            Assert.Equal(5, Bank.CurrentTab);
            Player.GoTo(MenuPageType.Stage);
        }
    }

    [Fact]
    public void A_key_opens_a_chest_before_crystals_do()
    {
        Player.Start(Account.Ready.Crystals(200).Keys(ResourceItemType.RareKey, 1));
        var items = ItemCount;
        Player.GoToBankTab(ChestsTab);
        foreach (var crystalsLeft in (int[])[200, 40])
        {
            Player.Tap("Price", near: "RareChest");
            TakePrizes();
            Assert.Equal((++items, crystalsLeft, 0), (ItemCount, User.Crystal.Current, User.GetKeys(ChestType.Rare)));
        }
    }

    [Fact]
    public void A_refused_chest_gives_the_touches_back()
    {
        Player.Start(Account.Ready.Crystals(200));
        Player.GoToBankTab(ChestsTab);
        Player.Expect("/chest/purchase");
        Server.SetFaults(new { Path = "*/chest/purchase", Code = 2, Calls = 1 });
        Player.Tap("Price", near: "RareChest");
        Player.Pass(1);
        Player.Tap("Price", near: "RareChest");
        TakePrizes();
        Assert.Equal(40, User.Crystal.Current);
    }

    [Fact]
    public void The_chances_that_are_shown_are_those_of_the_draws()
    {
        const int draws = 300;
        var chest = Offer<ChestOfferDescriptor>(111);
        Player.Start(Account.Ready.Crystals(draws * chest.CrystalCost));
        Player.GoToBankTab(ChestsTab);
        Player.Tap("Chances", near: "UncommonChest");
        Player.See<ChestDropInfoPopup>();
        Player.Picture("Chances");
        var rows = Sight.All<ChestDropInfoPopupItem>();
        Assert.All(rows, row => Assert.Equal(100, row.Chances.Values.Sum(), 6));

        List<EquipmentItemRarity> drawn = [];
        for (var i = 0; i < draws; i++)
        {
            Player.Service<PurchaseController>().BuyChestOffer(chest.Id, delta => drawn.AddRange(delta.Created!.Cast<EquipmentItemDto>().Select(RarityOf)));
            Player.Until(() => drawn.Count > i);
        }

        // Five standard deviations: a true chance misses that once in millions of runs.
        var chances = rows.Single(row => row.ChestType == chest.Type).Chances;
        Assert.All(drawn, rarity => Assert.Contains(rarity, chances.Keys));
        foreach (var (rarity, percent) in chances)
            Assert.Equal(draws * percent / 100, drawn.Count(it => it == rarity), tolerance: 5 * Math.Sqrt(draws * percent * (100 - percent)) / 100);

        EquipmentItemRarity RarityOf(EquipmentItemDto item) => ((EquipmentDescriptor)Server.Settings.Items.Single(row => row.Id == item.DescriptorId)).Rarity;
    }

    [Fact]
    public void An_avatar_for_gold_leads_to_the_gold_and_is_bought_with_it()
    {
        var offer = Offer<MarketOfferDescriptor>(212);
        offer.PaymentType = PaymentType.Gold;
        LetClientFetchSettings();
        Player.Start(Account.Ready.Gold(0).Crystals(20));
        OpenPopup();
        Player.See("250");
        Player.Picture("Avatar");
        Player.Tap("Price", near: "OldPrice");
        Player.Tap(ScriptLocalization.GoToShopButton);
        Player.Tap("Price", near: "ShopGold_pack1");
        Player.Tap("Price", near: ScriptLocalization.InsufCoinsText);
        Player.Until(() => User.Gold.Current == 400);

        OpenPopup();
        Player.Tap("Price", near: "OldPrice");
        Player.SeeNo<BuyAvatarPopup>();
        Assert.Equal(200, Player.OnServer.Inventory.Gold);

        void OpenPopup() => Player.Service<UIConfig>().BuyAvatarPopup.Open(new BuyAvatarPopupData
        {
            AvatarInfo = Player.Service<BankOffersController>().GetPremiumAvatars(withDiscount: true)
                .Single(info => info.MarketOfferDescriptor!.Id == offer.Id),
        });
    }

    [Fact]
    public void The_energy_popup_sells_for_a_video_and_for_crystals()
    {
        Player.Start(Account.Ready.Energy(0).Crystals(60));
        Player.Service<UIConfig>().BuyEnergyPopup.Open();
        Player.Tap("Price", near: "x5");
        Player.WatchAdvert();
        Player.SeeNo<BuyEnergyPopup>();

        Player.Service<UIConfig>().BuyEnergyPopup.Open();
        Player.Picture("Energy");
        Player.Tap("Price", near: "x15");
        Player.SeeNo<BuyEnergyPopup>();
        Assert.Equal((20, 0), (User.Energy.Current, User.Crystal.Current));
    }
}
