using System.Diagnostics;
using Server.Tests;
using Shared.Protocol.Lobby;
using Shared.Types;
using Shared.Types.Dtos;

namespace Benchmarks;

/// <summary>How long a player waits for the server, and how many calls it answers when fifty accounts play at once.</summary>
static class ServerCalls
{
    public static void Run() => Measure().GetAwaiter().GetResult();

    static async Task Measure()
    {
        using var folder = new ServerFolder(settings => settings.Constants.EnergyForBattle = 0);
        await using var server = await folder.Start();
        using var player = await Client.SignIn(server.Address);
        var result = new BattleCompleteRequest { Chapter = 1, Mission = 1, Level = 5, GainedGold = 10, Statistics = new() { KilledMonsters = 20 } };
        await Report("profile", () => player.Post(new ProfileRequest()));
        await Report("battle's completion", () => player.Post(result), async () =>
        {
            result.BattleId = (await player.Ask(new BattleBeginRequest { Chapter = 1, Mission = 1 })).BattleId;
            result.GainedItems = Random.Shared.Next(4) == 0 ? [new EquipmentItemDto { Id = ObjectId.New(), DescriptorId = SmallSettings.CommonBow }] : [];
        });

        const int accounts = 50, rounds = 40;
        var players = await Task.WhenAll(Enumerable.Range(0, accounts).Select(number => Client.SignIn(server.Address, $"device {number}")));
        var watch = Stopwatch.StartNew();
        await Task.WhenAll(players.Select(async it =>
        {
            for (var round = 0; round < rounds; round++)
            {
                if (round < 5) await it.Ask(new MarketOfferPurchaseRequest { OfferDescriptorId = SmallSettings.GoldPack });
                else await it.Profile();
            }
        }));
        var seconds = watch.Elapsed.TotalSeconds;
        var balances = await Task.WhenAll(players.Select(async it => (await it.Profile()).Inventory.Gold));
        Console.WriteLine($"{accounts} accounts at once: {accounts * rounds / seconds:F0} calls a second; {balances.Count(gold => gold == 1100)} of {accounts} balances right");
        foreach (var it in players) it.Dispose();
    }

    static async Task Report(string what, Func<Task> call, Func<Task>? prepare = null)
    {
        const int warmUp = 50, calls = 300;
        var taken = new List<double>();
        for (var i = 0; i < warmUp + calls; i++)
        {
            if (prepare is not null) await prepare();
            var start = Stopwatch.GetTimestamp();
            await call();
            if (i >= warmUp) taken.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        taken.Sort();
        Console.WriteLine($"{what}: median {taken[calls / 2]:F2} ms, slowest of {calls} {taken[^1]:F2} ms");
    }
}
