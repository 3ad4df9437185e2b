using Game.UI.Components;
using Game.UI.Views;
using Game.Worlds;
using Game.Worlds.Components;
using Kalvo.Engine.Descriptions;
using static Shared.Types.Enums.EquipmentItemRarity;
using Armour = Kalvo.Engine.Descriptions.Armors.ArmorType;

namespace Journeys.Tests;

public class InventoryJourneys : HeroJourney
{
    HeroMenuPage Page => Player.See<HeroMenuPage>();
    EquipmentListWindow Inventory => Player.See<EquipmentListWindow>();
    int WeaponLevel => ItemsOnServer.Single(item => item.SlotType == SlotType.Weapon).Level;

    [Fact]
    public void A_better_bow_is_compared_and_put_on_and_the_hero_fights_with_it()
    {
        StartAt(MenuPageType.Hero,
            Account.Ready.Named("Fern").Gold(12400).Items(EquipmentItemType.Weapon, Epic, level: 6).Items(EquipmentItemType.Armor, Epic, level: 9, variant: 2)
            .Items(EquipmentItemType.Weapon, Rare, 3, variant: 3)
            .Items(EquipmentItemType.Armor, Uncommon, variant: 1).Items(EquipmentItemType.Totem, Rare, variant: 3)
            .Wearing(SlotType.LeftPet, Rare, 4).Wearing(SlotType.RightPet, Uncommon, 2, variant: 1).Wearing(SlotType.LeftTotem, Epic, 3, variant: 2));
        var (attack, health) = (Page.AttackText, Page.MaxHPText);
        Player.Picture("Page", after: 1.5);

        Player.Tap("SlotWeapon");
        Assert.Equal(EquipmentDetailPopupState.Equipment, Inventory.ViewState);
        TapCard(card => card.Rarity == RarityKind.Epic);
        Assert.Equal(EquipmentDetailPopupState.EquipmentComparison, Inventory.ViewState);
        Player.Picture("Comparison");
        Player.DoubleTap("Equip");
        Player.Until(() => WeaponLevel == 6);

        Player.Tap(Sight.All<EquipmentSlot>().Last(slot => slot.SlotType == SlotType.Armor));
        TapCard(card => card.Rarity == RarityKind.Epic);
        Player.Pass(0.4);
        Player.Tap("Equip");
        Player.See(ScriptLocalization.Inventory_Unequip);
        Player.Picture("Armour");
        Player.Back();
        Player.SeeNo<EquipmentListWindow>();
        Player.Picture("Dressed", after: 2);
        Assert.NotEqual((attack, health), (Page.AttackText, Page.MaxHPText));
        Assert.Equal(Armour.Heavy, Sight.All<PlayerUIViewComponent>().Single().ArmorType);

        var stats = Player.Service<HeroStatsCalculator>();
        Player.StartMission(1, 1);
        Player.Until(() => Sight.All<HealthComponent>().Exists(bar => bar.IsPlayer && bar.Max == stats.MaxHealth));
        // The page rounds the attack; a battle cuts the fraction off.
        Player.FightUntil(() => Sight.All<DigitTextComponent>().Exists(number => stats.Damage - Math.Abs(number.Value) is 0 or 1), seconds: 15);
    }

    [Fact]
    public void An_item_that_is_put_on_after_the_inventory_was_opened_anew_shows_there_as_worn()
    {
        StartAt(MenuPageType.Hero, Account.Ready.Items(EquipmentItemType.Totem, Epic));
        Player.Tap(ScriptLocalization.Hero_Inventory);
        TapCard(card => card.Rarity == RarityKind.Epic);
        Server.SetFaults(new { Path = "*/inventory/equip", Kind = "Delay", Delay = TimeSpan.FromSeconds(1) });
        Player.AwaitsAnswers = false;
        Player.Tap("Equip");
        Player.Back();
        Player.SeeNo<EquipmentListWindow>();
        Player.Tap(ScriptLocalization.Hero_Inventory);
        TapCard(card => card.Rarity == RarityKind.Epic);
        Player.AwaitsAnswers = true;
        Player.See(ScriptLocalization.Inventory_Unequip);
    }

