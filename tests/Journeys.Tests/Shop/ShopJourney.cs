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

    protected T Offer<T>(string name) where T : OfferDescriptor => Server.Settings.Offers.OfType<T>().Single(offer => offer.Name == name);

    /// <summary>With the special offer from the first start on.</summary>
    protected void StartWithOffers(Account account)
    {
        Server.Settings.Constants.NumberOfLogInsToShowSpecialOffers = 0;
        Player.GetsOffersAtStart = true;
        Player.Start(account);
    }

    /// <summary>Taps through the cards of a window that reveals items, until it has closed.</summary>
    protected void TakePrizes()
    {
        Player.See<EquipmentRewardWindow>();
        while (Player.Sees<EquipmentRewardWindow>())
        {
            Player.Until(() => Player.CanTap("NextPrize") || Player.CanTap(ScriptLocalization.Button_Claim, near: "Prize"));
            if (Player.CanTap("NextPrize")) Player.Tap("NextPrize");
            else Player.Tap(ScriptLocalization.Button_Claim, near: "Prize");
            Player.Pass(0.5);
        }
    }

    protected void AssertClientAgrees()
    {
        var inventory = Player.OnServer.Inventory;
        Player.Until(() => (User.Gold.Current, User.Crystal.Current) == (inventory.Gold, inventory.Crystal));
    }
}
