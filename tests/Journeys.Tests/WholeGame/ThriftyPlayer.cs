using Game.UI.Views;
using Platform;
using Settings.Game;
using Settings.Game.Entity;

namespace Journeys.Tests;

/// <summary>
/// What a thrifty player does between two battles, on the screens: takes what is free, fuses, wears the best, and buys the cheapest useful thing
/// while the gold lasts. He spends no crystals and watches no adverts. Each return to the lobby checks the balances.
/// </summary>
sealed class ThriftyPlayer(ScriptedPlayer player)
{
    static readonly Dictionary<EquipmentItemType, SlotType[]> outfit = new()
    {
        [EquipmentItemType.Weapon] = [SlotType.Weapon],
        [EquipmentItemType.Armor] = [SlotType.Armor],
        [EquipmentItemType.Totem] = [SlotType.LeftTotem, SlotType.RightTotem],
        [EquipmentItemType.Pet] = [SlotType.LeftPet, SlotType.RightPet],
    };

    GameSettings Settings => player.Server.Settings;
    List<EquipmentItemDto> Items => [.. player.OnServer.Inventory.Items.OfType<EquipmentItemDto>()];

    public void MakeTheRounds()
    {
        GoHome();
        foreach (var button in (string[])[ScriptLocalization.Hud_Rewards, nameof(CalendarRewardHudButton), ScriptLocalization.Hud_Gifts,
            ScriptLocalization.Hud_Mail, ScriptLocalization.Hud_Quests])
            while (ClaimBehind(button))
                GoHome();
        while (OpenChest() || Fuse() || WearBetter() || BuyTheCheapest())
            GoHome();
    }

    void GoHome()
    {
        player.ReturnToLobby();
        player.CheckBalances();
    }

    /// <summary>One claim, since it may close its window or open another.</summary>
    bool ClaimBehind(string button)
    {
        player.GoTo(MenuPageType.Stage);
        player.Pass(0.5);
        if (!player.CanTap(button))
            return false;

        player.Tap(button);
        player.Pass(1.2);
        var canClaim = player.CanTap(ScriptLocalization.Button_Claim);
        if (canClaim)
            player.Tap(ScriptLocalization.Button_Claim);
        player.Pass(0.5);
        player.ReturnToLobby();
        return canClaim;
    }

    bool OpenChest()
    {
        if (player.OnServer.Inventory.Items.OfType<ResourceItemDto>()
            .FirstOrDefault(item => item is { ItemType: >= ResourceItemType.CommonKey, Count: > 0 }) is not { } key)
            return false;

        var chest = $"{(ChestType)(key.ItemType - ResourceItemType.CommonKey)}Chest";
        player.GoToBankTab("chest/rare");
        player.Pass(1);
        player.Tap("Price", near: chest);
        player.Tap("OpenChest", near: "Closed");
        return true;
    }

    bool Fuse()
    {
        var count = Settings.Constants.RequiredNumberOfItemsToFuse;
        var equals = Items.GroupBy(DescriptorOf).FirstOrDefault(group =>
            group.Count() >= count && group.Key.Rarity < Settings.Constants.MaxFuseRarity && group.Any(item => item.Level == group.Key.MaxLevel));
        if (equals == null)
            return false;

        player.GoTo(MenuPageType.Hero);
        player.Tap(ScriptLocalization.Hero_Fuse);
        foreach (var item in equals.OrderByDescending(item => item.Level).Take(count))
            TapCard(item);
        player.Tap("FuseButton");
        player.See<FuseResultWindow>();
        return true;
    }

    bool WearBetter()
    {
        foreach (var (type, slots) in outfit)
        {
            var best = Items.Where(item => item.ItemType == type)
                .OrderByDescending(item => (DescriptorOf(item).Rarity, item.Level, item.SlotType)).Take(slots.Length).ToList();
            if (best.Find(item => item.SlotType == SlotType.None) is not { } better)
                continue;

            var slot = slots.Except(best.Select(item => item.SlotType)).First();
            OpenSlot(slot);
            TapCard(better);
            player.Tap("Equip");
            player.Pass(0.5);
            if (player.See<EquipmentListWindow>().ItemsInFocus)
                player.Tap(Sight.All<EquipmentSlot>().Last(cell => cell.SlotType == slot));
            player.Until(() => Items.Exists(item => item.Id == better.Id && item.SlotType != SlotType.None));
            return true;
        }

        return false;
    }

    bool BuyTheCheapest()
    {
        var character = player.OnServer;
        var item = Items.Where(item => item.SlotType != SlotType.None).MinBy(UpgradePrice)!;
        var roll = Settings.TalentLevelupInfo.Find(row => row.Level == character.Talents.SumTalentLevel + 1 && row.Gate <= character.Level);
        var talentPrice = roll?.Price ?? int.MaxValue;
        if (Math.Min(UpgradePrice(item), talentPrice) > character.Inventory.Gold)
            return false;

        if (UpgradePrice(item) < talentPrice)
        {
            OpenSlot(item.SlotType);
            player.Tap("Upgrade");
        }
        else
        {
            player.GoTo(MenuPageType.Talents);
            player.Tap("Roll");
            player.Tap(ScriptLocalization.Button_Continue);
        }

        player.Until(() => player.OnServer.Inventory.Gold < character.Inventory.Gold);
        return true;
    }

    void OpenSlot(SlotType slot)
    {
        player.GoTo(MenuPageType.Hero);
        player.Tap($"Slot{slot}");
    }

    /// <summary>Turns the wheel over the grid, down and then up, until the card can be tapped.</summary>
    void TapCard(EquipmentItemDto item)
    {
        const int notchesEachWay = 60;
        var grid = player.See<EquipmentGrid>();
        player.Pass(0.5);
        var view = Sight.Bounds((UiRect)grid.Transform);
        for (var notch = 0; Card() == null && notch < 2 * notchesEachWay; notch++)
            player.Wheel(view.Centre, notch < notchesEachWay ? 1 : -1);
        player.Pass(0.5);
        player.Tap(grid.Cards.First(card => card.EquipmentData!.ObjectId == item.Id));

        EquipmentItem? Card() => grid.Cards.FirstOrDefault(card =>
            card.EquipmentData!.ObjectId == item.Id && Math.Abs(Host.MiddleOf(card.Object).Y - view.Centre.Y) < view.Height * 0.42f);
    }

    int UpgradePrice(EquipmentItemDto item) =>
        Settings.Upgrades.Find(row => (row.EquipmentType, row.EquipmentRarity, row.Level) == (item.ItemType, DescriptorOf(item).Rarity, item.Level))?.GoldCost
            ?? int.MaxValue;

    EquipmentDescriptor DescriptorOf(EquipmentItemDto item) => (EquipmentDescriptor)Settings.Items.Find(row => row.Id == item.DescriptorId)!;
}
