using Game.UI.Views;
using Settings.Game.Entity;

namespace Journeys.Tests;

/// <summary>What the journeys through the bank have in common.</summary>
public abstract class ShopJourney : Journey
{
    protected const string OffersTab = "menu/gift", ChestsTab = "chest/rare", AdvertsTab = "currency/advert", CrystalsTab = "currency/crystal",
        GoldTab = "currency/gold", EnergyTab = "currency/energy";

    protected UserModel User => Player.Service<UserModel>();
    protected BankMenuPage Bank => Player.See<MainMenu>().BankPage;
    protected int ItemCount => Player.OnServer.Inventory.Items.OfType<EquipmentItemDto>().Count();

    protected T Offer<T>(int id) where T : OfferDescriptor => Server.Settings.Offers.OfType<T>().Single(offer => offer.Id == id);

    /// <summary>The client takes the server's settings only when they are newer than its own.</summary>
    protected void LetClientFetchSettings() => Server.Settings.Version = new Version(99, 0);

    /// <summary>With the special offer from the first start on.</summary>
    protected void StartWithOffers(Account account)
    {
        Server.Settings.Constants.NumberOfLogInsToShowSpecialOffers = 0;
        LetClientFetchSettings();
        Player.GetsOffersAtStart = true;
        Player.Start(account);
    }

    protected void FallWithoutCrystals()
    {
        Player.Start(Account.Ready.Crystals(0));
        Player.StartMission(1, 1);
        Player.FightUntil(() =>
            Player.Session.LevelNumber > 0 && Player.Session.Handler is { IsFinished: false } && Player.World is { Control.IsPlaying: true });
        Player.Die();
    }

    protected void TakePrizes()
    {
        Player.See<EquipmentPreviewWindow>();
        Player.Picture("Closed");
        Player.Tap("OpenChest", near: "Closed");
        Player.Picture("Opening", after: 0.7);
        Player.Picture("Open", after: 0.35);
        Player.Picture("Prize", after: 2);
        Player.Tap("CloseChest");
        Player.SeeNo<EquipmentPreviewWindow>();
    }

    protected void AssertClientAgrees()
    {
        var inventory = Player.OnServer.Inventory;
        Player.Until(() => (User.Gold.Current, User.Crystal.Current) == (inventory.Gold, inventory.Crystal));
    }
}
