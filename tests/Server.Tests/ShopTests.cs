/*
 * Buys offers, opens chests, uses adverts and moves the clock, and checks what the answers say was
 * paid, gained and left. A test changes Rules and Constants before it calls Start, so that the
 * server begins with them. Ask and Delta then send the calls, Fight brings experience and items,
 * and TravelTo sets the time. A further Start in the same test goes on with the same player, which
 * shows what outlasts a restart.
 */
using Shared.Json;

namespace Server.Tests;

/// <summary>Offers, chests and adverts.</summary>
public sealed class ShopTests : ServerTest
{
    [Fact]
    public async Task Every_shipped_offer_takes_its_price_and_gives_something()
    {
        // Enough crystals for the whole shop but no common keys, since a key would pay for a chest
        // in place of its price.
        Constants.InitialCrystal = 1_000_000;
        Constants.InitialCommonKeysCount = 0;
        await Start();
        foreach (var offer in Rules.Offers.OfType<MarketOfferDescriptor>())
        {
            var delta = await Delta(new MarketOfferPurchaseRequest { OfferDescriptorId = offer.Id });
            if (offer.PaymentType == PaymentType.Crystals)
                Assert.Equal(-offer.Cost, delta.Crystal);
            Assert.True(delta.Gold > 0 || delta.Crystal > 0 || delta.CreatedAvatars!.Count > 0, offer.Name);
        }

        foreach (var offer in Rules.Offers.OfType<EnergyOfferDescriptor>())
        {
            var delta = await Delta(new EnergyOfferPurchaseRequest { OfferDescriptorId = offer.Id });
            Assert.Equal((offer.Type == PaymentType.Ad ? 0 : -offer.CrystalCost, true), (delta.Crystal, delta.Energy > 0));
        }

        foreach (var chest in Rules.Offers.OfType<ChestOfferDescriptor>().Where(row => row.Type != ChestType.Tutor))
        {
            var delta = await Delta(new ChestOfferPurchaseRequest { OfferDescriptorId = chest.Id });
            // A chest that has an advert is paid for by it this first time; the others cost their
            // full price.
            Assert.Equal(Rules.GetAdActionFromOffer(chest.Id) is null ? -chest.CrystalCost : 0, delta.Crystal);
            Assert.NotEmpty(Equipment(delta.Created));
            // A spent key would be listed here.
            Assert.Empty(delta.Updated!);
        }
    }

    [Theory]
    [InlineData(ChestType.Common, ResourceItemType.CommonKey)]
    [InlineData(ChestType.Tutor, ResourceItemType.CommonKey)]
    [InlineData(ChestType.Mythic, ResourceItemType.MythicKey)]
    public async Task A_key_pays_before_all_else_and_even_the_last_is_told_as_spent(ChestType type, ResourceItemType key)
    {
        Constants.InitialCommonKeysCount = 0;
        await Start();
        // The battle brings the only key of this kind, so the chest takes the last one.
        await Fight(new() { GainedItems = [Keys(key, 1)] });

        var delta = await Delta(new ChestOfferPurchaseRequest { OfferDescriptorId = Chest(type).Id });
        // Though none is left, the key comes as an update of -1 and not as a deletion.
        Assert.Equal([(key, -1)], KeysIn(delta.Updated));
        Assert.Equal((0, 0), (delta.Crystal, delta.Deleted!.Count));
        // The advert keeps all its uses, so the key went before it.
        Assert.Equal(Advert(AdAction.OpenChest).DailyUsageLimit, await AdvertsLeft(AdAction.OpenChest));
    }

    [Fact]
    public async Task A_chest_that_holds_its_own_key_still_tells_the_spent_one()
    {
        var chest = Chest(ChestType.Common);
        // One key is spent and one gained. The two must not cancel out, so the -1 has to be listed
        // even though the number of keys stays the same.
        chest.BundleGroup = Reward(Some(LootItemType.Equipment, 1), Some(LootItemType.CommonKey, 1));
        Constants.InitialCommonKeysCount = 1;
        await Start();
        Assert.Contains((ResourceItemType.CommonKey, -1), KeysIn((await Delta(new ChestOfferPurchaseRequest { OfferDescriptorId = chest.Id })).Updated));
    }

