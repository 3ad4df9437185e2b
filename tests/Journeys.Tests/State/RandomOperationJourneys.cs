using Game.Net;
using Newtonsoft.Json;
using Shared.Protocol.Lobby;
using Shared.Types;

namespace Journeys.Tests.State;

/// <summary>The client learns of most changes only through deltas. Whatever is done, or refused, it must hold what a fresh profile holds.</summary>
public class RandomOperationJourneys : StateJourney
{
    const int Operations = 300;

    readonly SortedDictionary<string, int> outcomes = [];
    Random random = null!;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void After_each_operation_and_after_a_restart_the_client_holds_what_the_server_holds(int seed)
    {
        random = new Random(seed);
        Start(Account.Ready.Items(EquipmentItemType.Totem, EquipmentItemRarity.Common, count: 9, level: 99));
        Func<bool>[] operations = [Battle, Battle, Equip, Unequip, Upgrade, Fuse, Recycle, Talent, ClaimTask, ClaimQuest, ClaimCampaign, ClaimOnline, Wait];
        for (var step = 1; step <= Operations; step++)
        {
            var operation = Any(operations)!;
            var outcome = $"{operation.Method.Name} {(operation() ? "done" : "refused")}";
            outcomes[outcome] = outcomes.GetValueOrDefault(outcome) + 1;
            AssertInStep($"step {step}, {outcome}");
            if (step % 100 != 0)
                continue;

            Player.Quit();
            Start();
            AssertInStep($"the restart after step {step}");
        }

        string[] mustOccur = ["Battle", "Equip", "Upgrade", "Fuse", "Recycle", "Talent", "ClaimTask", "ClaimCampaign", "ClaimOnline"];
        Assert.All(mustOccur, name => Assert.Contains($"{name} done", outcomes.Keys));
        Assert.True(outcomes.Keys.Count(outcome => outcome.EndsWith("refused")) >= 5, string.Join(", ", outcomes));
    }

    void AssertInStep(string moment)
    {
        // Quests follow with the next poll, energy with the next synchronisation.
        for (var waited = 0; waited < 6 && OnClient() != OnServer(); waited++)
            Player.Pass(0.7);
        Assert.Equal($"{moment}: {OnServer()}", $"{moment}: {OnClient()}");
        Assert.Equal(Equipment.Equipments.Select(item => item.ObjectId).ToHashSet(),
            Equipment.EquipmentsWithNotifs.Select(entry => entry.Data.ObjectId).ToHashSet());
        Assert.All(Equipment.EquipmentsWithNotifs, entry => Assert.Equal(Equipment.CanToFuse(entry.Data.ObjectId), entry.CanFuse));

        // The marks and flags are kept up to date one by one; counted anew, they must be the same.
        object Marks() => (Equipment.CanFuse, Equipment.CanUpgrade, Equipment.HaveNewItem,
            string.Join(' ', Equipment.EquipmentsWithNotifs.Select(entry => entry.NotifKind)));
        var marks = Marks();
        Equipment.RefreshMarks();
        Assert.Equal(Marks(), marks);
    }

    string OnServer()
    {
        var character = Player.OnServer;
        var items = character.Inventory.Items;
        return Text(
            (character.Level, character.Xp, character.Power, character.Inventory.Gold, character.Inventory.Crystal, character.Inventory.Energy),
            Enumerable.Range(0, 6).Select(
                chest => items.OfType<ResourceItemDto>().Where(key => key.ItemType == ResourceItemType.CommonKey + chest).Sum(key => key.Count)),
            items.OfType<EquipmentItemDto>().Select(item => $"{item.Id} {item.DescriptorId} {item.Level} {item.SlotType}").Order(),
            character.Talents.Items.Select(talent => (Server.Settings.Talents.First(row => row.Id == talent.DescriptorId).ClientId, talent.Level)),
            character.Campaign.Missions, character.Campaign.Rewards, character.QuestsData.Quests, character.OnlineTimeRewardsClaimedNumbers);
    }

    string OnClient()
    {
        var toServer = Player.Service<ItemDataToItemDtoConverter>();
        string Slots(EquipmentData item) =>
            string.Join("+", Equipment.GetAllSlots().Where(slot => slot.EquipmentId == item.ObjectId).Select(slot => slot.SlotType).DefaultIfEmpty());
        return Text(
            (User.AccountLevel.Current, User.Experience.Current, User.Power.Current, User.Gold.Current, User.Crystal.Current, User.Energy.Current),
            User.Keys.Select(keys => keys.Current),
            Equipment.Equipments.Select(item => $"{item.ObjectId} {toServer.Convert(item).DescriptorId} {item.Level} {Slots(item)}").Order(),
            Talents.Talents.Select(talent => (talent.Id, talent.Level)),
            Campaign.Missions, Campaign.UnclaimedRewards, Quests.QuestItems.Select(item => item.CurrentQuest), OnlineTime.ClamedRewards);
    }

