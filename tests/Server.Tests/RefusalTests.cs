using Shared.Json;
using Shared.Protocol;
using Shared.Protocol.Identity;
using static Shared.Types.Enums.ErrorCode;

namespace Server.Tests;

/// <summary>Every reason for which a call is refused: its code, and that nothing has changed afterwards.</summary>
public sealed class RefusalTests : ServerTest
{
    static readonly ObjectId Stranger = ObjectId.New();

    ObjectId bow;
    List<ObjectId> found = [];

    public static TheoryData<string> Names
    {
        get
        {
            var tests = new RefusalTests();
            using (tests.Folder)
                return [.. tests.Table().Select(it => it.Name)];
        }
    }

    [Theory]
    [MemberData(nameof(Names))]
    public async Task Is_refused_and_changes_nothing(string name)
    {
        var refusal = Table().Single(it => it.Name == name);
        refusal.Given?.Invoke();
        bow = Equipment((await Start()).Inventory.Items).First(item => item.DescriptorId == Item("bow-common").Id).Id;
        if (refusal.After is not null)
            await refusal.After();

        var before = await State();
        await Refused(refusal.Code, refusal.Request());
        Assert.Equal(before, await State());
    }

    Case[] Table() => [.. OfTheAccount(), .. OfBattles(), .. OfItems(), .. OfTalents(), .. OfRewards(), .. OfTheShop()];

    Case[] OfTheAccount() =>
    [
        new(UnknownError, "no device", () => new RegistrationRequest()),
        new(UnknownError, "an empty device id", () => new RegistrationRequest { DeviceId = "" }),
        new(UnknownError, "too long a device id", () => new RegistrationRequest { DeviceId = new('x', 129) }),
        new(UnknownError, "no push token", () => new NotifyTokenLinkRequest()),
        new(UnknownError, "an unknown kind of push", () => new SetPushNotificationSettingsRequest { DisabledPushSettings = [(PushNotificationSettingType)8] }),
        new(UnknownError, "a tutorial stage below the first", () => new SetTutorStageRequest { StageNumber = -1 }),
        new(UnknownError, "a tutorial stage beyond the last", () => new SetTutorStageRequest { StageNumber = 10100 }),
        new(NameOutOfSize, "no name", () => new RenameRequest()),
        new(NameOutOfSize, "a short name among blanks", () => Rename($"  {new string('x', Constants.PlayerNameLengthMin - 1)}  ")),
        new(NameOutOfSize, "a long name", () => Rename(new('x', Constants.PlayerNameLengthMax + 1))),
        new(NameContainsInvalidCharacters, "a name of two lines", () => Rename("Ro\nbin")),
        new(NameContainsInvalidCharacters, "a name that nobody can see", () => Rename("\u3164\u200B\uFE0F")),
        new(NotEnoughCrystal, "a second name", () => Rename("Marian")) { Given = NoCrystals, After = () => Ask(Rename("Robin")) },
        new(AvatarIsNotAvailable, "not bought", () => new AvatarSetRequest { AvatarType = Rules.Avatars.First(row => !row.IsFree).Type }),
        new(AvatarDescriptorNotFound, "no avatar", () => new AvatarSetRequest { AvatarType = (AvatarType)7 }),
    ];

