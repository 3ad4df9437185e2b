namespace Shared.Types.Enums;

public enum CompetitionType
{
    Cvc = 0, Pvp = 1, Ladder = 2,
}

/// <summary>From the lowest league to the highest.</summary>
public enum LeagueType
{
    Copper = 0, Bronze = 1, Silver = 2, Gold = 3, Platinum = 4, Diamond = 5,
}

public enum PvpMemberStatus
{
    None = 0, CharacterPresenceRestriction = 1, CharacterCampaignRestriction = 2, OpponentNotFound = 3, Participant = 4,
}

public enum PvpStage
{
    Upcoming = 0, Matchmaking = 1, Stage1 = 2, Stage2 = 3, Stage3 = 4, Finished = 5,
}

public enum PvpMilestone
{
    Milestone1 = 0, Milestone2 = 1, Milestone3 = 2,
}

public enum PvpPlace
{
    None = 0,
    Place1 = 1,
    Place2 = 2,
    Place3 = 3,
    Place4 = 4,
    Place5 = 5,
    Place6 = 6,
    Place7 = 7,
    Place8 = 8,
}

public enum LadderMemberStatus
{
    None = 0, CharacterPresenceRestriction = 1, CharacterCampaignRestriction = 2, OpponentNotFound = 3, Participant = 4,
}

public enum LadderStage
{
    Upcoming = 0, Matchmaking = 1, Active = 2, Finished = 3,
}

public enum LadderMilestone
{
    Milestone1 = 0, Milestone2 = 1, Milestone3 = 2,
}

public enum CompetitionTaskGroup
{
    Group0 = 0, Group1 = 1, Group2 = 2, Group3 = 3, Group4 = 4, Group5 = 5, Group6 = 6, Group7 = 7, Group8 = 8, Group9 = 9, Group10 = 10,
    Group11 = 11, Group12 = 12, Group13 = 13, Group14 = 14, Group15 = 15, Group16 = 16, Group17 = 17, Group18 = 18, Group19 = 19, Group20 = 20,
}

/// <summary>What earns points. From 34 on, each task exists for all chapters together and for each of the chapters 1 to 10.</summary>
public enum CompetitionTaskType
{
    FinishedCampaignBattles = 0, FinishedSnapshotBattles = 1,
    SpentGold = 2, SpentCrystals = 3, XpEarned = 4, SpinRoulettes = 5, AdWatched = 6, SpecialOfferBought = 7, AccountLevelUp = 8, TalentLevelUp = 9,
    OnlineTimeRewardClaimed = 10, DailyQuestTaskClaimed = 11, DailyQuestClaimed = 12,
    ChestOpened = 13, ChestOpenedAd = 14, ChestOpenedCommon = 15, ChestOpenedUncommon = 16, ChestOpenedRare = 17, ChestOpenedEpic = 18,
    ChestOpenedLegendary = 19, ChestOpenedMythic = 20,
    FusedEquipment = 21, FusedEquipmentUncommon = 22, FusedEquipmentRare = 23, FusedEquipmentEpic = 24, FusedEquipmentLegendary = 25,
    FusedEquipmentMythic = 26,
    UpgradedEquipment = 27, UpgradedEquipmentCommon = 28, UpgradedEquipmentUncommon = 29, UpgradedEquipmentRare = 30, UpgradedEquipmentEpic = 31,
    UpgradedEquipmentLegendary = 32, UpgradedEquipmentMythic = 33,
    KilledMonsters = 34, KilledMonstersCh1 = 35, KilledMonstersCh2 = 36, KilledMonstersCh3 = 37, KilledMonstersCh4 = 38, KilledMonstersCh5 = 39,
    KilledMonstersCh6 = 40, KilledMonstersCh7 = 41, KilledMonstersCh8 = 42, KilledMonstersCh9 = 43, KilledMonstersCh10 = 44,
    KilledBosses = 45, KilledBossesCh1 = 46, KilledBossesCh2 = 47, KilledBossesCh3 = 48, KilledBossesCh4 = 49, KilledBossesCh5 = 50,
    KilledBossesCh6 = 51, KilledBossesCh7 = 52, KilledBossesCh8 = 53, KilledBossesCh9 = 54, KilledBossesCh10 = 55,
    CompletedLevels = 56, CompletedLevelsCh1 = 57, CompletedLevelsCh2 = 58, CompletedLevelsCh3 = 59, CompletedLevelsCh4 = 60, CompletedLevelsCh5 = 61,
    CompletedLevelsCh6 = 62, CompletedLevelsCh7 = 63, CompletedLevelsCh8 = 64, CompletedLevelsCh9 = 65, CompletedLevelsCh10 = 66,
    PoisonedMonsters = 67, PoisonedMonstersCh1 = 68, PoisonedMonstersCh2 = 69, PoisonedMonstersCh3 = 70, PoisonedMonstersCh4 = 71,
    PoisonedMonstersCh5 = 72, PoisonedMonstersCh6 = 73, PoisonedMonstersCh7 = 74, PoisonedMonstersCh8 = 75, PoisonedMonstersCh9 = 76,
    PoisonedMonstersCh10 = 77,
    IgnitedMonsters = 78, IgnitedMonstersCh1 = 79, IgnitedMonstersCh2 = 80, IgnitedMonstersCh3 = 81, IgnitedMonstersCh4 = 82, IgnitedMonstersCh5 = 83,
    IgnitedMonstersCh6 = 84, IgnitedMonstersCh7 = 85, IgnitedMonstersCh8 = 86, IgnitedMonstersCh9 = 87, IgnitedMonstersCh10 = 88,
    FrozenMonsters = 89, FrozenMonstersCh1 = 90, FrozenMonstersCh2 = 91, FrozenMonstersCh3 = 92, FrozenMonstersCh4 = 93, FrozenMonstersCh5 = 94,
    FrozenMonstersCh6 = 95, FrozenMonstersCh7 = 96, FrozenMonstersCh8 = 97, FrozenMonstersCh9 = 98, FrozenMonstersCh10 = 99,
    DealDamage = 100, DealDamageCh1 = 101, DealDamageCh2 = 102, DealDamageCh3 = 103, DealDamageCh4 = 104, DealDamageCh5 = 105, DealDamageCh6 = 106,
    DealDamageCh7 = 107, DealDamageCh8 = 108, DealDamageCh9 = 109, DealDamageCh10 = 110,
    CampaignMissionCompleted = 111, CampaignMissionCompletedCh1 = 112, CampaignMissionCompletedCh2 = 113, CampaignMissionCompletedCh3 = 114,
    CampaignMissionCompletedCh4 = 115, CampaignMissionCompletedCh5 = 116, CampaignMissionCompletedCh6 = 117, CampaignMissionCompletedCh7 = 118,
    CampaignMissionCompletedCh8 = 119, CampaignMissionCompletedCh9 = 120, CampaignMissionCompletedCh10 = 121,
    SnapshotMissionCompleted = 122, SnapshotMissionCompletedCh1 = 123, SnapshotMissionCompletedCh2 = 124, SnapshotMissionCompletedCh3 = 125,
    SnapshotMissionCompletedCh4 = 126, SnapshotMissionCompletedCh5 = 127, SnapshotMissionCompletedCh6 = 128, SnapshotMissionCompletedCh7 = 129,
    SnapshotMissionCompletedCh8 = 130, SnapshotMissionCompletedCh9 = 131, SnapshotMissionCompletedCh10 = 132,
}
