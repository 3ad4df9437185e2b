using Shared.Types.Dtos;

namespace Game.UI.Views;

/// <summary>What a player has done, alone and with a clanmate together.</summary>
public readonly record struct ProfileTotals(int TotalBattles, int SuccessfulBattles, int KilledMonsters, int AverageKilledMonsters)
{
    /// <summary>There is an average only from the first battle of the campaign on.</summary>
    public static ProfileTotals Of(StatisticsDto? statistics)
    {
        var alone = statistics?.Campaign ?? new();
        var helped = statistics?.Snapshot ?? new();
        var battles = alone.TotalBattles + helped.TotalBattles;
        var kills = alone.KilledMonsters + helped.KilledMonsters;
        return new(battles, alone.TotalPassedMissions + helped.TotalPassedMissions, kills, alone.TotalBattles < 1 ? 0 : kills / battles);
    }

    /// <summary>The medals of a profile: duels and ladder together.</summary>
    public static int Prizes(StatisticsDto? statistics, int place) => DuelPrizes(statistics, place) + LadderPrizes(statistics, place);

    public static int DuelPrizes(StatisticsDto? statistics, int place) =>
        statistics?.PvpResults?.Where(result => (int)result.Place == place).Sum(result => result.Count) ?? 0;

    public static int LadderPrizes(StatisticsDto? statistics, int place) =>
        statistics?.LadderResults?.Where(result => result.Place == place).Sum(result => result.Count) ?? 0;
}