    Case[] OfBattles() =>
    [
        new(UnknownCampaignMission, "no mission", () => new BattleBeginRequest { Chapter = 99, Mission = 1 }),
        new(CampaignMissionClosed, "the one before is a level short", () => new BattleBeginRequest { Chapter = 1, Mission = 2 })
        {
            After = () => Fight(new() { Level = Rules.GetCampaignDescriptor(1, 1).NumberOfLevels - 1 }),
        },
        new(NotEnoughEnergy, "a battle", FirstBattle) { Given = () => Constants.InitialEnergy = Constants.EnergyForBattle - 1 },
        new(UnknownRevivalDescriptor, "the battle is over", () => Revival(1)) { After = () => Fight(new()) },
        new(UnknownRevivalDescriptor, "no such revival", () => Revival(99)) { After = Begin },
        new(NotEnoughCrystal, "a revival", () => Revival(1, forCrystals: true)) { Given = NoCrystals, After = Begin },
        new(MaxAdCountReached, "a revival", () => Revival(1)) { Given = NoAdverts, After = Begin },
        new(RevivalNotAvailableForAd, "not this one", () => Revival(1))
        {
            Given = () => Rules.Revivals.ForEach(row => row.AvailableForAd = false),
            After = Begin,
        },
        new(RevivalNotAvailableForAd, "too deep in a mission", () => Revival(1, level: Constants.RestrictAdRevivalCampaignLevel)) { After = Begin },
        new(RevivalNotAvailableForAd, "too deep in a dungeon", () => Revival(1, level: 2))
        {
            Given = () => (Rules.GetCampaignDescriptor(1, 1).Type, Constants.RestrictAdRevivalDungeonLevel) = (MissionType.Dungeon, 2),
            After = Begin,
        },
        new(UnknownCampaignReward, "there is none", () => new CampaignRewardRequest { Chapter = 1, Mission = 1, Level = 99 }),
        new(UnknownCampaignReward, "not earned", FirstReward),
        new(RewardAlreadyClaimed, "a mission's reward, though won again", FirstReward) { After = InTurn(() => Win(1), () => Ask(FirstReward()), () => Win(1)) },
    ];

    Case[] OfItems() =>
    [
        new(InventoryItemNotFound, "wearing", () => new EquipItemRequest { ItemId = Stranger, SlotType = SlotType.Weapon }),
        new(ItemDoesNotMatchSlotType, "a bow as armour", () => new EquipItemRequest { ItemId = bow, SlotType = SlotType.Armor }),
        new(ItemDoesNotMatchSlotType, "wearing nowhere", () => new EquipItemRequest { ItemId = bow }),
        new(ItemDoesNotMatchSlotType, "emptying slot 0", () => new UnequipItemRequest()),
        new(ItemDoesNotMatchSlotType, "emptying slot 7", () => new UnequipItemRequest { SlotType = (SlotType)7 }),
        new(InventoryItemNotFound, "upgrading", () => new UpgradeEquipmentRequest { ObjectId = Stranger }),
        new(MaxItemLevelReached, "upgrading", () => UpgradeBow()) { Given = () => Item("bow-common").MaxLevel = 1 },
        new(InvalidUpgradeDescriptor, "no such step", () => UpgradeBow()) { Given = () => Rules.Upgrades.Remove(Upgrade("bow-common", 1)) },
        new(NotEnoughGold, "upgrading", () => UpgradeBow()) { Given = () => Constants.InitialGold = Upgrade("bow-common", 1).GoldCost - 1 },
        new(NotEnoughCrystal, "the gold for an upgrade", () => UpgradeBow(exchange: true)) { Given = Penniless },
        new(NotEnoughGold, "gold that would cost no crystals", () => UpgradeBow(exchange: true)) { Given = NoGold + Rules.CurrencyCoefficients.Clear },
        new(MaxAdCountReached, "upgrading", () => UpgradeBow(advert: true)) { Given = NoAdverts },
        new(AdAlreadyUsedNeedWaitRefresh, "upgrading", () => UpgradeBow(advert: true)) { Given = SlowAdverts, After = () => Ask(UpgradeBow(advert: true)) },
        new(InvalidItemsToFuseCount, "no list", () => new FuseEquipmentRequest()),
        new(InvalidItemsToFuseCount, "two", FuseFound) { After = Finding("bow-common", "bow-common") },
        new(InvalidItemsToFuseCount, "one of them twice", () => Fuse(bow, found[0], bow)) { After = Finding("bow-common") },
        new(InventoryItemNotFound, "fusing", () => Fuse(bow, found[0], Stranger)) { After = Finding("bow-common") },
        new(FuseItemsHaveDifferentDescriptorId, "two rarities", FuseFound) { After = Finding("bow-common", "bow-common", "bow-uncommon") },
        new(MaxItemRarityReached, "fusing", FuseFound)
        {
            Given = () => Constants.MaxFuseRarity = EquipmentItemRarity.Rare,
            After = Finding("bow-rare", "bow-rare", "bow-rare"),
        },
        new(NoMaxLevelItemToFuse, "the rarer item is of another kind", () => Fuse(bow, found[0], found[1]))
        {
            After = Finding("bow-common", "bow-common", "light-rare"),
        },
        new(UnknownResultItemDescriptor, "the next rarity is missing", () => Fuse(bow, found[0], found[1]))
        {
            Given = () => Item("bow-uncommon").Rarity = EquipmentItemRarity.Mythic,
            After = Finding("bow-common", "bow-common", "bow-rare"),
        },
        new(InventoryItemNotFound, "breaking down twice", () => new ResolveItemRequest { ItemId = bow })
        {
            After = () => Ask(new ResolveItemRequest { ItemId = bow }),
        },
    ];

