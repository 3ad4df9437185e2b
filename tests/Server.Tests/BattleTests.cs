/*
 * Plays campaign battles through the server's requests and checks what a result may change: loot,
 * currency, experience, statistics, progress, rewards and revivals. A battle takes two steps:
 * BattleBeginRequest pays the energy and returns a BattleId, and BattleCompleteRequest reports the
 * gains under it. Fight and Win stand in for the pair where the ID itself does not matter. The
 * answer splits the reported gains into InventoryDelta, which was added, and the Ignored fields,
 * which were not. Rules and Constants are changed before Start, stored player data through
 * Host.EditPlayer after it.
 */
using Kalvo.Engine.Utils;
using Server.Features;
using Server.Players;
using Shared.Json;

namespace Server.Tests;

public sealed class BattleTests : ServerTest
{
    [Fact]
    public async Task A_result_counts_once_and_its_items_keep_their_ids()
    {
        await Start();
        var begun = await Ask(new BattleBeginRequest { Chapter = 1, Mission = 1 });
        Assert.Equal(-Constants.EnergyForBattle, begun.InventoryDelta!.Energy);

        // The item keeps the ID that the client gave it, but not its state. Level 9, the slot and
        // the type Pet are sent, and it is stored at level 1, in no slot and with the type of its
        // descriptor.
        var armour = NewItem("light-rare");
        armour.Level = 9;
        armour.SlotType = SlotType.Armor;
        armour.ItemType = EquipmentItemType.Pet;
        var result = new BattleCompleteRequest
        {
            BattleId = begun.BattleId, Chapter = 1, Mission = 1, Level = 2, GainedXp = 1, GainedGold = 20, GainedCrystal = 3,
            GainedItems = [armour, Keys(ResourceItemType.RareKey, 2), Keys(ResourceItemType.CommonKey, 1)],
        };
        var answer = await Ask(result);
        var delta = answer.InventoryDelta!;
        Assert.Equal((1, 20, 3, Constants.InitialEnergy - Constants.EnergyForBattle), (delta.Xp, delta.Gold, delta.Crystal, answer.Energy));
        var gained = Assert.Single(Equipment(delta.Created));
        Assert.Equal((armour.Id, 1, SlotType.None, EquipmentItemType.Armor), (gained.Id, gained.Level, gained.SlotType, gained.ItemType));
        // The rare keys form a new stack and so appear in Created, while the player already has a
        // stack of common keys, which appears in Updated.
        Assert.Equal([(ResourceItemType.RareKey, 2)], KeysIn(delta.Created));
        Assert.Equal([(ResourceItemType.CommonKey, 1)], KeysIn(delta.Updated));

        // A repeated result is no error: it brings no delta, lists nothing as ignored and leaves
        // the battle count at 1.
        var again = await Ask(result);
        Assert.Equal((null, 0, 0, answer.Energy), (again.InventoryDelta, again.IgnoredGold, again.IgnoredItems!.Count, again.Energy));
        Assert.Equal(1, (await Ask(new StatisticsRequest())).Statistics.Campaign.TotalBattles);
    }

    [Theory]
    [InlineData("never begun")]
    [InlineData("another account's")]
    [InlineData("another mission's")]
    public async Task An_unknown_battle_is_not_refused_but_gives_everything_back(string whose)
    {
        var owned = Equipment((await Start()).Inventory.Items)[0];
        using var other = await Caller.Join(Host.Address, "another device");
        // A battle is begun in all three cases. What does not fit is who began it, the ID that is
        // sent or the mission that is reported.
        var begun = await (whose == "another account's" ? other : Player).Ask(new BattleBeginRequest { Chapter = 1, Mission = 1 });

        var answer = await Ask(new BattleCompleteRequest
        {
            BattleId = whose == "never begun" ? ObjectId.Empty : begun.BattleId, Chapter = 1, Mission = whose == "another mission's" ? 2 : 1,
            Level = 5, GainedXp = 6, GainedGold = 7, GainedCrystal = 8, GainedItems = [NewItem("bow-rare"), Keys(ResourceItemType.RareKey, 1), owned],
        });
        Assert.Equivalent(new InventoryDeltaDto { Created = [], Deleted = [], Updated = [], CreatedAvatars = [] }, answer.InventoryDelta, strict: true);
        // Three items are sent but two are listed, because the player still has the owned one and
        // loses nothing by it.
        Assert.Equal((6, 7, 8, 2), (answer.IgnoredXp, answer.IgnoredGold, answer.IgnoredCrystal, answer.IgnoredItems!.Count));
        Assert.Empty(answer.Campaign.Missions);
    }

