/*
 * Counts what a player has done, in two blocks of the same shape, Campaign and Snapshot, next to
 * lists of tournament results. The figures of a single session have a class of their own, with
 * roulette spins and damage but without progress totals.
 */
namespace Shared.Types.Dtos;

public class StatisticsDto
{
    public StatisticsByModeDto Campaign { get; set; }
    public StatisticsByModeDto Snapshot { get; set; }
    public List<PvpResultDto> PvpResults { get; set; }
    public List<LadderResultDto> LadderResults { get; set; }

    /// <summary>
    /// Makes new objects on each call, so a caller may change its copy without touching another's.
    /// Counters start at 0.
    /// </summary>
    public static StatisticsDto GetEmpty() => new() { Campaign = new(), Snapshot = new(), PvpResults = [], LadderResults = [] };
}

public class StatisticsByModeDto
{
    public int TotalBattles { get; set; }
    public int TotalPassedChapters { get; set; }
    public int TotalPassedMissions { get; set; }
    public int TotalPassedLevels { get; set; }
    public int KilledMonsters { get; set; }
    public int KilledBosses { get; set; }
    public int Poisoned { get; set; }
    public int Ignited { get; set; }
    public int Frozen { get; set; }
}

/// <summary>The figures of one play session.</summary>
public class BattleStatisticsDto
{
    public int KilledMonsters { get; set; }
    public int KilledBosses { get; set; }
    public int Poisoned { get; set; }
    public int Ignited { get; set; }
    public int Frozen { get; set; }
    public int SpinRoulettes { get; set; }
    public int TotalDamage { get; set; }
}