    [Fact]
    public async Task Each_row_of_a_bundle_draws_one_loot_by_weight()
    {
        var chest = Chest(ChestType.Rare);
        var pets = new LootDescriptor { Type = LootItemType.EquipmentPet, Rarity = EquipmentItemRarity.Rare, Amount = 2 };
        var often = new LootDescriptor { Type = LootItemType.Gold, Amount = 1, Weight = 9 };
        chest.BundleGroup = Reward(pets, often);
        chest.CrystalCost = 1;
        Constants.InitialCrystal = 1000;
        // With the row above, three amounts of the same tier and type compete: 1 with weight 9, 2
        // with weight 1 and 3 with weight 0. Of 200 chests, 200 x 1/10 = 20 should bring 2 gold.
        Rules.Loots.Add(new() { Tier = often.Tier, Type = LootItemType.Gold, Amount = 2, Weight = 1 });
        Rules.Loots.Add(new() { Tier = often.Tier, Type = LootItemType.Gold, Amount = 3, Weight = 0 });
        await Start();

        var deltas = new List<InventoryDeltaDto>();
        for (var i = 0; i < 200; i++)
            deltas.Add(await Delta(new ChestOfferPurchaseRequest { OfferDescriptorId = chest.Id }));

        // 20 are expected; chance leaves this range once in a billion runs.
        Assert.InRange(deltas.Count(delta => delta.Gold == 2), 1, 55);
        // A sum of 3 would mean that the row without weight was drawn, or that 1 and 2 were both
        // given.
        Assert.All(deltas, delta => Assert.Equal((true, 2), (delta.Gold is 1 or 2, delta.Created!.Count)));
        // Among the 400 pets each rare one must turn up, and none of another rarity.
        Assert.Equal(
            Rules.Items.OfType<PetDescriptor>().Where(row => row.Rarity == EquipmentItemRarity.Rare).Select(row => row.Id).Order(),
            deltas.SelectMany(delta => Equipment(delta.Created)).Select(item => item.DescriptorId).Distinct().Order());
    }

    [Fact]
    public async Task Both_maps_name_every_action_even_one_without_an_advert()
    {
        Rules.Ads.Remove(Advert(AdAction.SpinWheel));
        await Start();
        var counts = (await Ask(new AdCountAvailabilityRequest())).AvailableCount;
        var waits = (await Ask(new AdTimeAvailabilityRequest())).AvailableAfterDelay;
        // An action without an advert still has its entry in both maps, with no uses left and a
        // wait that isn't zero.
        Assert.All(Enum.GetValues<AdAction>(), action => Assert.Equal(
            action == AdAction.SpinWheel ? (0, false) : (Advert(action).DailyUsageLimit, true),
            (counts[action], waits[action] == TimeSpan.Zero)));
    }

    [Fact]
    public async Task Telling_of_an_advert_counts_only_those_that_paid_for_no_call()
    {
        await Start();
        foreach (var advert in Rules.Ads)
        {
            await Ask(new AdApplyRequest { AdAction = advert.AdAction });
            // Only these two are counted when the client tells of them. The others are counted by
            // the call that they pay for, and counting them here too would take two uses for one
            // advert.
            var counted = advert.AdAction is AdAction.ReRollPassiveAbility or AdAction.IncreaseWheelGold ? 1 : 0;
            Assert.Equal(advert.DailyUsageLimit - counted, await AdvertsLeft(advert.AdAction));
        }
    }