    [Fact]
    public async Task Gains_that_cannot_be_are_left_out()
    {
        var owned = Equipment((await Start()).Inventory.Items)[0];
        var (twice, unknown) = (NewItem("bow-rare"), new EquipmentItemDto { Id = ObjectId.New(), DescriptorId = -1 });
        // Negative numbers count as 0. Of the seven items one is created. The repeated one, the
        // null and the one under an owned ID are dropped without a word, while the unknown
        // descriptor, the Revival and the negative key count are listed as ignored.
        var answer = await Fight(new()
        {
            Level = -1, GainedXp = -1, GainedGold = -1, GainedCrystal = -1, Statistics = new() { KilledMonsters = -1 },
            GainedItems =
            [
                twice, twice, unknown, null!, new EquipmentItemDto { Id = owned.Id, DescriptorId = twice.DescriptorId },
                Keys(ResourceItemType.Revival, 1), Keys(ResourceItemType.CommonKey, -1),
            ],
        });

        var delta = answer.InventoryDelta!;
        Assert.Equal((0, 0, 0, twice.Id), (delta.Xp, delta.Gold, delta.Crystal, Assert.IsType<EquipmentItemDto>(Assert.Single(delta.Created!)).Id));
        Assert.Equal((unknown.Id, 2), (Assert.Single(Equipment(answer.IgnoredItems)).Id, KeysIn(answer.IgnoredItems).Length));
        var character = await Profile();
        // The owned ID was sent with another descriptor, which must not alter the item that the
        // player has under it.
        Assert.Equivalent(owned, Equipment(character.Inventory.Items)[0]);
        Assert.Equivalent(new StatisticsByModeDto { TotalBattles = 1 }, character.Statistics.Campaign);
    }

    [Fact]
    public async Task What_is_too_much_for_one_result_is_ignored_and_the_keys_behind_it_are_not()
    {
        await Start();
        var items = Enumerable.Range(0, Battles.MaxGains * 10).Select(_ => NewItem("bow-common")).ToList();
        // The key stands last, behind ten times as much equipment as one result may bring, so a
        // limit that simply cut the list would lose it.
        var result = new BattleCompleteRequest { GainedItems = [.. items, Keys(ResourceItemType.RareKey, 1)] };
        // Ensures that the request is longer than 1,048,576 characters, so the test also shows
        // that a body of this size gets through.
        Assert.True(ProtocolJson.Write(result).Length > 1 << 20);

        var answer = await Fight(result);
        // Items are taken in the order sent: the first MaxGains are created and the rest come back
        // in the same order. The one extra entry in Created is the key.
        Assert.Equal(items[Battles.MaxGains..].ConvertAll(item => item.Id), Equipment(answer.IgnoredItems).Select(item => item.Id));
        Assert.Equal(Battles.MaxGains + 1, answer.InventoryDelta!.Created!.Count);
    }

    [Fact]
    public async Task A_full_inventory_takes_no_more_loot_and_pays_for_no_chest()
    {
        await Start();
        var bow = Item("bow-common");
        Host.EditPlayer("a device", player =>
        {
            // Leaves exactly one free place. The equipment is counted once at the start, and the
            // counter then follows the additions.
            for (var count = player.Inventory.Equipment.Count(); count < PlayerInventory.MaxEquipment - 1; count++)
                player.Inventory.Add(bow.NewItem());
        });
        // The edit reached the player without any answer to the test, so what the test holds of
        // the inventory must be renewed before the next request.
        await ResetMirror();

        // The first bow takes the last place and the second is ignored. The crystals for the pack
        // bought below come from the same battle.
        var answer = await Fight(new() { GainedCrystal = GoldPack.Cost, GainedItems = [NewItem("bow-rare"), NewItem("bow-rare")] });
        Assert.Equal((1, 1), (answer.InventoryDelta!.Created!.Count, answer.IgnoredItems!.Count));
        await Refused(ErrorCode.OfferIsUnavailable, new ChestOfferPurchaseRequest { OfferDescriptorId = Chest(ChestType.Tutor).Id });
        // The inventory is still full, yet this purchase succeeds, so the refusal above does not
        // extend to offers of currency.
        await Ask(new MarketOfferPurchaseRequest { OfferDescriptorId = GoldPack.Id });
    }

