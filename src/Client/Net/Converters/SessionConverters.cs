using Kalvo.Engine.Descriptions;
using Shared.Types;
using Shared.Types.Dtos;

namespace Game.Net;

/// <summary>What a session has yielded, as the beginning of its result. The items get their ids here, and the server keeps them.</summary>
public sealed class StageSummaryToSessionLootConverter : Controller, IConverter<StageSummary, SessionResult>
{
    public SessionResult Convert(StageSummary summary) => new()
    {
        LevelsCompleted = summary.BattlesCompleted,
        Gold = summary.Gold,
        Crystal = summary.Crystal,
        Experience = summary.Experience,
        CommonKey = summary.CommonKeys,
        UncommonKey = summary.UncommonKeys,
        RareKey = summary.RareKeys,
        EpicKey = summary.EpicKeys,
        LegendaryKey = summary.LegendaryKeys,
        MythicKey = summary.MythicKeys,
        BattleStatistics = summary.BattleStatistics,
        WheelGold = summary.WheelGold,
        WheelSpinCount = summary.WheelSpinCount,
        Equipment =
        [
            .. NewItems(summary.ArmorsId, EquipmentType.Armor),
            .. NewItems(summary.WeaponsId, EquipmentType.Weapon),
            .. NewItems(summary.TotemsId, EquipmentType.Totem),
            .. NewItems(summary.PetsId, EquipmentType.Pet),
        ],
    };

    static IEnumerable<EquipmentData> NewItems(int[] ids, EquipmentType type) =>
        ids.Select(id => new EquipmentData { ObjectId = ObjectId.New(), Id = id, Type = type, Level = 1, IsNew = true });
}

/// <summary>The figures of a session that the server counts; shocks and damage are not among them.</summary>
public sealed class SessionResultToBattleStatisticsDto : Controller, IConverter<SessionResult, BattleStatisticsDto>
{
    public BattleStatisticsDto Convert(SessionResult result) => new()
    {
        KilledMonsters = result.BattleStatistics.KilledMonsters,
        KilledBosses = result.BattleStatistics.KilledBosses,
        Poisoned = result.BattleStatistics.Poisoned,
        Ignited = result.BattleStatistics.Ignited,
        Frozen = result.BattleStatistics.Frozen,
        SpinRoulettes = result.WheelSpinCount,
    };
}
