/*
 * Plays a new player's lessons against a server with the shipped settings, and compares the
 * missions in those settings with the ones in the shipped bundle. The settings are also read here,
 * to look up levels and chests, so the test follows when they change. The lessons run in order on
 * one account and spend what earlier ones left, so a dearer step may only show as a failure
 * further on.
 */
using Kalvo.Engine.Utils;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Json;
using Shared.Protocol.Lobby;

namespace Server.Tests;

/// <summary>The settings that are really shipped. Whoever changes a price learns here what a new player can no longer do.</summary>
public sealed class ShippedSettingsTests : IDisposable
{
    readonly ServerFolder folder = new();
    readonly GameSettings settings = GameSettingsJson.Read(File.ReadAllText(ServerOptions.ShippedSettings));

    public void Dispose() => folder.Dispose();

    [Fact]
    public async Task A_new_player_can_afford_every_lesson()
    {
        await using var server = await folder.StartShipped();
        using var player = await Client.SignIn(server.Address);
        var items = (await player.Profile()).Inventory.Items.OfType<EquipmentItemDto>().ToArray();
        var bow = items.First(item => item.ItemType == EquipmentItemType.Weapon);
        var maxLevel = settings.Items.OfType<EquipmentDescriptor>().First(row => row.Id == bow.DescriptorId).MaxLevel;

        await Lesson("wear the weapon", () => player.Ask(new EquipItemRequest { ItemId = bow.Id, SlotType = SlotType.Weapon }));
        await Lesson("fight the second battle", () => player.Win(1, 1, new() { Level = 5 }));
        await Lesson("roll the first talent", () => player.Ask(new TalentRollRequest()));
        await Lesson("keep the talent", () => player.Ask(new TalentConfirmLevelupRequest()));
        await Lesson("wear the armour", () => player.Ask(new EquipItemRequest { ItemId = items.First(item => item.ItemType == EquipmentItemType.Armor).Id, SlotType = SlotType.Armor }));
        // A weapon with a maximum of 5 would take four upgrades, to levels 2, 3, 4 and 5.
        for (var level = 2; level <= maxLevel; level++)
            await Lesson($"upgrade the weapon to level {level}", () => player.Ask(new UpgradeEquipmentRequest { ObjectId = bow.Id }));

        // Gathers what the last lesson fuses: the upgraded weapon and its equals from the chests.
        var bows = new List<ObjectId> { bow.Id };
        foreach (var chest in settings.Offers.OfType<ChestOfferDescriptor>().Where(offer => offer.Type == ChestType.Tutor).OrderBy(offer => offer.Index))
            await Lesson($"open the lesson's chest {chest.Index + 1} with a key", async () =>
            {
                var delta = (await player.Ask(new ChestOfferPurchaseRequest { OfferDescriptorId = chest.Id })).InventoryDelta!;
                // No crystals spent means that a key paid.
                Assert.Equal(0, delta.Crystal);
                bows.AddRange(delta.Created!.OfType<EquipmentItemDto>().Where(item => item.DescriptorId == bow.DescriptorId).Select(item => item.Id));
            });
        // With too few equal weapons the slice throws inside the lesson, and so is reported as its
        // failure.
        await Lesson("fuse three equal weapons", () => player.Ask(new FuseEquipmentRequest { ItemIds = bows[..settings.Constants.RequiredNumberOfItemsToFuse] }));
    }

    [Fact]
    public void Missions_have_as_many_levels_for_the_server_as_in_battle()
    {
        var battle = Parser.ToBundleDescription(File.ReadAllBytes(ServerOptions.ShippedBundle));
        // Two empty lists would be equal too, and the comparison would pass without comparing
        // anything.
        Assert.NotEmpty(settings.CampaignMissions);
        // Both sides are sorted, so only a missing, extra or differing mission counts, not the
        // order of rows.
        Assert.Equal(
            battle.ChaptersDescriptions.Missions.Select(mission => ((int)mission.ChapterId, (int)mission.MissionId, mission.GetLevelCount())).Order(),
            settings.CampaignMissions.Select(row => (row.Chapter, row.Mission, row.NumberOfLevels)).Order());
    }

    /// <summary>
    /// Failed assertions are caught as well, so the message names the lesson whatever went wrong.
    /// </summary>
    static async Task Lesson(string what, Func<Task> act)
    {
        try
        {
            await act();
        }
        catch (Exception exception)
        {
            Assert.Fail($"A new player can't {what}: {exception.Message}");
        }
    }
}