    [Fact]
    public void A_late_answer_leaves_the_player_at_what_was_chosen_since()
    {
        StartAt(MenuPageType.Hero, Account.Ready.Items(EquipmentItemType.Weapon, Epic).Items(EquipmentItemType.Armor, Epic));
        Player.Tap("SlotWeapon");
        TapCard(card => card.Rarity == RarityKind.Epic);
        var bow = Inventory.ComparisonData!.Data.ObjectId;
        Server.SetFaults(new { Path = "*/inventory/equip", Kind = "Delay", Delay = TimeSpan.FromSeconds(1) });
        Player.AwaitsAnswers = false;
        Player.Tap("Equip");
        Player.Tap(Sight.All<EquipmentSlot>().Last(slot => slot.SlotType == SlotType.Armor));
        TapCard(card => card.Rarity == RarityKind.Epic);
        var chosen = Inventory.ComparisonData!.Data.ObjectId;
        Player.AwaitsAnswers = true;
        Player.Until(() => Player.Service<UserEquipmentController>().InSlot(bow));
        Player.Pass(1);
        Assert.Equal(chosen, Inventory.ComparisonData!.Data.ObjectId);
    }

    [Fact]
    public void With_both_slots_taken_the_player_says_where_a_totem_goes()
    {
        StartAt(MenuPageType.Hero, Account.Ready.Wearing(SlotType.LeftTotem, Common).Wearing(SlotType.RightTotem, Common).Items(EquipmentItemType.Totem, Epic));
        Player.Tap(ScriptLocalization.Hero_Inventory);
        Player.Picture("Everything");
        var totem = TapCard(card => card.Rarity == RarityKind.Epic);
        Player.Tap("Equip");
        Player.Picture("WhichSlot");
        var slots = Sight.All<EquipmentSlot>().FindAll(slot => !slot.OpensInventory);
        Assert.Equal([SlotType.LeftTotem, SlotType.RightTotem], slots.Where(slot => slot.ShowChoosing).Select(slot => slot.SlotType));

        Player.Tap(slots[4]);
        Assert.True(Inventory.ItemsInFocus);
        Player.Tap(slots[3]);
        Player.Until(() => Equipment.Totem2.EquipmentId == totem.ObjectId && !Inventory.ItemsInFocus);

        Player.Pass(0.4);
        Player.Tap(ScriptLocalization.Inventory_Unequip);
        Player.Until(() => Inventory.ViewState == EquipmentDetailPopupState.NoEquipment);
    }

    [Fact]
    public void An_item_is_upgraded_for_gold_for_crystals_and_for_a_video()
    {
        var step = Server.Settings.Upgrades.First(row => row is { Level: 1, EquipmentRarity: Common, EquipmentType: EquipmentItemType.Weapon }).GoldCost;
        StartAt(MenuPageType.Hero, Account.Ready.Gold(step + 1).Crystals(500));
        Player.Tap("SlotWeapon");
        Player.DoubleTap("Upgrade");
        Player.Pass(1);
        Assert.Equal((2, 1), (WeaponLevel, Player.OnServer.Inventory.Gold));
        Assert.False(Player.Sees<BuyConfirmPopup>());

        Player.Tap("Upgrade");
        Player.Picture("MissingGold");
        Player.Tap("Price", near: ScriptLocalization.ShopMoreGold_Title);
        Player.Until(() => WeaponLevel == 3);
        Assert.InRange(Player.OnServer.Inventory.Crystal, 1, 499);

        Player.Pass(0.5);
        Player.Tap("UpgradeByAd");
        Player.Until(() => WeaponLevel == 4, seconds: 20);
        Player.Until(() => !Sight.All<EquipmentInfoItem>().Single().CanUpgradeByAd);
        Player.Picture("VideoCoolsDown", after: 1.2);
    }

    [Fact]
    public void Whoever_hurries_to_put_an_item_on_does_not_take_it_off_again()
    {
        StartAt(MenuPageType.Hero, Account.Ready.Items(EquipmentItemType.Weapon, Epic));
        Player.Tap("SlotWeapon");
        var bow = TapCard(card => card.Rarity == RarityKind.Epic);
        Player.Hurry("Equip");
        Assert.Equal(bow.ObjectId, Equipment.Weapon.EquipmentId);
    }

    [Fact]
    public void Quick_presses_upgrade_an_item_again_and_again()
    {
        StartAt(MenuPageType.Hero, Account.Ready.Gold(1_000_000).Wearing(SlotType.Weapon, Epic));
        Player.Tap("SlotWeapon");
        Player.Hurry("Upgrade");
        Assert.True(Sight.All<EquipmentInfoItem>().Single().IsMaxLevel);
    }

