/*
 * Describes the campaign as rows of game settings: its missions, the rewards for reaching levels,
 * and the caps on what a battle may give. Missions and rewards define their own sort order,
 * chapter first, so that a sorted list follows the campaign. Caps are kept in two types with the
 * same columns, one for each kind of battle.
 */
using Settings.Game.Entity.Base;
using Shared.Types.Enums;

namespace Settings.Game.Entity;

public class CampaignMissionDescriptor : GameSettingsEntity, IComparable<CampaignMissionDescriptor>
{
    public MissionType Type { get; set; }
    public int Chapter { get; set; }
    public int Mission { get; set; }
    public int NumberOfLevels { get; set; }

    /// <summary>With <see cref="OpensAfterMission"/>, the mission to complete first; a pair that names none means that there is none.</summary>
    public int OpensAfterChapter { get; set; }

    public int OpensAfterMission { get; set; }
    /// <summary>
    /// The hints are separate from the caps in BattleRewardLimitation, so changing one set does not
    /// change the other.
    /// </summary>
    public int HintXpAmount { get; set; }
    public int HintGoldExpectedAmount { get; set; }
    public int HintGoldPossibleAmount { get; set; }
    public int HintCrystalAmount { get; set; }
    public double HintCommonKeyChance { get; set; }
    public double HintUncommonKeyChance { get; set; }
    public double HintRareKeyChance { get; set; }
    public double HintEpicKeyChance { get; set; }
    public double HintLegendaryKeyChance { get; set; }
    public double HintMythicKeyChance { get; set; }
    public double HintEquipmentChance { get; set; }

    /// <summary>
    /// Null sorts first, as is usual in .NET; everything else goes to the overload below, so both
    /// give one order.
    /// </summary>
    public int CompareTo(CampaignMissionDescriptor? other) => other is null ? 1 : CompareTo(other.Chapter, other.Mission, other.Type);

    /// <summary>
    /// Compares by key without needing a descriptor, which suits a search in a sorted list. The
    /// first difference decides: chapter 1, mission 9 comes before chapter 2, mission 1, and the
    /// type matters only when both are equal. A result of 0 means the same key, not the same row.
    /// </summary>
    public int CompareTo(int chapter, int mission, MissionType type) => (Chapter, Mission, (int)Type).CompareTo((chapter, mission, (int)type));
}

/// <summary>The reward for reaching a level of a mission.</summary>
public class CampaignRewardDescriptor : GameSettingsEntity, IComparable<CampaignRewardDescriptor>
{
    public int Chapter { get; set; }
    public int Mission { get; set; }
    public int Level { get; set; }
    /// <summary>
    /// Points to the reward by number; the contents are not part of this row.
    /// </summary>
    public int BundleGroup { get; set; }

    /// <summary>
    /// Levels compare as numbers within a mission, so level 5 comes before level 10.
    /// </summary>
    public int CompareTo(CampaignRewardDescriptor? other) =>
        other is null ? 1 : (Chapter, Mission, Level).CompareTo((other.Chapter, other.Mission, other.Level));
}

/// <summary>The most that a battle can give up to this level.</summary>
public abstract class BattleRewardLimitation : GameSettingsEntity
{
    public int Chapter { get; set; }
    public int Mission { get; set; }
    /// <summary>
    /// The caps cover the whole battle up to here, so rows are not added up: with 300 gold at level
    /// 5 and 700 at level 10, a battle that reaches level 10 gives at most 700.
    /// </summary>
    public int Level { get; set; }
    public int Xp { get; set; }
    public int Gold { get; set; }
    public int Crystals { get; set; }
    public int CommonKeys { get; set; }
    public int UncommonKeys { get; set; }
    public int RareKeys { get; set; }
    public int EpicKeys { get; set; }
    public int LegendaryKeys { get; set; }
    public int MythicKeys { get; set; }
    /// <summary>
    /// Equipment is capped by kind, whereas keys are capped by rarity.
    /// </summary>
    public int Weapons { get; set; }
    public int Armors { get; set; }
    public int Pets { get; set; }
    public int Totems { get; set; }
}

/// <summary>
/// Adds nothing but its type, which keeps the caps for battles alone apart from those for battles
/// with a clan member's hero.
/// </summary>
public class CampaignBattleRewardLimitation : BattleRewardLimitation;

public class SnapshotBattleRewardLimitation : BattleRewardLimitation;
