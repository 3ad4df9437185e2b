using System.Diagnostics.CodeAnalysis;
using Kalvo.Engine.Outputs;

namespace Game;

/// <summary>What a stage, a spin of the wheel or the whole session so far has yielded. Equipment is named by the ids of its descriptions.</summary>
public sealed class StageSummary
{
    public int BattlesCompleted;

    public StageSummary() { }

    public StageSummary(FinishOutput finish)
    {
        Gold = finish.Gold;
        Experience = finish.Experience;
        ArmorsId = finish.ArmorsId;
        WeaponsId = finish.WeaponsId;
        TotemsId = finish.TotemsId;
        PetsId = finish.Pets;
    }

    public int Gold { get; set; }
    public int Crystal { get; set; }
    public int Experience { get; set; }
    public int CommonKeys { get; set; }
    public int UncommonKeys { get; set; }
    public int RareKeys { get; set; }
    public int EpicKeys { get; set; }
    public int LegendaryKeys { get; set; }
    public int MythicKeys { get; set; }
    [AllowNull] public int[] ArmorsId { get => field ?? []; set; }
    [AllowNull] public int[] WeaponsId { get => field ?? []; set; }
    [AllowNull] public int[] TotemsId { get => field ?? []; set; }
    [AllowNull] public int[] PetsId { get => field ?? []; set; }
    public BattleStatistics BattleStatistics { get; set; }
    public int WheelGold { get; set; }
    public int WheelSpinCount { get; set; }

    public static StageSummary operator +(StageSummary first, StageSummary second) => new()
    {
        BattlesCompleted = first.BattlesCompleted + second.BattlesCompleted,
        Gold = first.Gold + second.Gold,
        Crystal = first.Crystal + second.Crystal,
        Experience = first.Experience + second.Experience,
        CommonKeys = first.CommonKeys + second.CommonKeys,
        UncommonKeys = first.UncommonKeys + second.UncommonKeys,
        RareKeys = first.RareKeys + second.RareKeys,
        EpicKeys = first.EpicKeys + second.EpicKeys,
        LegendaryKeys = first.LegendaryKeys + second.LegendaryKeys,
        MythicKeys = first.MythicKeys + second.MythicKeys,
        ArmorsId = [.. first.ArmorsId, .. second.ArmorsId],
        WeaponsId = [.. first.WeaponsId, .. second.WeaponsId],
        TotemsId = [.. first.TotemsId, .. second.TotemsId],
        PetsId = [.. first.PetsId, .. second.PetsId],
        BattleStatistics = first.BattleStatistics + second.BattleStatistics,
        WheelGold = first.WheelGold + second.WheelGold,
        WheelSpinCount = first.WheelSpinCount + second.WheelSpinCount,
    };

    public override string ToString() =>
        $"BattlesCompleted: {BattlesCompleted}, Gold: {Gold}, Crystal: {Crystal}, Experience: {Experience}, CommonKeys: {CommonKeys}, " +
        $"UncommonKeys: {UncommonKeys}, RareKeys: {RareKeys}, EpicKeys: {EpicKeys}, LegendaryKeys: {LegendaryKeys}, MythicKeys: {MythicKeys}, " +
        $"ArmorsId: {string.Join(", ", ArmorsId)}, WeaponsId: {string.Join(", ", WeaponsId)}, TotemsId: {string.Join(", ", TotemsId)}, " +
        $"PetsId: {string.Join(", ", PetsId)}, BattleStatistics: {BattleStatistics}, ";
}