    Case[] OfTalents() =>
    [
        new(NotEnoughGold, "a roll", () => new TalentRollRequest()) { Given = NoGold },
        new(NotEnoughCrystal, "the gold for a roll", () => new TalentRollRequest { ExchangeCrystals = true }) { Given = Penniless },
        new(LevelGateBlockTalentLevelup, "a roll", () => new TalentRollRequest()) { Given = () => Rules.TalentLevelupInfo.ForEach(row => row.Gate = 2) },
        new(MaxLevelWasAlreadyReached, "no further roll", () => new TalentRollRequest()) { Given = Rules.TalentLevelupInfo.Clear },
        new(MaxLevelWasAlreadyReached, "no talent can grow", () => new TalentRollRequest()) { Given = () => Rules.Talents.ForEach(row => row.MaxLevel = 0) },
        new(TalentWasNotCapturedYet, "rolling again", RollAgain),
        new(MaxAdCountReached, "rolling again", RollAgain) { Given = NoAdverts, After = Roll },
        new(AdAlreadyUsedNeedWaitRefresh, "rolling again", RollAgain) { Given = SlowAdverts, After = InTurn(Roll, () => Ask(RollAgain())) },
        new(TalentWasNotCapturedYet, "confirming twice", () => new TalentConfirmLevelupRequest())
        {
            After = InTurn(Roll, () => Ask(new TalentConfirmLevelupRequest())),
        },
    ];

    Case[] OfRewards() =>
    [
        new(QuestNotFound, "its task", () => FirstTaskIn(99)),
        new(QuestTaskNotFound, "that of another quest", () => FirstTaskIn(Quest(QuestType.Weekly).Id)),
        new(QuestTaskIsNotComplete, "untouched", FirstTask),
        new(RewardAlreadyClaimed, "a task", FirstTask) { Given = EasyTasks, After = () => Ask(FirstTask()) },
        new(QuestNotFound, "itself", () => new QuestClaimRequest { QuestDescriptorId = 99 }),
        new(QuestIsNotComplete, "one task is open", DailyQuest)
        {
            Given = EasyTasks + (() => Rules.Tasks.Single(row => row.TaskId == FirstTask().TaskId).Count = 1),
        },
        new(RewardAlreadyClaimed, "a quest", DailyQuest) { Given = EasyTasks, After = () => Ask(DailyQuest()) },
        new(InvalidCalendarDescriptor, "a day of no calendar", () => new CalendarRewardClaimRequest { CalendarId = 99, DayNumber = 1 }),
        new(InvalidCalendarDescriptor, "tomorrow", () => Day(2)),
        new(CalendarRewardIsAlreadyClaimed, "a day", () => Day(1)) { After = () => Ask(Day(1)) },
        new(InvalidCalendarDescriptor, "all days of no calendar", () => new CalendarRewardClaimAllRequest { CalendarId = 99 }),
        new(CalendarRewardIsAlreadyClaimed, "all days", () => new CalendarRewardClaimAllRequest { CalendarId = Day(1).CalendarId })
        {
            After = () => Ask(Day(1)),
        },
        new(InvalidRewardDescriptor, "no such time online", () => Online(99)),
        new(InvalidRewardDescriptor, "longer online than the day is old", () => Online(1))
        {
            Given = () => Constants.OnlineRewardNewDayOffset = Noon.TimeOfDay,
        },
        new(RewardAlreadyClaimed, "time online", () => Online(1)) { After = () => Ask(Online(1)) },
        new(MaxAdCountReached, "time online", () => Online(Rules.OnlineTimeRewards.First(row => row.AllowIncreaseByAd).Number)) { Given = NoAdverts },
        new(RewardAlreadyClaimed, "a level's chest without a level", LevelChest),
        new(RewardAlreadyClaimed, "a level's chest", LevelChest) { After = InTurn(GainLevel, () => Ask(LevelChest())) },
        new(MaxAdCountReached, "a level's chest", LevelChest) { Given = NoAdverts, After = GainLevel },
        new(AdAlreadyUsedNeedWaitRefresh, "a level's chest", LevelChest) { Given = SlowAdverts, After = InTurn(GainLevel, () => Ask(LevelChest()), GainLevel) },
    ];

