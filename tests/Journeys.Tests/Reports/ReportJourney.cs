using Game.Net;
using Shared.Protocol;

namespace Journeys.Tests;

/// <summary>What the journeys that read the analytics events have in common.</summary>
public abstract class ReportJourney : ShopJourney
{
    protected const string Movement = "EventsProductMovement";

    /// <summary>"spend 5 Energy gameplay" for each movement of a product.</summary>
    protected static string[] Movements(IEnumerable<Report> reports) =>
        [.. reports.Named(Movement).Select(report => report.Values("Action", "ProductAmount", "ProductType", "TriggerSourceId"))];

    protected static long SignedAmount(Report movement) => movement.Number("ProductAmount") * (movement["Action"] == "spend" ? -1 : 1);

    protected void Ask<T>(IRequest<T> request) => Assert.True(Player.Await(Player.Service<RpcController>().Rpc.Request(request)).IsSuccess);

    /// <summary>What the server holds, by the names that movements use.</summary>
    protected Dictionary<string, long> Holdings()
    {
        var inventory = Player.OnServer.Inventory;
        Dictionary<string, long> holdings = new() { ["Gold"] = inventory.Gold, ["Gems"] = inventory.Crystal, ["Energy"] = inventory.Energy };
        for (var chest = ChestType.Common; chest <= ChestType.Mythic; chest++)
            holdings[$"{chest}_key"] = inventory.Items.OfType<ResourceItemDto>().Where(item => $"{item.ItemType}" == $"{chest}Key").Sum(item => item.Count);
        return holdings;
    }

    /// <summary>Every such event has these keys and no others; there is at least one.</summary>
    protected static void AssertKeys(IEnumerable<Report> reports, string name, string numbers, string texts)
    {
        var (numberKeys, textKeys) = (numbers.Split('|'), texts.Split('|', StringSplitOptions.RemoveEmptyEntries));
        Assert.True(reports.Named(name).Count > 0, $"No {name} was sent.");
        Assert.All(reports.Named(name), report =>
        {
            Assert.Equal(numberKeys.Order(), report.Entries.Keys.Take(numberKeys.Length).Order());
            Assert.Equal(textKeys.Order(), report.Entries.Keys.Skip(numberKeys.Length).Order());
            Assert.All(numberKeys, key => report.Number(key));
        });
    }
}

static class Reports
{
    public static List<Report> Named(this IEnumerable<Report> reports, string name) => [.. reports.Where(report => report.Name == name)];
}