    static string Text(params object[] parts) => JsonConvert.SerializeObject(parts);

    T? Any<T>(IEnumerable<T> choices) => choices.ToList() is [_, ..] list ? list[random.Next(list.Count)] : default;

    bool Succeeds<T>(IAsyncResponse<T>? call) => call != null && Player.Await(call).IsSuccess;

    /// <summary>Now and then with an item that the server doesn't know, which it hands back.</summary>
    bool Battle()
    {
        var descriptors = Server.Settings.Items.Where(row => row is Settings.Game.Entity.EquipmentDescriptor { Rarity: EquipmentItemRarity.Common }).Take(5);
        var found = Any(descriptors)!;
        return Fight(new BattleCompleteRequest
        {
            Chapter = (int)Campaign.MaxChapterId,
            Mission = (int)Campaign.MaxMissionId + (random.Next(8) == 0 ? 1 : 0),
            Level = random.Next(30),
            GainedXp = random.Next(400),
            GainedGold = random.Next(500),
            GainedCrystal = random.Next(3),
            UsedWeapon = WeaponType.Bow,
            Statistics = new() { KilledMonsters = random.Next(200), KilledBosses = random.Next(2), SpinRoulettes = 1 },
            GainedItems =
            [
                new EquipmentItemDto { Id = ObjectId.New(), DescriptorId = found.Id, ItemType = found.Type, Level = 1 },
                new ResourceItemDto { ItemType = ResourceItemType.CommonKey + random.Next(6), Count = random.Next(3) },
            ],
        });
    }

    bool Equip()
    {
        var item = Any(Equipment.Equipments);
        return item != null && Succeeds(Equipment.EquipItemRequest(Any(random.Next(6) == 0 ? Equipment.GetAllSlots() : Equipment.GetSlots(item.Type))!, item));
    }

    bool Unequip() => Succeeds(Equipment.UnequipItem(Any(Equipment.GetAllSlots())!));

    bool Upgrade() => Any(Equipment.Equipments) is { } item && Succeeds(Equipment.UpgradeEquipment(item, random.Next(5) == 0, random.Next(3) == 0));

    bool Fuse()
    {
        var kinds = Equipment.Equipments.GroupBy(item => (item.Type, item.Id)).ToList();
        var kind = Any(kinds.Where(items => items.Count() >= 3)) ?? Any(kinds);
        return kind != null && Succeeds(Equipment.FuseEquipment(kind.OrderByDescending(item => item.Level).Take(3)));
    }

    bool Recycle() => Any(Equipment.Equipments) is { } item && Succeeds(Equipment.RecycleEquipment(item));

    bool Talent()
    {
        if (!Succeeds(Talents.TalentRollRequest(exchangeCrystals: random.Next(3) == 0)))
            return false;

        if (random.Next(3) == 0)
            Player.Await(Talents.TalentRollRequest(forAd: true));
        return Succeeds(Talents.TalentConfirm());
    }

    bool ClaimTask()
    {
        var quest = Any(Quests.QuestItems.Where(item => item.CanClaimTask)) ?? Any(Quests.QuestItems)!;
        var open = quest.CurrentTaskDtos.Where(task => !task.IsClaimed);
        var task = open.FirstOrDefault(task => task.Count == Server.Settings.Tasks.First(row => row.TaskId == task.TaskId).Count)
            ?? Any(quest.CurrentTaskDtos)!;
        var isAnswered = false;
        Quests.ClaimTask(quest.CurrentQuest.DescriptorId, task.TaskId)!.Subscribe(_ => isAnswered = true);
        Player.Until(() => isAnswered);
        return quest.CanClaimTask;
    }

    bool ClaimQuest()
    {
        var quest = Any(Quests.QuestItems)!;
        var isClaimed = Succeeds(Quests.ClaimQuest(quest.CurrentQuest.DescriptorId));
        Assert.Equal(quest.CanClaimQuest, isClaimed);
        return isClaimed;
    }

    bool ClaimCampaign() => Succeeds(Campaign.ClaimCampaignReward(Any(Campaign.UnclaimedRewards) ?? new() { Chapter = 1, Mission = 1, Level = 1 }));

    bool ClaimOnline() => Succeeds(OnlineTime.ClaimReward(Any(OnlineTime.RewardList)!.Number));

    bool Wait()
    {
        Player.Skip(TimeSpan.FromMinutes(random.Next(2) == 0 ? random.Next(1, 20) : random.Next(60, 600)));
        return true;
    }
}
