namespace Shared.Types.Enums;

public enum MissionType
{
    Campaign = 0, Dungeon = 1,
}

public enum QuestType
{
    Daily = 0, Weekly = 1, Monthly = 2,
}

/// <summary>What a quest task counts.</summary>
public enum TaskType
{
    FinishedBattles = 0,
    KilledMonsters = 1,
    KilledWithBow = 2,
    KilledWithBoomerang = 3,
    KilledWithKnife = 4,
    KilledWithAxe = 5,
    PoisonedMonsters = 6,
    IgnitedMonsters = 7,
    FrozenMonsters = 8,
    KilledBosses = 9,
    CompletedLevels = 10,
    FusedEquipment = 11,
    UpgradedEqipment = 12,
    CompletedDailyQuests = 13,
}