    [Fact]
    public void The_price_of_missing_gold_follows_an_upgrade_that_is_confirmed_late()
    {
        var cost = Server.Settings.Upgrades.First(row => row is { Level: 1, EquipmentRarity: Epic, EquipmentType: EquipmentItemType.Weapon }).GoldCost;
        StartAt(MenuPageType.Hero, Account.Ready.Gold(cost - 1).Crystals(500).Items(EquipmentItemType.Weapon, Epic));
        Player.Tap("SlotWeapon");
        TapCard(card => card.Rarity == RarityKind.Epic);
        Server.SetFaults(new { Path = "*/inventory/upgrade", Kind = "Delay", Delay = TimeSpan.FromSeconds(2) });
        Player.AwaitsAnswers = false;
        Player.Tap("Upgrade", near: "WornItem");
        Player.Tap("Upgrade", near: "ChosenItem");
        Player.Tap("Price", near: ScriptLocalization.ShopMoreGold_Title);
        Player.AwaitsAnswers = true;
        Player.Until(() => Player.Service<UserModel>().Gold.Current < cost - 1);
        var price = Player.See<BuyConfirmPopup>().Data!.CrystalCount;
        Player.Tap("Price", near: ScriptLocalization.ShopMoreGold_Title);
        Player.Until(() => Player.OnServer.Inventory.Gold == 0);
        Assert.Equal(500 - price, Player.OnServer.Inventory.Crystal);
    }

    [Fact]
    public void Without_gold_and_crystals_the_way_leads_to_the_bank()
    {
        StartAt(MenuPageType.Hero, Account.Ready.Gold(0).Crystals(0));
        Player.Tap("SlotWeapon");
        Player.Tap("Upgrade");
        Player.Tap("Price", near: ScriptLocalization.ShopMoreGold_Title);
        Player.Picture("MissingCrystals");
        Player.Tap(ScriptLocalization.GoToShopButton);
        Player.Until(() => Player.See<MainMenu>().BankPage.IsOpened && !Player.Sees<EquipmentListWindow>());
    }

    [Fact]
    public void Recycling_pays_what_it_has_promised()
    {
        StartAt(MenuPageType.Hero, Account.Ready.Gold(100).Items(EquipmentItemType.Pet, Epic, level: 4));
        Player.Tap(ScriptLocalization.Hero_Inventory);
        var pet = TapCard(card => card.Rarity == RarityKind.Epic);
        Player.Tap("Recycle");
        var promised = Player.See<EquipmentRecyclePopup>().GoldCost;
        Player.Picture("Recycle");
        Player.DoubleTap(ScriptLocalization.Inventory_Recycle);
        Player.SeeNo<EquipmentRecyclePopup>();
        Assert.Equal(100 + promised, Player.OnServer.Inventory.Gold);
        Assert.DoesNotContain(Player.See<EquipmentGrid>().Entries, entry => entry.Data.ObjectId == pet.ObjectId);
        Assert.NotEqual(pet, Inventory.ComparisonData?.Data);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_inventory_outlasts_refusals_and_lost_answers(bool isRefused)
    {
        StartAt(MenuPageType.Hero, Account.Ready.Gold(50_000).Items(EquipmentItemType.Weapon, Epic));
        Player.Tap("SlotWeapon");
        var bow = TapCard(card => card.Rarity == RarityKind.Epic).ObjectId;
        Despite(isRefused, "/inventory/equip", () => Player.Tap("Equip"), () => Equipment.Weapon.EquipmentId == bow);
        Despite(isRefused, "/inventory/upgrade", () => Player.Tap("Upgrade"), () => Equipment.GetEquipmentData(bow)!.Level > 1);
        Assert.Equal(2, WeaponLevel);
        Despite(isRefused, "/inventory/unequip", () => Player.Tap(ScriptLocalization.Inventory_Unequip), () => !Equipment.Weapon.HasItem);
        TapCard(card => card.Rarity == RarityKind.Epic);
        Player.Tap("Recycle");
        Despite(isRefused, "/inventory/resolve", () => Player.Tap(ScriptLocalization.Inventory_Recycle), () => Equipment.GetEquipmentData(bow) == null);
    }
}