    [Fact]
    public async Task Sums_stop_at_their_limit_and_experience_below_the_end_mark()
    {
        await Start();
        const int most = int.MaxValue;
        // The first round fills the gold to its limit, so in the second 0 is added and the whole
        // amount is ignored. Both parts must add up to what was sent each time.
        for (var i = 0; i < 2; i++)
        {
            var answer = await Fight(new()
            {
                GainedXp = most, GainedGold = most, GainedCrystal = most, Statistics = new() { KilledMonsters = most },
                GainedItems = [Keys(ResourceItemType.CommonKey, most)],
            });
            Assert.Equal(most, answer.InventoryDelta!.Gold + answer.IgnoredGold);
        }

        // The highest row is an end mark and not a level that can be reached: experience stops one
        // point short of it, and the level one below.
        var (character, end) = (await Profile(), Rules.Levelups.MaxBy(row => row.Level)!);
        Assert.Equal((most, most, most), (character.Inventory.Gold, character.Inventory.Crystal, character.Statistics.Campaign.KilledMonsters));
        Assert.Contains((ResourceItemType.CommonKey, most), KeysIn(character.Inventory.Items));
        Assert.Equal((end.Level - 1, end.CumulativeXp - 1), (character.Level, character.Xp));
    }

    [Fact]
    public async Task The_record_stops_at_the_level_count_of_the_battle_data_and_never_falls()
    {
        var missions = Parser.ToBundleDescription(File.ReadAllBytes(ServerOptions.ShippedBundle)).ChaptersDescriptions.Missions;
        var levels = missions.Single(mission => ((int)mission.ChapterId, (int)mission.MissionId) == (1, 1)).GetLevelCount();
        // Sets the rules against the battle data by one level. The battle data must win, so a
        // reported 99 is recorded as levels and not as levels + 1.
        Rules.GetCampaignDescriptor(1, 1).NumberOfLevels = levels + 1;
        await Start();

        Assert.Equal(levels, Assert.Single((await Fight(new() { Level = 99 })).Campaign.Missions).Level);
        Assert.Equal(levels, Assert.Single((await Fight(new() { Level = 1 })).Campaign.Missions).Level);
        // Mission 2 can begin, so the level count of the battle data is enough to pass mission 1,
        // although the rules name one level more.
        await Ask(new BattleBeginRequest { Chapter = 1, Mission = 2 });
    }

    [Fact]
    public async Task Each_level_brings_its_own_reward_and_its_energy_is_in_the_answer()
    {
        Rules.Levelups.Single(row => row.Level == 2).BundleGroup = Reward(Some(LootItemType.Energy, 50));
        // This reward is exactly the experience missing between levels 3 and 4, so a single result
        // worth XpFor(3) sets off three level-ups in a row.
        Rules.Levelups.Single(row => row.Level == 3).BundleGroup = Reward(Some(LootItemType.Xp, XpFor(4) - XpFor(3)), Some(LootItemType.EpicKey, 1));
        Rules.Levelups.Single(row => row.Level == 4).BundleGroup = Reward(Some(LootItemType.EpicKey, 2));
        await Start();

        var answer = await Fight(new() { GainedXp = XpFor(3) });
        // The battle's own delta leaves out the level rewards, which stand in the delta of their
        // level. Adding them here too would count them twice.
        Assert.Equal((XpFor(3), 0), (answer.InventoryDelta!.Xp, answer.InventoryDelta.Energy));
        Assert.Equal(
            [(2, 50, 0), (3, 0, XpFor(4) - XpFor(3)), (4, 0, 0)],
            answer.Levelups!.Select(level => (level.GainedLevel, level.InventoryDelta.Energy, level.InventoryDelta.Xp)));
        // The total, unlike the delta, already includes the 50 from level 2.
        Assert.Equal(Constants.InitialEnergy - Constants.EnergyForBattle + 50, answer.Energy);
    }

    [Fact]
    public async Task Rewards_on_the_way_are_earned_once_and_leave_the_list_when_claimed()
    {
        var gold = Reward(Some(LootItemType.Gold, 7));
        // Level 3 is left without a reward, so a result of 3 earns those of levels 1 and 2
        // together.
        Rules.CampaignRewards.Clear();
        foreach (var level in new[] { 1, 2, 4 })
            Rules.CampaignRewards.Add(new() { Chapter = 1, Mission = 1, Level = level, BundleGroup = gold });
        await Start();

        Assert.Equal([1, 2], (await Fight(new() { Level = 3 })).Campaign.Rewards.Select(reward => reward.Level));
        Assert.Equal(7, (await Delta(new CampaignRewardRequest { Chapter = 1, Mission = 1, Level = 2 })).Gold);
        // This result passes level 2 again, and the reward already claimed there must not return.
        await Fight(new() { Level = 4 });
        Assert.Equal([1, 4], (await Ask(new CampaignRequest())).Campaign.Rewards.Select(reward => reward.Level));
    }

