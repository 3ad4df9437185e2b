/*
 * Checks how items and talents change a hero, by sending calls to a server and comparing the
 * deltas and profiles that come back. A test that needs its own prices or levels writes them into
 * Rules or Constants before a call of Start. Items then come from Loot or from a fight, and Ask or
 * Delta sends the call under test. Expected numbers are worked out from those settings, so a
 * change to one of them has to be followed through to the asserts.
 */
namespace Server.Tests;

/// <summary>How the hero grows: items and talents.</summary>
public sealed class EquipmentTests : ServerTest
{
    [Fact]
    public async Task A_slot_holds_one_item_and_an_item_is_in_one_slot()
    {
        await Start();
        var owls = await Loot("owl-common", "owl-common");
        // The first argument is an index into owls, not an item id.
        Task Wear(int owl, SlotType slot) => Ask(new EquipItemRequest { ItemId = owls[owl], SlotType = slot });

        // Reads a fresh profile at each call and keeps the two looted owls, because a new hero
        // owns other equipment as well. The asserts rely on the inventory listing them in the
        // order they were looted.
        async Task<IEnumerable<SlotType>> Slots() =>
            Equipment((await Profile()).Inventory.Items).Where(item => owls.Contains(item.Id)).Select(item => item.SlotType);

        await Wear(0, SlotType.LeftTotem);
        await Wear(1, SlotType.RightTotem);
        Assert.Equal([SlotType.LeftTotem, SlotType.RightTotem], await Slots());
        // The second owl moves from right to left, onto the slot of the first. The first must drop
        // to None and the right slot must be left empty.
        await Wear(1, SlotType.LeftTotem);
        Assert.Equal([SlotType.None, SlotType.LeftTotem], await Slots());

        await Ask(new UnequipItemRequest { SlotType = SlotType.LeftTotem });
        // The slot is empty by now. Taking off nothing has to succeed and change nothing.
        await Ask(new UnequipItemRequest { SlotType = SlotType.LeftTotem });
        Assert.Equal([SlotType.None, SlotType.None], await Slots());
    }

    [Fact]
    public async Task Power_counts_the_best_items_for_each_slot_whether_worn_or_not()
    {
        // With these numbers a common item counts 10, an uncommon one 20 and a rare one 30 at
        // level 1, and an upgrade adds half of the base power.
        foreach (var item in Rules.Items.OfType<EquipmentDescriptor>())
        {
            item.BasePower = 10 + 10 * (int)item.Rarity;
            item.PowerCoefficient = 0.5;
        }
        await Start();
        async Task<int> Finding(params string[] names) => (await Fight(new() { GainedItems = [.. names.Select(NewItem)] })).InventoryDelta!.Power;

        // The hero's own common bow counts 10 already, so a second one adds nothing.
        Assert.Equal(0, await Finding("bow-common"));
        // There are two totem slots for three rare owls. Two of them replace items that count 10,
        // which gives 40, and the third adds nothing.
        Assert.Equal(2 * (30 - 10), await Finding("owl-rare", "owl-rare", "owl-rare"));
        var bow = (await Loot("bow-uncommon"))[0];
        // The uncommon bow is not worn but is the best weapon, so its upgrade from 20 to 30
        // counts.
        Assert.Equal(10, (await Delta(new UpgradeEquipmentRequest { ObjectId = bow })).Power);
        // The bow that counted 30 is gone and the best one left counts 10, so power falls by 20.
        Assert.Equal(10 - 30, (await Delta(new ResolveItemRequest { ItemId = bow })).Power);
    }

    /// <summary>
    /// With enough gold no crystals are taken, even if the exchange is allowed. With 750 gold, 250
    /// are missing; at 100 gold per crystal that is 2.5, rounded up to 3. The advert pays for the
    /// whole step, so a player without gold can take it.
    /// </summary>
    [Theory]
    [InlineData(1000, false, false, -1000, 0)]
    [InlineData(1000, true, false, -1000, 0)]
    [InlineData(750, true, false, -750, -3)]
    [InlineData(0, false, true, 0, 0)]
    public async Task An_upgrade_always_succeeds_and_is_paid_as_asked(int gold, bool exchange, bool advert, int goldChange, int crystalChange)
    {
        var (step, pack) = (Upgrade("bow-common", 1), GoldPack);
        step.GoldCost = 1000;
        // A chance of zero must not matter: the bow is still expected to reach level 2.
        step.Chance = 0;
        Constants.InitialGold = gold;
        // One crystal for 100 gold in this pack is the rate at which missing gold is exchanged.
        pack.Cost = 1;
        pack.BundleGroup = Reward(Some(LootItemType.Gold, 100));
        await Start();

        var bow = (await Loot("bow-common"))[0];
        var delta = await Delta(new UpgradeEquipmentRequest { ObjectId = bow, ExchangeCrystals = exchange, IsAdUsed = advert });
        var raised = Assert.Single(Equipment(delta.Updated));
        Assert.Equal((goldChange, crystalChange, bow, 2), (delta.Gold, delta.Crystal, raised.Id, raised.Level));
    }

