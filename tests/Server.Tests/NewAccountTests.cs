namespace Server.Tests;

/// <summary>The settings exactly as they are shipped. After a change of a price, these tests show what a new player can no longer do.</summary>
public sealed class NewAccountTests : ServerTest
{
    [Fact]
    public async Task Owns_what_the_tutorial_battles_show_and_wears_nothing()
    {
        var character = await Start();
        var inventory = character.Inventory;
        Assert.Equal(
            (Constants.InitialEnergy, Constants.InitialGold, Constants.InitialCrystal, Constants.InitialPower, 1, 0),
            (inventory.Energy, inventory.Gold, inventory.Crystal, character.Power, character.Level, character.Xp));
        Assert.Equal(
            [
                Constants.InitialEquipment1, Constants.InitialEquipment2, Constants.InitialEquipment3,
                Constants.InitialEquipment4, Constants.InitialEquipment5, Constants.InitialEquipment6,
            ],
            Equipment(inventory.Items).Select(item => item.DescriptorId));
        Assert.All(Equipment(inventory.Items), item => Assert.Equal((1, SlotType.None), (item.Level, item.SlotType)));
        Assert.Equal([(ResourceItemType.CommonKey, 3)], KeysIn(inventory.Items));

        Assert.InRange(character.Name.Length, Constants.PlayerNameLengthMin, Constants.PlayerNameLengthMax);
        Assert.Equal((true, 0, false), (character.FreeRenameAvailable, character.TutorProgress.CurrentStage, character.TutorProgress.IsFinished));
        Assert.Equal((0, 0), (character.Campaign.Missions.Count, character.Campaign.Rewards.Count));
        Assert.Equivalent(StatisticsDto.GetEmpty(), character.Statistics, strict: true);
        Assert.Equal([AvatarType.AvatarArcherDefault], character.Avatar.AvailableAvatars);
        Assert.Equal(AvatarType.AvatarArcherDefault, character.Avatar.CurrentAvatar);

        using var other = await Caller.Join(Host.Address, "another device");
        Assert.NotEqual(character.Tag, (await other.Profile()).Tag);
    }

    [Fact]
    public Task Can_pay_for_every_lesson_without_any_battle() => PlayLessons();

    [Fact]
    public async Task A_price_that_is_too_high_is_named_with_its_lesson()
    {
        Upgrade("bow-common", 2).GoldCost = Constants.InitialGold;
        var failure = await Assert.ThrowsAsync<InvalidOperationException>(PlayLessons);
        Assert.Matches("^A new player can't upgrade the bow to level 3: .*NotEnoughGold", failure.Message);
    }

    async Task PlayLessons()
    {
        var items = Equipment((await Start()).Inventory.Items);
        var bow = items.First(item => item.ItemType == EquipmentItemType.Weapon);
        var descriptor = Rules.Items.OfType<WeaponDescriptor>().Single(row => row.Id == bow.DescriptorId);
        Assert.Equal((WeaponType.Bow, EquipmentItemRarity.Common), (descriptor.SubType, descriptor.Rarity));
        Assert.InRange(descriptor.MaxLevel, 1, 5);

        var armour = items.First(item => item.ItemType == EquipmentItemType.Armor);
        await Lesson("wear the bow", () => Ask(new EquipItemRequest { ItemId = bow.Id, SlotType = SlotType.Weapon }));
        await Lesson("wear the armour", () => Ask(new EquipItemRequest { ItemId = armour.Id, SlotType = SlotType.Armor }));
        await Lesson("roll the first talent", () => Ask(new TalentRollRequest()));
        await Lesson("keep the talent", () => Ask(new TalentConfirmLevelupRequest()));
        for (var level = 2; level <= descriptor.MaxLevel; level++)
            await Lesson($"upgrade the bow to level {level}", () => Ask(new UpgradeEquipmentRequest { ObjectId = bow.Id }));

        var bows = new List<ObjectId> { bow.Id };
        foreach (var chest in Rules.Offers.OfType<ChestOfferDescriptor>().Where(offer => offer.Type == ChestType.Tutor).OrderBy(offer => offer.Index))
            await Lesson($"open chest {chest.Index + 1} with a key and find a common bow", async () =>
            {
                var delta = await Delta(new ChestOfferPurchaseRequest { OfferDescriptorId = chest.Id });
                Assert.Equal([(ResourceItemType.CommonKey, -1)], KeysIn(delta.Updated));
                bows.Add(Assert.Single(Equipment(delta.Created), item => item.DescriptorId == bow.DescriptorId).Id);
            });
        Assert.Equal(1 + 3, bows.Count);
        await Lesson("fuse equal bows", () => Ask(new FuseEquipmentRequest { ItemIds = bows[..Constants.RequiredNumberOfItemsToFuse] }));
    }

    static async Task Lesson(string what, Func<Task> act)
    {
        try
        {
            await act();
        }
        catch (Exception exception)
        {
            throw new InvalidOperationException($"A new player can't {what}: {exception.Message}", exception);
        }
    }
}
