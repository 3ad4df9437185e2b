/*
 * Plays the account's side of the lobby through server calls, with Character as the shared state
 * on which the choices rest. Do sends a request and then reads the profile again, so the loops
 * here see what the last purchase, claim or fusion changed. FollowTutorials comes first and once;
 * after that Career calls MakeTheRounds around its battles. HeroFor turns the resulting gear into
 * the hero of the next battle.
 */
using ContentBuilder.Battle;
using ContentBuilder.Campaign;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Talents;
using Server.Tests;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol;
using Shared.Protocol.Lobby;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Balance.Days;

/// <summary>
/// What a thrifty player does between two battles, by calls to the server: takes what is free, fuses, wears the best, and buys the cheapest
/// useful thing while the gold lasts. His crystals go into one offer or none, and he watches no adverts.
/// </summary>
sealed class Lobby(Caller server, GameSettings settings, PlayableContent content)
{
    /// <summary>
    /// The number of slots is also the number of items worn of that type: one weapon, but two
    /// totems.
    /// </summary>
    static readonly (EquipmentItemType Type, SlotType[] Slots)[] outfit =
    [
        (EquipmentItemType.Weapon, [SlotType.Weapon]),
        (EquipmentItemType.Armor, [SlotType.Armor]),
        (EquipmentItemType.Totem, [SlotType.LeftTotem, SlotType.RightTotem]),
        (EquipmentItemType.Pet, [SlotType.LeftPet, SlotType.RightPet]),
    ];

    public OfferDescriptor? Wish { get; init; }
    /// <summary>
    /// Null until FollowTutorials has read it. Do puts a new object in its place, so items taken
    /// from it earlier show the old state.
    /// </summary>
    public CharacterDto Character { get; private set; } = null!;

    /// <summary>Upgrades, talents, fusions and changes of what he wears, so far.</summary>
    public int GearSteps { get; private set; }

    /// <summary>Whether energy is what he buys, and there is enough for one battle more.</summary>
    public bool HasBoughtBattles => Wish is EnergyOfferDescriptor && Character.Inventory.Energy >= settings.Constants.EnergyForBattle;

    /// <summary>How many quests of each type he has fulfilled so far.</summary>
    public Dictionary<QuestType, int> Fulfilled { get; } = [];

    /// <summary>What he wears and has learnt, as it stands in a row of the table of heroes.</summary>
    public string Gear => string.Join(' ', Worn.Select(Show).Concat(Character.Talents.Items.OrderBy(talent => talent.DescriptorId).Select(Show)));

    /// <summary>Whether a quest asks for an upgrade, which may be that of any item.</summary>
    bool IsUpgradeAsked => Character.QuestsData.Quests.SelectMany(quest => quest.Tasks)
        .Any(task => task.Type == TaskType.UpgradedEqipment && task.Count < settings.Tasks.Single(row => row.TaskId == task.TaskId).Count);

    /// <summary>
    /// Evaluated anew at each use, so it follows Character after every request.
    /// </summary>
    IEnumerable<EquipmentItemDto> Equipment => Character.Inventory.Items.OfType<EquipmentItemDto>();
    IEnumerable<EquipmentItemDto> Worn => Equipment.Where(item => item.SlotType != SlotType.None).OrderBy(item => item.SlotType);

    /// <summary>
    /// Writes the gear as a row of text and lets Hero read it, so what Gear and Show give must stay
    /// in the form that Hero understands.
    /// </summary>
    public Hero HeroFor(MissionNumber mission) => new(new SourceLine(new Place("an account", 1), 0, $"{mission} {Gear}"), content.Build.Battle);

    /// <summary>The lessons of the lobby: a talent, the bow to its last level, three chests with more bows, and their fusion.</summary>
    public async Task FollowTutorials()
    {
        Character = await server.Profile();
        await WearTheBest();
        await RollTalent();
        // The upgrades come before Fuse, since CanBeFused wants one item at its last level. They
        // and the first talent don't count as GearSteps; Career compares that number only from the
        // start of a day to its end, after the tutorials.
        while (UpgradePrice(Worn.First()) != null)
            await Do(new UpgradeEquipmentRequest { ObjectId = Worn.First().Id });
        foreach (var chest in settings.Offers.OfType<ChestOfferDescriptor>().Where(chest => chest.Type == ChestType.Tutor))
            await Do(new ChestOfferPurchaseRequest { OfferDescriptorId = chest.Id });
        await Fuse();
    }

