/*
 * Gives an account 1,000 items, then times the frames in which the equipment list opens, five
 * times over, and the frames in which it scrolls. The window stays open after the last opening,
 * and the scrolling uses it.
 */
using Game.UI;
using Game.UI.Views;
using Journeys;
using Shared.Types.Enums;

namespace Benchmarks;

/// <summary>The inventory of a collector in a real window: how long it takes to open, and how fast it scrolls.</summary>
static class InventoryWindow
{
    const int Items = 1000, Openings = 5, Frames = 300;

    public static void Run()
    {
        var account = Account.Ready;
        // Forty stacks of 25 make the 1,000 items. For i = 21 the type is 1, the rarity 5 % 4 = 1
        // and the variant 1.
        for (var i = 0; i < 40; i++)
            account = account.Items((EquipmentItemType)(i % 4), (EquipmentItemRarity)(i / 4 % 4), Items / 40, variant: i / 16);
        using var game = new PlayedGame(account);
        var player = game.Player;
        player.GoTo(MenuPageType.Hero);

        var inventory = player.Service<UIConfig>().EquipmentListWindow;
        var openings = Enumerable.Range(0, Openings).Select(_ =>
        {
            // Closing and the second of waiting come before During, so they are not part of the
            // opening's time.
            inventory.View?.CloseSelf();
            player.Pass(1);
            return game.Timer.During(() =>
            {
                inventory.Open();
                player.See<EquipmentListItemContainer>();
            }).Sum(frame => frame.Whole);
        }).ToList();
        // Without the first, four openings remain; sorted, index 5 / 2 = 2 is the upper of the
        // middle two.
        game.Print($"opening with {Items} items: the first time {openings[0]:0} ms, then {openings.Skip(1).Order().ElementAt(Openings / 2):0} ms");

        player.Pass(1);
        var list = Sight.All<InfiniteScroll>().Single();
        var scrolling = game.Timer.During(() =>
        {
            for (var i = 0; i < Frames; i++)
            {
                list.Velocity = new(0, 3000);
                player.Frames();
            }
        });
        game.Print($"scrolling to row {list.GetVisibleIndexList()[0]}: {FrameTimer.Rate(scrolling)}");
    }
}
