using System.Diagnostics;
using Desktop;
using Game.UI;
using Game.UI.Views;
using Journeys;
using Platform;
using Shared.Types.Enums;

namespace Benchmarks;

/// <summary>The inventory of a collector in a real window: how long it takes to open, and how fast it scrolls.</summary>
static class InventoryWindow
{
    const int Items = 1000, Openings = 7, Frames = 300;

    public static void Run()
    {
        using var window = new Window("Tolvane", 540, 960);
        using var player = new ScriptedPlayer(new Setup { Host = window });
        var account = Account.Ready;
        for (var i = 0; i < 40; i++) account = account.Items((EquipmentItemType)(i % 4), (EquipmentItemRarity)(i / 4 % 4), Items / 40, variant: i / 16);
        player.Start(account);
        player.GoTo(MenuPageType.Hero);

        var inventory = player.Service<UIConfig>().EquipmentListWindow;
        var openings = Enumerable.Range(0, Openings).Select(_ =>
        {
            inventory.View?.CloseSelf();
            player.Pass(1);
            var start = Stopwatch.GetTimestamp();
            inventory.Open();
            while (Sight.All<EquipmentListItemContainer>().Count == 0) FrameLoop.Step(1 / 60.0);
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }).ToList();
        Console.WriteLine($"opening with {Items} items: the first time {openings[0]:0} ms, then {openings.Skip(1).Order().ElementAt(Openings / 2):0} ms");

        player.Pass(1);
        var list = Sight.All<InfiniteScroll>().Single();
        var began = Stopwatch.GetTimestamp();
        for (var i = 0; i < Frames; i++)
        {
            list.Velocity = new(0, 3000);
            FrameLoop.Step(1 / 60.0);
        }

        Console.WriteLine($"scrolling to row {list.GetVisibleIndexList()[0]}: {Frames / Stopwatch.GetElapsedTime(began).TotalSeconds:0} frames a second");
    }
}