    [Fact]
    public async Task A_fusion_is_worn_in_place_of_what_it_consumed_and_pays_back_the_upgrades()
    {
        (Item("owl-common").MaxLevel, Upgrade("owl-common", 1).GoldCost, Constants.FuseCompensationCoefficient) = (2, 40, 0.75);
        await Start();
        var owls = await Loot("owl-common", "owl-common", "owl-common");
        await Ask(new UpgradeEquipmentRequest { ObjectId = owls[0] });
        await Ask(new UpgradeEquipmentRequest { ObjectId = owls[2] });
        // The worn owl is the one that was neither upgraded nor listed first, so the slot has to
        // be found by looking at all three.
        await Ask(new EquipItemRequest { ItemId = owls[1], SlotType = SlotType.RightTotem });

        var delta = await Delta(new FuseEquipmentRequest { ItemIds = owls });
        var fused = Assert.IsType<EquipmentItemDto>(Assert.Single(delta.Created!));
        // Two upgrades at 40 gold, times 0.75, pay back 60. The new owl starts at level 1 and
        // takes over the right slot.
        Assert.Equal((Item("owl-uncommon").Id, 1, SlotType.RightTotem, 60), (fused.DescriptorId, fused.Level, fused.SlotType, delta.Gold));
        Assert.Equal(owls, Equipment(delta.Deleted).Select(item => item.Id));

        // A player who owns a rarer item of the kind needs none at its highest level.
        delta = await Delta(new FuseEquipmentRequest { ItemIds = await Loot("owl-common", "owl-common", "owl-common") });
        // None of these three was worn or upgraded, so the new owl has no slot and no gold comes
        // back.
        Assert.Equal((SlotType.None, 0), (Assert.Single(Equipment(delta.Created)).SlotType, delta.Gold));
    }

    [Fact]
    public async Task An_item_that_is_broken_down_pays_for_its_rarity_and_its_upgrades()
    {
        Rules.CurrencyCoefficients.Single(row => row.Chapter == 1).CommonEquipmentGoldCost = 100;
        (Upgrade("bow-rare", 1).GoldCost, Constants.ResolveItemCompensationCoefficient) = (100, 0.5);
        await Start();
        var bow = (await Loot("bow-rare"))[0];
        await Ask(new UpgradeEquipmentRequest { ObjectId = bow });
        await Ask(new EquipItemRequest { ItemId = bow, SlotType = SlotType.Weapon });

        var delta = await Delta(new ResolveItemRequest { ItemId = bow });
        // The rare bow counts 900, nine times the common cost set above. With the 100 paid for its
        // upgrade and the coefficient of 0.5 that makes 500 gold.
        Assert.Equal(((900 + 100) / 2, bow), (delta.Gold, Assert.Single(Equipment(delta.Deleted)).Id));
        // The bow was worn when it was broken down. Its slot must end up empty, with no other
        // weapon moved into it.
        Assert.DoesNotContain(Equipment((await Profile()).Inventory.Items), item => item.SlotType != SlotType.None);
    }

    [Fact]
    public async Task An_item_that_newer_settings_lack_does_not_block_the_account()
    {
        await Start();
        var bow = (await Loot("bow-epic"))[0];
        // The bow stays in the stored account while its descriptor disappears, and the second
        // Start brings up the server with the smaller table.
        Rules.Items.Remove(Item("bow-epic"));
        await Start();

        await Refused(ErrorCode.InventoryItemNotFound, new UpgradeEquipmentRequest { ObjectId = bow });
        // A fight still pays out, so the unknown item stops calls about itself and not the rest of
        // the account.
        Assert.Equal(5, (await Fight(new() { GainedGold = 5 })).InventoryDelta!.Gold);
    }

    [Fact]
    public async Task A_paid_roll_waits_for_its_confirmation_even_through_a_restart()
    {
        await Start();
        var roll = await Ask(new TalentRollRequest());
        // The first roll is not random: it gives the talent named in the constants, at the price
        // of the first row.
        Assert.Equal((Constants.FirstTalentToUpgradeId, -Rules.TalentLevelupInfo[0].Price), (roll.TalentId, roll.InventoryDelta!.Gold));
        // The roll is paid but not yet confirmed, so no talent has a level.
        Assert.Empty(roll.TalentsWithoutCaptured.Items);

        await Start();
        // A roll that is still open is handed out again, with the same talent and without a second
        // charge.
        var again = await Ask(new TalentRollRequest());
        Assert.Equal((roll.TalentId, 0), (again.TalentId, again.InventoryDelta!.Gold));

        // A roll in AdMode replaces the open one with a different talent and costs nothing. The
        // confirmation below therefore raises this talent and not the first.
        var other = await Ask(new TalentRollRequest { AdMode = true });
        Assert.NotEqual(roll.TalentId, other.TalentId);
        Assert.Equal(0, other.InventoryDelta!.Gold);

        var confirmed = await Ask(new TalentConfirmLevelupRequest());
        var expected = new TalentsDto { SumTalentLevel = 1, Items = [new() { DescriptorId = other.TalentId, Level = 1 }] };
        Assert.Equivalent(expected, confirmed.TalentsWithConfirmed, strict: true);
        Assert.Equal(Rules.Talents.Single(row => row.Id == other.TalentId).BasePower, confirmed.InventoryDelta!.Power);
    }

    [Fact]
    public async Task Rolls_fill_every_talent_and_none_beyond_its_maximum()
    {
        Rules.Talents.ForEach(row => row.MaxLevel = 2);
        await Start();
        // Plenty of gold and the largest XP an int can hold, so that neither runs short during the
        // rolls.
        await Fight(new() { GainedGold = 1_000_000, GainedXp = int.MaxValue });
        // Two levels for each talent is exactly the number of rolls made. If one roll went to a
        // full talent, another talent would end below 2 and the last assert would fail.
        foreach (var step in Rules.TalentLevelupInfo.OrderBy(row => row.Level).Take(2 * Rules.Talents.Count))
        {
            Assert.Equal(-step.Price, (await Delta(new TalentRollRequest())).Gold);
            await Ask(new TalentConfirmLevelupRequest());
        }

        Assert.Equal(Rules.Talents.Select(_ => 2), (await Profile()).Talents.Items.Select(talent => talent.Level));
    }
}
