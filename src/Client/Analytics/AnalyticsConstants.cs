namespace Game.Analytics;

/// <summary>The keys of <see cref="AnalyticsKeyValueProxyController"/>.</summary>
public static class AnalyticsConstants
{
    public const string RECYCLE_EQUIPMENT_ID = "RecycleEquipmentId";
    public const string RECYCLE_EQUIPMENT_RARITY = "RecycleEquipmentRarity";
    public const string RECYCLE_EQUIPMENT_SLOT_TYPE = "RecycleEquipmentSlotType";
    public const string BATTLE_COMPLETE_EQUIPMENT_DROP = "BattleCompleteEquipmentDrop";
    public const string UPGRADE_EQUIPMENT_PRICE = "UpgradeEquipmentPrice";
    public const string CLAIM_REWARD_CALENDAR_DAY = "CalendarRewardDayNumber";
}
