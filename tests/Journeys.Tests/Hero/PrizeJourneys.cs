using System.Numerics;
using Game.UI;
using Game.UI.Views;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Journeys.Tests;

public class PrizeJourneys : HeroJourney
{
    [Fact]
    public void Chests_are_opened_one_after_the_other_with_keys_and_then_for_crystals()
    {
        OpenChest(Account.Ready.Keys(ResourceItemType.EpicKey, 2).Crystals(5000));
        var owned = ItemsOnServer.Count;
        var unseen = Equipment.Equipments.Count(item => item.IsNew);
        Player.Picture("Closed", after: 1);
        Player.Tap("OpenChest");
        Player.Picture("Opening", after: 1.2);
        SeeAllPrizes();
        Player.Picture("Prize");

        Player.DoubleTap("OpenMore");
        SeeAllPrizes();
        Assert.Equal(5000, Player.OnServer.Inventory.Crystal);
        var price = int.Parse(Player.See<EquipmentPreviewWindow>().Price.Text);
        Player.Tap("OpenMore");
        SeeAllPrizes();
        Assert.Equal((owned + 2, 5000 - price), (ItemsOnServer.Count, Player.OnServer.Inventory.Crystal));

        Player.Back();
        Player.Tap("CloseChest");
        Player.GoTo(MenuPageType.Hero);
        Assert.Equal(unseen + 2, Player.See<HeroMenuPage>().NewEquipmentCount);
        Player.Tap(ScriptLocalization.Hero_Inventory);
        Player.See(ScriptLocalization.New);
        Player.Back();
        Player.Until(() => !Equipment.HaveNewItem);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Another_chest_outlasts_a_refusal_and_a_lost_answer(bool isRefused)
    {
        OpenChest(Account.Ready.Keys(ResourceItemType.EpicKey, 1).Crystals(5000));
        Player.Tap("OpenChest");
        SeeAllPrizes();
        var owned = Equipment.Equipments.Count;
        Despite(isRefused, "/chest/purchase", () => Player.Tap("OpenMore"), () => Equipment.Equipments.Count > owned);
        SeeAllPrizes();
        Assert.Equal(owned + 1, ItemsOnServer.Count);
    }

    [Fact]
    public void Whoever_hurries_a_chest_buys_no_other_by_accident()
    {
        OpenChest(Account.Ready.Keys(ResourceItemType.EpicKey, 1).Crystals(5000));
        Player.Until(() => Player.CanTap("OpenChest"));

        // "Another one" will appear under the right half of "Open".
        var place = Host.MiddleOf(Sight.Find("OpenChest")[0]) + new Vector2(Screen.Width * 0.1f, 0);
        Player.Hurry(place);
        Assert.True(Player.Sees("OpenMore"));
        Assert.Equal(5000, Player.OnServer.Inventory.Crystal);
        Player.Tap("OpenMore");
        Player.Until(() => Player.OnServer.Inventory.Crystal < 5000);
    }

    [Fact]
    public void Rewards_are_revealed_one_by_one_and_only_the_last_can_be_left()
    {
        Player.Start(Enumerable.Range(1, 3).Aggregate(Account.Ready, (account, grade) => account.Items((EquipmentItemType)grade, (EquipmentItemRarity)grade)));
        var items = Equipment.EquipmentsWithNotifs.DistinctBy(entry => entry.Rarity).Reverse().Select(entry => entry.Data).ToList();
        Player.Service<UIConfig>().EquipmentRewardWindow.Open(new(items));
        var window = Player.See<EquipmentRewardWindow>();
        for (var rarity = RarityKind.Common; rarity <= RarityKind.Epic; rarity++)
        {
            Player.Until(() => window.EnableDescriptionPrize);
            Player.Picture($"{rarity}", after: 0.35);
            Assert.Equal((rarity, false), (window.Rarity, window.EnableBtnClose));
            Player.Back();
            Player.Tap(rarity == RarityKind.Epic ? ScriptLocalization.Button_Claim : "NextPrize");
        }

        Player.SeeNo<EquipmentRewardWindow>();
    }

    void OpenChest(Account account)
    {
        StartAt(MenuPageType.Bank, account);
        Player.Tap("chest/rare");
        Player.Tap("Price", near: "EpicChest");
        Player.See<EquipmentPreviewWindow>();
    }

    void SeeAllPrizes()
    {
        Player.Pass(0.3);
        Player.Until(() =>
        {
            if (Player.CanTap("NextPrize"))
                Player.Tap("NextPrize");
            return Player.Sees("CloseChest");
        });
    }
}
