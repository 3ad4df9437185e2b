namespace ContentBuilder.Settings;

/// <summary>The lists of the settings that follow from the battle's data, the campaign and a few curves: nobody writes them, so they always match.</summary>
static class ComputedSettings
{
    /// <summary>The rows of the block "economy".</summary>
    public static readonly string[] Curves =
    [
        "levels", "level-xp", "last-xp", "level-reward", "fifth-level-reward", "level-advert-reward", "talent-price", "talent-power",
        "other-upgrades", "power-growth", "item-gold", "first-clear-gold", "first-clear-extra",
    ];

    /// <summary>All lists that nobody writes, also those that follow from rewards and from the blocks of the competitions.</summary>
    public static readonly string[] Lists =
    [
        "Items", "Upgrades", "Talents", "TalentLevelupInfo", "Levelups", "CurrencyCoefficients", "CampaignMissions", "CampaignRewards",
        "CampaignBattleRewardLimitations", "SnapshotBattleRewardLimitations", "Bundles", "Loots", "ClanLeagues", "UserLeagues",
        "CvcMilestones", "CvcRewards", "PvpMilestones", "PvpRewards", "LadderMilestones", "LadderRewards",
    ];

    public static void Add(ContentBuild content)
    {
        new ItemSettings(content).Add();
        new AccountSettings(content).Add();
        new CampaignSettings(content).Add();
    }
}
