using Game.UI.Views;

namespace Journeys.Tests;

/// <summary>What the journeys through the hero's screens share.</summary>
public abstract class HeroJourney : Journey
{
    protected UserEquipmentController Equipment => Player.Service<UserEquipmentController>();

    protected List<EquipmentItemDto> ItemsOnServer => [.. Player.OnServer.Inventory.Items.OfType<EquipmentItemDto>()];

    protected void StartAt(MenuPageType page, Account account)
    {
        Player.Start(account);
        Player.GoTo(page);
    }

    /// <summary>Taps the first card of the open grid that fits.</summary>
    protected EquipmentData TapCard(Func<EquipmentItem, bool> fits)
    {
        var grid = Player.See<EquipmentGrid>();
        Player.Until(() => grid.Cards.Any(fits));
        var card = grid.Cards.First(fits);
        var item = card.EquipmentData!;
        Player.Tap(card);
        return item;
    }

    /// <summary>The next call to this path is refused, or its answer is lost after the server has done it.</summary>
    protected void Disturb(string path, bool isRefused) =>
        Server.SetFaults(isRefused ? new { Path = $"*{path}", Calls = 1, Code = 2 } : new { Path = $"*{path}", Calls = 1, Kind = "DropAfter" });

    /// <summary>Does something against a fault. A refusal changes nothing, and the same step then works; a lost answer is asked for again.</summary>
    protected void Despite(bool isRefused, string path, Action step, Func<bool> isDone)
    {
        Disturb(path, isRefused);
        var before = Player.OnServer.Inventory;
        step();
        if (isRefused)
        {
            Player.Pass(1);
            Assert.False(isDone());
            Assert.Equal((before.Gold, before.Crystal), (Player.OnServer.Inventory.Gold, Player.OnServer.Inventory.Crystal));
            step();
        }

        Player.Until(() =>
        {
            if (Player.CanTap(ScriptLocalization.retry))
                Player.Tap(ScriptLocalization.retry);
            return isDone();
        });
        Player.Pass(0.5);
        Assert.Equal(Player.OnServer.Inventory.Gold, Player.Service<UserModel>().Gold.Current);
    }
}