    [Fact]
    public async Task An_advert_has_its_pause_and_its_limit_until_the_players_next_day()
    {
        var advert = Advert(AdAction.GetEnergy);
        advert.DailyUsageLimit = 2;
        advert.RefreshPeriod = TimeSpan.FromHours(1);
        await Start();
        var purchase = new EnergyOfferPurchaseRequest { OfferDescriptorId = advert.OfferDescriptor };
        // The server tells the waiting time by offer, by action and in a map of all actions; the
        // three must agree on one moment.
        async Task AssertNextAt(DateTime moment, int left)
        {
            AssertAbout(moment, Now + (await Ask(new AdOfferAvailabilityTimeDeltaRequest { OfferDescriptorId = advert.OfferDescriptor })).Delta);
            AssertAbout(moment, Now + (await Ask(new AdActionAvailabilityTimeDeltaRequest { Action = advert.AdAction })).Delta);
            AssertAbout(moment, Now + (await Ask(new AdTimeAvailabilityRequest())).AvailableAfterDelay[advert.AdAction]);
            Assert.Equal(left, await AdvertsLeft(advert.AdAction));
        }

        await Ask(purchase);
        await AssertNextAt(Now.AddHours(1), left: 1);
        await TravelTo(Noon.AddHours(2));
        await Ask(purchase);
        var turn = (await Ask(new QuestDataRequest())).QuestsData.NextQuestUpdateTimeUtc;
        // The limit of two is used up, so the next advert comes not after the hour's pause but
        // when the player's day turns, together with the quests.
        await AssertNextAt(turn, left: 0);
        await TravelTo(turn);
        await AssertNextAt(Now, left: 2);
    }

    [Fact]
    public async Task The_fifth_advert_is_a_milestone_though_the_client_told_of_one_only()
    {
        var advert = Advert(AdAction.GetGold);
        // A limit above six and no pause let the purchases below follow each other at once.
        advert.DailyUsageLimit = 9;
        advert.RefreshPeriod = TimeSpan.Zero;
        await Start();
        // With six, the count is already past five when the client first tells of an advert, and
        // the milestone must still be reported.
        for (var i = 0; i < 6; i++)
            await Ask(new MarketOfferPurchaseRequest { OfferDescriptorId = advert.OfferDescriptor });
        Assert.Equal([AnalyticsEvent.Watched5Ads], (await Ask(new AdApplyRequest { AdAction = advert.AdAction })).AnalyticsDelta!.Events);
    }

    [Fact]
    public async Task A_special_offer_stays_as_it_is_until_its_time_is_over_and_then_the_next_row_follows()
    {
        var rows = Rules.SpecialOffers;
        // Starts with the last row, so the one that follows has to be the first again.
        Constants.InitialSpecialOfferDescriptorId = rows[^1].Id;
        await Start();
        // Three days go by before the offer is enabled, and it still has its whole duration ahead:
        // its time runs from the enabling, not from the first start.
        await TravelTo(Noon.AddDays(3));

        var first = (await Ask(new SpecialOfferEnableRequest())).SpecialOfferData;
        Assert.Equal((rows[^1].Id, rows[^1].LotKeyList.Count), (first.OfferId, first.SpecialOfferLots.Count));
        AssertAbout(Now + rows[^1].OfferDuration, first.NextOfferUpdateTime);
        Assert.All(first.SpecialOfferLots, lot => Assert.True(lot.LootBag is { Crystals: > 0, Gold: > 0, Items.Count: > 0 }));

        await Start();
        Assert.Equal(ProtocolJson.Write(first), ProtocolJson.Write((await Ask(new SpecialOfferEnableRequest())).SpecialOfferData));

        // At the very moment of its end the offer is already over.
        await TravelTo(first.NextOfferUpdateTime);
        var second = (await Profile()).Offers.SpecialOffer!;
        Assert.Equal((rows[0].Id, true), (second.OfferId, second.NextOfferUpdateTime > Now));
        Assert.Equal(ProtocolJson.Write(second), ProtocolJson.Write((await Ask(new SpecialOfferDataRequest())).SpecialOfferData));

        // With no rows nothing can follow, and the answer is then an offer without a time or lots,
        // not an error.
        Rules.SpecialOffers.Clear();
        await Start();
        await TravelTo(second.NextOfferUpdateTime);
        var none = (await Ask(new SpecialOfferEnableRequest())).SpecialOfferData;
        Assert.Equal((default, 0), (none.NextOfferUpdateTime, none.SpecialOfferLots.Count));
    }

