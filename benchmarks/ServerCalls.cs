using System.Diagnostics;
using Server.Tests;
using Shared.Protocol.Lobby;
using Shared.Types;
using Shared.Types.Dtos;

namespace Benchmarks;

/// <summary>How long a player waits for the server, and how many calls it answers when fifty accounts play at once; with the shipped settings.</summary>
static class ServerCalls
{
    const int Items = 100, Accounts = 50, Rounds = 50, GoldOfABattle = 10, CrystalsOfABattle = 25;

    public static void Run() => Measure().GetAwaiter().GetResult();

    static async Task Measure()
    {
        using var folder = new ServerFolder();
        folder.Settings.Constants.EnergyForBattle = 0;
        folder.GoldPack.Cost = CrystalsOfABattle - 1;
        await using var server = await folder.Start();
        await MeasureOnePlayer(folder, server.Address);
        await MeasureMany(folder, server.Address);
    }

    /// <summary>A player of some weeks, who finds an item in every battle and breaks it down again.</summary>
    static async Task MeasureOnePlayer(ServerFolder folder, string address)
    {
        using var player = await Caller.Join(address);
        var descriptors = folder.Settings.Items;
        EquipmentItemDto Item() => new() { Id = ObjectId.New(), DescriptorId = descriptors[Random.Shared.Next(descriptors.Count)].Id };
        await player.Fight(new() { GainedItems = [.. Enumerable.Range(0, Items).Select(_ => Item())] });

        var result = new BattleCompleteRequest { Chapter = 1, Mission = 1, Level = 5, GainedXp = 10, GainedGold = 10 };
        result.Statistics = new() { KilledMonsters = 20 };
        await Report("a battle's completion", player, async () =>
        {
            if (result.GainedItems is [EquipmentItemDto found])
                await player.Ask(new ResolveItemRequest { ItemId = found.Id });
            result.BattleId = (await player.Ask(new BattleBeginRequest { Chapter = 1, Mission = 1 })).BattleId;
            result.GainedItems = [Item()];
            return result;
        });
        await Report("the profile", player, () => Task.FromResult<object>(new ProfileRequest()));
    }

    /// <summary>Each round is a battle, a purchase and a look at the profile.</summary>
    static async Task MeasureMany(ServerFolder folder, string address)
    {
        var players = await Task.WhenAll(Enumerable.Range(0, Accounts).Select(number => Caller.Join(address, $"device {number}")));
        var (constants, watch) = (folder.Settings.Constants, Stopwatch.StartNew());
        var areRight = await Task.WhenAll(players.Select(async player =>
        {
            var (gold, isRight) = (constants.InitialGold, true);
            for (var round = 1; round <= Rounds; round++)
            {
                await player.Fight(new() { GainedGold = GoldOfABattle, GainedCrystal = CrystalsOfABattle });
                gold += GoldOfABattle + (await player.Ask(new MarketOfferPurchaseRequest { OfferDescriptorId = folder.GoldPack.Id })).InventoryDelta!.Gold;
                var inventory = (await player.Profile()).Inventory;
                isRight &= (inventory.Gold, inventory.Crystal) == (gold, constants.InitialCrystal + round);
            }

            player.Dispose();
            return isRight;
        }));

        var callsASecond = Accounts * Rounds * 4 / watch.Elapsed.TotalSeconds;
        Console.WriteLine($"{Accounts} accounts at once: {callsASecond:F0} calls a second; {areRight.Count(isRight => isRight)} of {Accounts} balances right");
    }

    static async Task Report(string what, Caller player, Func<Task<object>> prepare)
    {
        const int warmUp = 50, calls = 500;
        var taken = new List<double>();
        for (var i = 0; i < warmUp + calls; i++)
        {
            var request = await prepare();
            var start = Stopwatch.GetTimestamp();
            if (await player.Post(request) is (not 200, _) failure)
                throw new InvalidOperationException($"{what}: {failure}");
            if (i >= warmUp)
                taken.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        taken.Sort();
        Console.WriteLine($"{what}, owning {Items} items: median {taken[calls / 2]:F2} ms, slowest of {calls} {taken[^1]:F2} ms");
    }
}