    Case[] OfTheShop() =>
    [
        new(InvalidAdOfferDescriptor, "an offer for crystals", () => new AdOfferAvailabilityTimeDeltaRequest { OfferDescriptorId = GoldPack.Id }),
        new(InvalidAdOfferDescriptor, "offer 0", () => new AdOfferAvailabilityTimeDeltaRequest()),
        new(InvalidAdAction, "asking for it", () => new AdActionAvailabilityTimeDeltaRequest { Action = (AdAction)99 }),
        new(InvalidAdAction, "the settings have none", Wheel) { Given = () => Rules.Ads.Remove(Advert(AdAction.IncreaseWheelGold)) },
        new(MaxAdCountReached, "the wheel", Wheel) { Given = NoAdverts },
        new(AdAlreadyUsedNeedWaitRefresh, "the wheel", Wheel) { Given = SlowAdverts, After = () => Ask(Wheel()) },
        new(InvalidOfferDescriptor, "a chest in the market", () => new MarketOfferPurchaseRequest { OfferDescriptorId = Chest(ChestType.Rare).Id }),
        new(InvalidOfferDescriptor, "an offer for an advert that has none", () => Buy(Rules.Offers.Last()))
        {
            Given = () => Rules.Offers.Add(new MarketOfferDescriptor { Id = 9999, PaymentType = PaymentType.Ad }),
        },
        new(NotEnoughCrystal, "the market", () => Buy(GoldPack)) { Given = NoCrystals },
        new(NotEnoughGold, "the market", () => Buy(GoldAdvert)) { Given = NoGold + (() => (GoldAdvert.PaymentType, GoldAdvert.Cost) = (PaymentType.Gold, 1)) },
        new(OfferIsUnavailable, "an avatar twice", () => Buy(AvatarOffer))
        {
            Given = () => Constants.InitialCrystal = 9999,
            After = () => Ask(Buy(AvatarOffer)),
        },
        new(MaxAdCountReached, "the market", () => Buy(GoldAdvert)) { Given = NoAdverts },
        new(AdAlreadyUsedNeedWaitRefresh, "the market", () => Buy(GoldAdvert)) { Given = SlowAdverts, After = () => Ask(Buy(GoldAdvert)) },
        new(InvalidOfferDescriptor, "gold as energy", () => new EnergyOfferPurchaseRequest { OfferDescriptorId = GoldPack.Id }),
        new(NotEnoughCrystal, "energy", () => Energy(PaymentType.Crystals)) { Given = NoCrystals },
        new(MaxAdCountReached, "energy", () => Energy(PaymentType.Ad)) { Given = NoAdverts },
        new(AdAlreadyUsedNeedWaitRefresh, "energy", () => Energy(PaymentType.Ad)) { Given = SlowAdverts, After = () => Ask(Energy(PaymentType.Ad)) },
        new(InvalidOfferDescriptor, "no chest", () => new ChestOfferPurchaseRequest()),
        new(NotEnoughCrystal, "a chest that common keys don't open", () => Open(ChestType.Rare)) { Given = NoCrystals },
        new(NotEnoughKey, "a chest without a price", () => Open(ChestType.Tutor)) { Given = NoKeys },
        new(MaxAdCountReached, "a chest, though there are crystals", () => Open(ChestType.Common)) { Given = NoKeys + NoAdverts },
        new(AdAlreadyUsedNeedWaitRefresh, "a chest, though there are crystals", () => Open(ChestType.Common))
        {
            Given = NoKeys + SlowAdverts,
            After = () => Ask(Open(ChestType.Common)),
        },
    ];

