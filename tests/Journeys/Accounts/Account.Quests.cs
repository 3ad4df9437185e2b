using Server.Players;
namespace Journeys;

public sealed partial class Account
{
    /// <summary>All tasks of the day wait to be claimed.</summary>
    public Account DailyTasksDone() => Then(player =>
    {
        foreach (var type in Enum.GetValues<TaskType>().Where(type => type != TaskType.CompletedDailyQuests))
            player.Count(type, 100_000);
    });
}