    /// <summary>
    /// Income comes first, so that the gold and items from it are there for the choices below.
    /// Fusing and dressing are repeated after each purchase, because an upgrade can bring an item
    /// to its last level and so make a fusion possible. Fuse goes first, as it may use up worn
    /// items, whose slots WearTheBest then fills.
    /// </summary>
    public async Task MakeTheRounds(TimeSpan onlineToday)
    {
        Character = await server.Profile();
        await ClaimRewards(onlineToday);
        await SpendCrystals();
        await OpenChests();
        do
        {
            await Fuse();
            await WearTheBest();
        }
        while (await BuyTheCheapest());
    }

    async Task ClaimRewards(TimeSpan onlineToday)
    {
        // The loop keeps to the list it began with, though Do replaces Character; whatever a claim
        // adds to the new one waits for the next round.
        foreach (var reward in Character.Campaign.Rewards)
            await Do(new CampaignRewardRequest { Chapter = reward.Chapter, Mission = reward.Mission, Level = reward.Level });
        foreach (var calendar in Character.CalendarRewards.Where(calendar => calendar.UnclaimedDays.Count > 0))
            await Do(new CalendarRewardClaimAllRequest { CalendarId = calendar.CalendarId });
        foreach (var reward in settings.OnlineTimeRewards.Where(reward => !reward.AllowIncreaseByAd && reward.TimeThresholdMin <= onlineToday.TotalMinutes))
            if (!Character.OnlineTimeRewardsClaimedNumbers.Contains(reward.Number))
                await Do(new OnlineTimeRewardClaimRequest { RewardNumber = reward.Number });

        foreach (var quest in Character.QuestsData.Quests)
        {
            // Holds claimed tasks too, since its count decides whether the quest is complete. Of
            // three tasks with two done, those two are claimed and the quest is left for a later
            // round.
            var done = quest.Tasks.FindAll(task => task.Count >= settings.Tasks.Single(row => row.TaskId == task.TaskId).Count);
            foreach (var task in done.Where(task => !task.IsClaimed))
                await Do(new QuestTaskClaimRequest { QuestDescriptorId = quest.DescriptorId, TaskId = task.TaskId });
            if (quest.IsClaimed || done.Count < quest.Tasks.Count)
                continue;

            await Do(new QuestClaimRequest { QuestDescriptorId = quest.DescriptorId });
            Fulfilled[quest.Type] = Fulfilled.GetValueOrDefault(quest.Type) + 1;
        }
    }

    async Task SpendCrystals()
    {
        // Buys as long as the crystals last: 100 of them at a price of 30 give three purchases and
        // leave 10. The price must be above zero for the loop to end.
        while (Wish != null && PriceOf(Wish) <= Character.Inventory.Crystal)
            await (Wish switch
            {
                EnergyOfferDescriptor => Do(new EnergyOfferPurchaseRequest { OfferDescriptorId = Wish.Id }),
                ChestOfferDescriptor => Do(new ChestOfferPurchaseRequest { OfferDescriptorId = Wish.Id }),
                _ => Do(new MarketOfferPurchaseRequest { OfferDescriptorId = Wish.Id }),
            });

        static int PriceOf(OfferDescriptor offer) => offer switch
        {
            EnergyOfferDescriptor energy => energy.CrystalCost,
            ChestOfferDescriptor chest => chest.CrystalCost,
            _ => ((MarketOfferDescriptor)offer).Cost,
        };
    }

    async Task OpenChests()
    {
        // Ends when no key is left, so it relies on each purchase using one up.
        while (Character.Inventory.Items.OfType<ResourceItemDto>().FirstOrDefault(item => item.ItemType >= ResourceItemType.CommonKey) is { } key)
        {
            // Key and chest types run in the same order: the key one above CommonKey opens the
            // chest type with value 1.
            var chest = settings.Offers.OfType<ChestOfferDescriptor>().First(chest => (int)chest.Type == key.ItemType - ResourceItemType.CommonKey);
            await Do(new ChestOfferPurchaseRequest { OfferDescriptorId = chest.Id });
        }
    }