    Action NoGold => () => Constants.InitialGold = 0;
    Action NoCrystals => () => Constants.InitialCrystal = 0;
    Action Penniless => NoGold + NoCrystals;
    Action NoKeys => () => Constants.InitialCommonKeysCount = 0;
    Action NoAdverts => () => Rules.Ads.ForEach(row => row.DailyUsageLimit = 0);
    Action SlowAdverts => () => Rules.Ads.ForEach(row => (row.DailyUsageLimit, row.RefreshPeriod) = (5, TimeSpan.FromHours(1)));
    Action EasyTasks => () => Rules.Tasks.ForEach(row => row.Count = 0);

    Task Begin() => Ask(FirstBattle());
    Task Roll() => Ask(new TalentRollRequest());
    async Task GainLevel() => await Fight(new() { GainedXp = XpFor((await Profile()).Level + 1) });
    Func<Task> Finding(params string[] names) => async () => found = await Loot(names);

    static Func<Task> InTurn(params Func<Task>[] steps) => async () =>
    {
        foreach (var step in steps)
            await step();
    };

    static RenameRequest Rename(string name) => new() { Name = name };
    static BattleBeginRequest FirstBattle() => new() { Chapter = 1, Mission = 1 };
    static FuseEquipmentRequest Fuse(params ObjectId[] ids) => new() { ItemIds = [.. ids] };
    static TalentRollRequest RollAgain() => new() { AdMode = true };
    static OnlineTimeRewardClaimRequest Online(int number) => new() { RewardNumber = number };
    static ClaimLevelupAdChestRequest LevelChest() => new() { IsClaimed = true };
    static MarketOfferPurchaseRequest Buy(OfferDescriptor offer) => new() { OfferDescriptorId = offer.Id };
    static AdApplyRequest Wheel() => new() { AdAction = AdAction.IncreaseWheelGold };

    static RevivalRequest Revival(int number, bool forCrystals = false, int level = 1) =>
        new() { RevivalNumber = number, RevivalForCrystal = forCrystals, Chapter = 1, Mission = 1, Level = level };

    CampaignRewardRequest FirstReward() =>
        new() { Chapter = 1, Mission = 1, Level = Rules.CampaignRewards.First(row => (row.Chapter, row.Mission) == (1, 1)).Level };
    UpgradeEquipmentRequest UpgradeBow(bool advert = false, bool exchange = false) => new() { ObjectId = bow, IsAdUsed = advert, ExchangeCrystals = exchange };
    FuseEquipmentRequest FuseFound() => Fuse([.. found]);
    QuestTaskClaimRequest FirstTask() => FirstTaskIn(Quest(QuestType.Daily).Id);
    QuestTaskClaimRequest FirstTaskIn(int quest) => new() { QuestDescriptorId = quest, TaskId = Quest(QuestType.Daily).TaskIdList[0] };
    QuestClaimRequest DailyQuest() => new() { QuestDescriptorId = Quest(QuestType.Daily).Id };
    CalendarRewardClaimRequest Day(int number) => new() { CalendarId = Rules.RewardsCalendars[0].Id, DayNumber = number };

    EnergyOfferPurchaseRequest Energy(PaymentType paid) =>
        new() { OfferDescriptorId = Rules.Offers.OfType<EnergyOfferDescriptor>().First(row => row.Type == paid).Id };
    ChestOfferPurchaseRequest Open(ChestType type) => new() { OfferDescriptorId = Chest(type).Id };

    /// <summary>Without the time stamp of the energy, which is always now while the energy is full.</summary>
    async Task<string> State()
    {
        var character = await Profile();
        character.Inventory.EnergyRegenTimestamp = default;
        return ProtocolJson.Write(character) + ProtocolJson.Write(await Ask(new AdCountAvailabilityRequest()));
    }

    sealed record Case(ErrorCode Code, string What, Func<IBaseRequest> Request)
    {
        public string Name => $"{Code}: {What}";

        /// <summary>Changes the settings before the server starts.</summary>
        public Action? Given { get; init; }

        /// <summary>What the player does first.</summary>
        public Func<Task>? After { get; init; }
    }
}