    [Fact]
    public async Task The_last_mission_completes_its_chapter_and_the_next_one_pays_better()
    {
        var pack = GoldAdvert;
        pack.BundleGroup = Reward(Some(LootItemType.Gold, 100));
        // The dungeon opens after the first mission and is not played here. Chapter 1 still
        // completes with mission 2, so a dungeon does not hold its chapter back.
        Rules.CampaignMissions =
        [
            Rules.GetCampaignDescriptor(1, 1), Rules.GetCampaignDescriptor(1, 2),
            new() { Chapter = 1, Mission = 99, Type = MissionType.Dungeon, NumberOfLevels = 5, OpensAfterChapter = 1, OpensAfterMission = 1 },
            new() { Chapter = 2, Mission = 1, NumberOfLevels = 5, OpensAfterChapter = 1, OpensAfterMission = 2 },
        ];
        Rules.CurrencyCoefficients.Single(row => row.Chapter == 2).GoldCoefficient = 3;
        await Start();

        Assert.Equal([AnalyticsEvent.Chapter1Mission1Completed], (await Win(1)).AnalyticsDelta!.Events);
        Assert.False((await Changes()).HasFlag(NotifyFlags.NewTriggerOffer));
        Assert.Equal(
            [AnalyticsEvent.World1Level10Complete, AnalyticsEvent.Chapter1Mission2Completed, AnalyticsEvent.Chapter1Completed, AnalyticsEvent.World1Complete],
            (await Win(2)).AnalyticsDelta!.Events);
        // The flag is gone at the next reading, although mission 2 is won again before it. Reading
        // therefore uses it up, and a repeated win raises no new one, which is why the changes are
        // read after each win.
        Assert.True((await Changes()).HasFlag(NotifyFlags.NewTriggerOffer));
        Assert.Empty((await Win(2)).AnalyticsDelta!.Events!);
        Assert.False((await Changes()).HasFlag(NotifyFlags.NewTriggerOffer));

        var totals = (await Ask(new StatisticsRequest())).Statistics.Campaign;
        // Mission 2 was won twice, so three battles make only two passed missions.
        Assert.Equal((3, 2, 1), (totals.TotalBattles, totals.TotalPassedMissions, totals.TotalPassedChapters));
        var offer = Rules.Offers.OfType<TriggerOfferDescriptor>().Single(row => row is { Type: TriggerType.ChapterComplete, Chapter: 1 });
        Assert.Equal(offer.Id, Assert.Single((await Ask(new TriggerOfferDataRequest())).TriggerOfferData.Offers).DescriptorId);
        // Chapter 2 is now open and its coefficient applies to the pack: 100 * 3 = 300.
        Assert.Equal(300, (await Delta(new MarketOfferPurchaseRequest { OfferDescriptorId = pack.Id })).Gold);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_revival_is_paid_once_in_each_battle(bool forCrystals)
    {
        // The row must be open to adverts as well, because both cases use the same one.
        var revival = Rules.Revivals.First(row => row.AvailableForAd);
        Constants.InitialCrystal = 1000;
        await Start();

        var request = new RevivalRequest { RevivalNumber = revival.Number, RevivalForCrystal = forCrystals, Chapter = 1, Mission = 1, Level = 1 };
        // The second request in a battle is free, whichever way the first was paid. A newly begun
        // battle charges again.
        for (var battle = 0; battle < 2; battle++)
        {
            await Ask(new BattleBeginRequest { Chapter = 1, Mission = 1 });
            Assert.Equal(forCrystals ? -revival.CrystalCost : 0, (await Delta(request)).Crystal);
            Assert.Equal(0, (await Delta(request)).Crystal);
        }

        var left = (await Ask(new AdCountAvailabilityRequest())).AvailableCount[AdAction.Resurrect];
        // The limit less what is left gives the adverts used: four requests in two battles use 2,
        // and paying with crystals uses none.
        Assert.Equal(forCrystals ? 0 : 2, Advert(AdAction.Resurrect).DailyUsageLimit - left);
    }
}