    async Task Fuse()
    {
        var count = settings.Constants.RequiredNumberOfItemsToFuse;
        // Groups again after each fusion, as its result may complete another group.
        while (Equipment.GroupBy(DescriptorOf).FirstOrDefault(CanBeFused) is { } equals)
        {
            // The highest levels go first, so the item at its last level, which CanBeFused asks
            // for, is among them: of levels 1, 10, 4 and 1 with a count of 3, it sends 10, 4 and
            // 1.
            await Do(new FuseEquipmentRequest { ItemIds = [.. equals.OrderByDescending(item => item.Level).Take(count).Select(item => item.Id)] });
            GearSteps++;
        }

        bool CanBeFused(IGrouping<EquipmentDescriptor, EquipmentItemDto> equals) =>
            equals.Count() >= count && equals.Key.Rarity < settings.Constants.MaxFuseRarity && equals.Any(item => item.Level == equals.Key.MaxLevel);
    }

    /// <summary>The first level of a rarity is better than the last of the one below.</summary>
    async Task WearTheBest()
    {
        foreach (var (type, slots) in outfit)
        {
            // Rarity outweighs level. SlotType settles ties: as long as None is its lowest value,
            // a worn item beats an equal one in the bag, and no needless change is sent. The list
            // fixes the choice before Do replaces Character.
            var best = Equipment.Where(item => item.ItemType == type)
                .OrderByDescending(item => (DescriptorOf(item).Rarity, item.Level, item.SlotType))
                .Take(slots.Length)
                .ToList();
            // Slots held by one of the best stay as they are. If the best two pets are a new one
            // and the one in LeftPet, the new one goes to RightPet.
            var openSlots = slots.Except(best.Select(item => item.SlotType));
            foreach (var (item, slot) in best.Where(item => item.SlotType == SlotType.None).Zip(openSlots))
            {
                await Do(new EquipItemRequest { ItemId = item.Id, SlotType = slot });
                GearSteps++;
            }
        }
    }

    /// <summary>False when the gold is not enough for anything.</summary>
    async Task<bool> BuyTheCheapest()
    {
        // An item without a further upgrade counts as int.MaxValue, so it is picked only when no
        // other can be upgraded. A quest for upgrades widens the choice to the bag, where a
        // cheaper one may lie.
        var item = (IsUpgradeAsked ? Equipment : Worn).MinBy(item => UpgradePrice(item) ?? int.MaxValue)!;
        var upgradePrice = UpgradePrice(item) ?? int.MaxValue;
        // The row for the next talent level counts only once the character has reached its gate;
        // without one, a talent is out of reach too.
        var roll = settings.TalentLevelupInfo.Find(row => row.Level == Character.Talents.SumTalentLevel + 1 && row.Gate <= Character.Level);
        var talentPrice = roll?.Price ?? int.MaxValue;
        if (Math.Min(upgradePrice, talentPrice) > Character.Inventory.Gold)
            return false;

        // At equal prices the talent wins. With 250 gold, an upgrade for 240 and a talent for 200,
        // he rolls the talent, unless a quest asks for an upgrade.
        if (upgradePrice < talentPrice || (IsUpgradeAsked && upgradePrice <= Character.Inventory.Gold))
            await Do(new UpgradeEquipmentRequest { ObjectId = item.Id });
        else
            await RollTalent();
        GearSteps++;
        return true;
    }

    async Task RollTalent()
    {
        // The roll goes out without reading the profile; Do reads it after the confirmation, which
        // completes the step.
        await server.Ask(new TalentRollRequest());
        await Do(new TalentConfirmLevelupRequest());
    }

    /// <summary>
    /// Null when there is no row for the item's present type, rarity and level, which the callers
    /// take as the end of its upgrades.
    /// </summary>
    int? UpgradePrice(EquipmentItemDto item)
    {
        var step = (item.ItemType, DescriptorOf(item).Rarity, item.Level);
        return settings.Upgrades.Find(row => (row.EquipmentType, row.EquipmentRarity, row.Level) == step)?.GoldCost;
    }

    EquipmentDescriptor DescriptorOf(EquipmentItemDto item) => (EquipmentDescriptor)settings.Items.Find(row => row.Id == item.DescriptorId)!;

    string Show(EquipmentItemDto item) => $"{content.Build.Names.NameOf(ItemSlot.All[(int)item.ItemType].Word, DescriptorOf(item).ClientId)}:{item.Level}";

    string Show(TalentDto talent) => $"{(TalentType)settings.Talents.Find(row => row.Id == talent.DescriptorId)!.ClientId}:{talent.Level}";

    /// <summary>
    /// Reading the profile after each request is what lets the loops above end: they test gold,
    /// crystals, keys and levels in Character.
    /// </summary>
    async Task Do<TResponse>(IRequest<TResponse> request)
    {
        await server.Ask(request);
        Character = await server.Profile();
    }
}
