namespace Game.Analytics;

// The names of these values are what the events say.
public enum AnMovementAction { IAP = 0, received = 1, spend = 2, transaction = 3, transaction_offer = 4, rewarded = 5 }

public enum AnProductType
{
    Undefined, Gems, Gold, Common_key, Uncommon_key, Rare_key, Epic_key, Legendary_key, Mythic_key, s_Weapon, s_Armor, s_Totem, s_Pet, Energy,
}

public enum ReceiveTriggerSourceId
{
    daily_bonus, buy_for_crystals, ads, pack_name, campaign_chest, fuseback, mob_drop, level_up, lucky_wheel, boss_wheel, ads_wheel, open_chest, calendar,
    time_reward, daily_quests, weekly_quests, monthly_quests, clan_donate, competition, ads_shop, ads_time_reward, ads_fortune, disassemble,
    ads_upgrade_equip, social_link, pvp_x8_competition, pvp_ladder_competition, Push_reward,
}

public enum SpendTriggerSourceId
{
    open_chest, revive, buy_coins, updgrade_talents, upgrade_equip, buy_energy, clan_create, change_name, clan_donate, part_updgrade_talents,
    part_upgrade_equip, ads_upgrade_equip, gameplay, avatar,
}