    [Fact]
    public async Task A_special_offer_brings_gold_in_place_of_items_to_whoever_wears_better_ones()
    {
        await Start();
        // The names are in the same order as the slots below, because Zip pairs them by position.
        var epics = await Loot("bow-epic", "light-epic", "dragon-epic", "owl-epic", "fire-epic", "water-epic");
        SlotType[] slots = [SlotType.Weapon, SlotType.Armor, SlotType.LeftTotem, SlotType.RightTotem, SlotType.LeftPet, SlotType.RightPet];
        foreach (var (item, slot) in epics.Zip(slots))
            await Ask(new EquipItemRequest { ItemId = item, SlotType = slot });

        var lots = (await Ask(new SpecialOfferEnableRequest())).SpecialOfferData.SpecialOfferLots;
        Assert.NotEmpty(lots);
        Assert.All(lots, lot => Assert.True(lot.LootBag is { Crystals: > 0, Gold: > 0, Items.Count: 0 }));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_trigger_offer_runs_for_its_time_and_is_announced_only_while_it_runs(bool isOver)
    {
        // The lowest level is chosen so that the experience gained sets off this one offer and
        // none of a higher level.
        var offer = Rules.Offers.OfType<TriggerOfferDescriptor>().Where(row => row.Type == TriggerType.LevelUp).MinBy(row => row.UserLevel)!;
        await Start();
        await Fight(new() { GainedXp = XpFor(offer.UserLevel) });
        var running = Assert.Single((await Ask(new TriggerOfferDataRequest())).TriggerOfferData.Offers);
        Assert.Equal(offer.Id, running.DescriptorId);
        AssertAbout(Now + offer.Duration, running.OfferEndTimeUtc);

        // The end itself counts as over; five minutes earlier the offer still runs.
        await TravelTo(running.OfferEndTimeUtc.AddMinutes(isOver ? 0 : -5));
        Assert.Equal(!isOver, (await Changes()).HasFlag(NotifyFlags.NewTriggerOffer));
        Assert.Equal(isOver ? 0 : 1, (await Ask(new TriggerOfferDataRequest())).TriggerOfferData.Offers.Count);
    }

    /// <summary>
    /// The clock is once more than a year ahead and once over 24 years behind. A later start at the
    /// right time must bring back what was on sale before.
    /// </summary>
    [Theory]
    [InlineData(400)]
    [InlineData(-9000)]
    public async Task Offers_go_on_after_a_start_with_a_wrong_clock(int daysOff)
    {
        var level = Rules.Offers.OfType<TriggerOfferDescriptor>().Where(row => row.Type == TriggerType.LevelUp).Min(row => row.UserLevel);
        await Start();
        await Fight(new() { GainedXp = XpFor(level) });
        await Ask(new SpecialOfferEnableRequest());
        var before = await OnSale();
        await TravelTo(Noon.AddDays(daysOff));
        await Start();
        // Makes sure that the wrong clock did change the offers; otherwise the last comparison
        // would prove nothing.
        Assert.NotEqual(before, await OnSale());

        await TravelTo(Noon.AddHours(1));
        await Start();
        Assert.Equal(before, await OnSale());

        async Task<string> OnSale() => ProtocolJson.Write((
            (await Ask(new SpecialOfferDataRequest())).SpecialOfferData, (await Ask(new TriggerOfferDataRequest())).TriggerOfferData.Offers));
    }

    [Fact]
    public async Task A_lot_that_is_bought_after_a_start_with_a_wrong_clock_is_not_on_sale_again_when_its_time_comes()
    {
        await Start();
        await Ask(new SpecialOfferEnableRequest());
        var right = Noon.AddDays(1);
        // Starts at the right time, then 17 hours ahead, then back at one hour. What the second
        // start left behind thus lies in the future when the lot is bought.
        foreach (var moment in (DateTime[])[right, right.AddHours(17), right.AddHours(1)])
        {
            await TravelTo(moment);
            await Start();
        }

        Host.EditPlayer(Player.Account.CharacterId, player => player.Character.Offers.SpecialOffer!.SpecialOfferLots[0].IsPurchased = true);
        // Now the time of the wrong start has passed too. An offer kept from then, with the lot
        // still unsold, must not replace the one in which it was bought.
        await TravelTo(right.AddHours(19));
        await Start();
        Assert.True((await Ask(new SpecialOfferDataRequest())).SpecialOfferData.SpecialOfferLots[0].IsPurchased);
    }

    async Task<int> AdvertsLeft(AdAction action) => (await Ask(new AdCountAvailabilityRequest())).AvailableCount[action];
}
