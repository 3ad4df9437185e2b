/*
 * Times four changes of the equipment, one after another, on a client that owns 1,000 items and
 * draws nothing. Each round adds a new item, marks it, upgrades it and removes it again, so each
 * later round meets the same number of items. Time gathers the durations by name, and the medians
 * are printed at the end.
 */
using System.Diagnostics;
using Game;
using Journeys;
using Shared.Types;
using Shared.Types.Enums;

namespace Benchmarks;

/// <summary>What one change of the equipment costs a collector, in the real client: the lists, the marks and the stored text.</summary>
static class OwnedItems
{
    const int Items = 1000, Rounds = 1000;

    public static void Run()
    {
        var collector = Account.Ready.Items(EquipmentItemType.Weapon, EquipmentItemRarity.Common, Items / 2)
            .Items(EquipmentItemType.Pet, EquipmentItemRarity.Rare, Items / 2);
        using var game = new PlayedGame(collector, isDrawn: false);
        var equipment = game.Player.Service<UserEquipmentController>();
        var model = equipment.Equipments[^1];
        Dictionary<string, List<double>> times = [];

        for (var round = 0; round < Rounds; round++)
        {
            // A new ObjectId makes the item distinct, while Id and Type come from one already
            // owned.
            var item = new EquipmentData { ObjectId = ObjectId.New(), Id = model.Id, Type = model.Type, Level = 1 };
            Time("adding", () => equipment.AddEquipment([item]));
            Time("marking", () => equipment.RegisterNewEquipment(item));
            Time("upgrading", () => equipment.UpdateEquipment([new() { ObjectId = item.ObjectId, Id = item.Id, Type = item.Type, Level = 2 }]));
            Time("removing", () => equipment.RemoveEquipment([item]));
        }

        // With 1,000 times sorted, index 500 is the upper of the middle two, so a few slow rounds
        // hardly change it.
        foreach (var (name, taken) in times)
            game.Print($"{name} one of {Items} items: median {taken.Order().ElementAt(Rounds / 2):0.00} ms");

        void Time(string name, Action change)
        {
            var start = Stopwatch.GetTimestamp();
            change();
            var taken = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            if (!times.TryAdd(name, [taken]))
                times[name].Add(taken);
        }
    }
}
