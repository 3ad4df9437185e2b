using Shared.Json;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;
using Shared.Protocol.Notify;

namespace Server.Tests;

public sealed class FirstDayTests : IDisposable
{
    readonly ServerFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Fact]
    public async Task A_first_day_survives_a_hard_stop()
    {
        var (process, address) = await folder.StartAlone();
        using var stranger = new Client(address);
        var metadata = await stranger.Ask(new MetadataRequest { AbTestId = "unknown" });
        Assert.Equal((address, "1.0.7", "main"), (metadata.ApiUrl, metadata.SettingsVersion.ToString(), metadata.ValidatedAbTestGroup));

        using var player = await Client.SignIn(address);
        var newcomer = await player.Profile();
        var (bow, armour) = (Items(newcomer)[0], Items(newcomer)[1]);
        Assert.Equal((30, 600, 50, 50, 1), (newcomer.Inventory.Energy, newcomer.Inventory.Gold, newcomer.Inventory.Crystal, newcomer.Power, newcomer.Level));
        Assert.All(Items(newcomer), item => Assert.Equal(SlotType.None, item.SlotType));

        var loot = new EquipmentItemDto { Id = ObjectId.New(), DescriptorId = SmallSettings.CommonBow, Level = 7, SlotType = SlotType.Weapon };
        var first = await player.Win(1, 1, new()
        {
            Level = 9,
            GainedXp = 100,
            GainedGold = 50,
            UsedWeapon = WeaponType.Bow,
            Statistics = new() { KilledMonsters = 20, KilledBosses = 1 },
            GainedItems = [loot, new ResourceItemDto { ItemType = ResourceItemType.CommonKey, Count = 2 }],
        });
        Assert.Equal((25, 50, 100), (first.Energy, first.InventoryDelta!.Gold, first.InventoryDelta.Xp));
        Assert.Equal([2, 3], first.Levelups!.Select(level => level.GainedLevel));
        Assert.All(first.Levelups!, level => Assert.Equal((5, 0), (level.InventoryDelta.Crystal, level.InventoryDelta.Xp)));
        Assert.Equal(5, Assert.Single(first.Campaign.Missions).Level);
        Assert.Equal([AnalyticsEvent.Chapter1Mission1Completed], first.AnalyticsDelta!.Events);
        var gained = Assert.IsType<EquipmentItemDto>(first.InventoryDelta.Created![0]);
        Assert.Equal((loot.Id, 1, SlotType.None), (gained.Id, gained.Level, gained.SlotType));
        Assert.Equal(2, Assert.IsType<ResourceItemDto>(Assert.Single(first.InventoryDelta.Updated!)).Count);

        Assert.Equal(100, (await player.Ask(new CampaignRewardRequest { Chapter = 1, Mission = 1, Level = 5 })).InventoryDelta!.Gold);
        await player.Refused(ErrorCode.RewardAlreadyClaimed, new CampaignRewardRequest { Chapter = 1, Mission = 1, Level = 5 });

        var second = await player.Win(1, 2, new() { Level = 6, UsedWeapon = WeaponType.Bow, Statistics = new() { KilledMonsters = 20 } });
        Assert.Contains(AnalyticsEvent.Chapter1Completed, second.AnalyticsDelta!.Events!);
        Assert.Equal([SmallSettings.LevelOffer, SmallSettings.ChapterOffer], (await player.Ask(new TriggerOfferDataRequest())).TriggerOfferData.Offers.Select(offer => offer.DescriptorId));
        Assert.Equal(NotifyFlags.QuestsUpdated | NotifyFlags.NewTriggerOffer, (await player.Ask(new ChangesRequest())).Flags);
        Assert.Equal(NotifyFlags.None, (await player.Ask(new ChangesRequest())).Flags);

        await player.Ask(new EquipItemRequest { ItemId = bow.Id, SlotType = SlotType.Weapon });
        await player.Refused(ErrorCode.ItemDoesNotMatchSlotType, new EquipItemRequest { ItemId = armour.Id, SlotType = SlotType.Weapon });
        await player.Ask(new EquipItemRequest { ItemId = armour.Id, SlotType = SlotType.Armor });

        var upgrade = await player.Ask(new UpgradeEquipmentRequest { ObjectId = bow.Id });
        Assert.Equal((-40, 1, 2), (upgrade.InventoryDelta!.Gold, upgrade.InventoryDelta.Power, Assert.IsType<EquipmentItemDto>(upgrade.InventoryDelta.Updated![0]).Level));
        await player.Ask(new UpgradeEquipmentRequest { ObjectId = bow.Id });
        await player.Refused(ErrorCode.MaxItemLevelReached, new UpgradeEquipmentRequest { ObjectId = bow.Id });

        var chest = await player.Ask(new ChestOfferPurchaseRequest { OfferDescriptorId = SmallSettings.TutorChest });
        Assert.Equal(-1, Assert.IsType<ResourceItemDto>(Assert.Single(chest.InventoryDelta!.Updated!)).Count);
        var third = Assert.IsType<EquipmentItemDto>(Assert.Single(chest.InventoryDelta.Created!));
        await player.Refused(ErrorCode.InvalidItemsToFuseCount, new FuseEquipmentRequest { ItemIds = [bow.Id, loot.Id, loot.Id] });
        var fusion = await player.Ask(new FuseEquipmentRequest { ItemIds = [bow.Id, loot.Id, third.Id] });
        var fused = Assert.IsType<EquipmentItemDto>(Assert.Single(fusion.InventoryDelta!.Created!));
        Assert.Equal((SmallSettings.UncommonBow, SlotType.Weapon, 100, 3), (fused.DescriptorId, fused.SlotType, fusion.InventoryDelta.Gold, fusion.InventoryDelta.Deleted!.Count));

        var roll = await player.Ask(new TalentRollRequest());
        Assert.Equal((2, -80), (roll.TalentId, roll.InventoryDelta!.Gold));
        Assert.Equal((2, 0), await player.Ask(new TalentRollRequest()) is var again ? (again.TalentId, again.InventoryDelta!.Gold) : default);
        Assert.Equal(1, (await player.Ask(new TalentConfirmLevelupRequest())).TalentsWithConfirmed.SumTalentLevel);
        await player.Refused(ErrorCode.TalentWasNotCapturedYet, new TalentConfirmLevelupRequest());

        var quest = (await player.Ask(new QuestDataRequest())).QuestsData.Quests[0];
        Assert.Equal([2, 30], quest.Tasks.Select(task => task.Count));
        await player.Ask(new QuestTaskClaimRequest { QuestDescriptorId = 1, TaskId = 11 });
        Assert.Equal(ResourceItemType.UncommonKey, Assert.IsType<ResourceItemDto>(Assert.Single((await player.Ask(new QuestClaimRequest { QuestDescriptorId = 1 })).InventoryDelta!.Created!)).ItemType);
        await player.Refused(ErrorCode.QuestIsNotComplete, new QuestClaimRequest { QuestDescriptorId = 2 });

        Assert.Equal(100, (await player.Ask(new CalendarRewardClaimRequest { CalendarId = 1, DayNumber = 1 })).InventoryDelta!.Gold);
        await player.Refused(ErrorCode.CalendarRewardIsAlreadyClaimed, new CalendarRewardClaimAllRequest { CalendarId = 1 });
        await player.Refused(ErrorCode.AvatarIsNotAvailable, new AvatarSetRequest { AvatarType = AvatarType.AvatarWolf1 });
        Assert.Equal([AvatarType.AvatarWolf1], (await player.Ask(new MarketOfferPurchaseRequest { OfferDescriptorId = SmallSettings.AvatarOffer })).InventoryDelta!.CreatedAvatars);
        await player.Ask(new AvatarSetRequest { AvatarType = AvatarType.AvatarWolf1 });
        await player.Ask(new RenameRequest { Name = " Robin " });

        var before = await player.Profile();
        process.Kill();
        await process.WaitForExitAsync();
        (_, address) = await folder.StartAlone();
        using var returned = await Client.SignIn(address);
        var after = await returned.Profile();
        Assert.Equal(player.Account.Secret, returned.Account.Secret);
        Assert.Equal(("Robin", AvatarType.AvatarWolf1), (after.Name, after.Avatar.CurrentAvatar));
        Assert.Equal(ProtocolJson.Write(before), ProtocolJson.Write(after));
    }

    static EquipmentItemDto[] Items(CharacterDto character) => [.. character.Inventory.Items.OfType<EquipmentItemDto>()];
}
