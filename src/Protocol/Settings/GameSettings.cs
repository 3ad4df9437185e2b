using Settings.Core;
using Settings.Game.Entity;

namespace Settings.Game;

/// <summary>All rules around the battles: one document, the same for client and server. Lists keep its order, since look-ups take the first match.</summary>
public class GameSettings : DataSettings
{
    public ConstantsDescriptor Constants { get; set; }
    public List<BundleDescriptor> Bundles { get; set; }
    public List<CampaignMissionDescriptor> CampaignMissions { get; set; }
    public List<CampaignRewardDescriptor> CampaignRewards { get; set; }
    public List<ItemDescriptor> Items { get; set; }
    public List<LevelupDescriptor> Levelups { get; set; }
    public List<LootDescriptor> Loots { get; set; }
    public List<UpgradeDescriptor> Upgrades { get; set; }
    public List<OfferDescriptor> Offers { get; set; }
    public List<TalentDescriptor> Talents { get; set; }
    public List<TalentLevelupInfoDescriptor> TalentLevelupInfo { get; set; }
    public List<ProductDescriptor> Products { get; set; }
    public List<RevivalDescriptor> Revivals { get; set; }
    public List<AdDescriptor> Ads { get; set; }
    public List<SpecialOfferDescriptor> SpecialOffers { get; set; }
    public List<RewardsCalendarDescriptor> RewardsCalendars { get; set; }
    public List<RewardsCalendarDayDescriptor> RewardsCalendarDays { get; set; }
    public List<OnlineTimeRewardDescriptor> OnlineTimeRewards { get; set; }
    public List<QuestsDescriptor> Quests { get; set; }
    public List<TaskDescriptor> Tasks { get; set; }
    public List<CampaignBattleRewardLimitation> CampaignBattleRewardLimitations { get; set; }
    public List<SnapshotBattleRewardLimitation> SnapshotBattleRewardLimitations { get; set; }
    public List<ClanLeagueDescriptor> ClanLeagues { get; set; }
    public List<CvcDescriptor> CvcDescriptors { get; set; }
    public List<CvcTaskDescriptor> CvcTasks { get; set; }
    public List<CvcRewardDescriptor> CvcRewards { get; set; }
    public List<CvcMilestoneDescriptor> CvcMilestones { get; set; }
    public List<SpecialOfferProgressExpectationDescriptor> SpecialOfferProgressExpectations { get; set; }
    public List<SpecialOfferLotDescriptor> SpecialOfferLots { get; set; }
    public List<CurrencyCoefficientDescriptor> CurrencyCoefficients { get; set; }
    public List<UserLeagueDescriptor> UserLeagues { get; set; }
    public List<LadderDescriptor> LadderDescriptors { get; set; }
    public List<LadderTaskDescriptor> LadderTasks { get; set; }
    public List<LadderRewardDescriptor> LadderRewards { get; set; }
    public List<LadderMilestoneDescriptor> LadderMilestones { get; set; }
    public List<PvpDescriptor> PvpDescriptors { get; set; }
    public List<PvpTaskDescriptor> PvpTasks { get; set; }
    public List<PvpRewardDescriptor> PvpRewards { get; set; }
    public List<PvpMilestoneDescriptor> PvpMilestones { get; set; }
    public List<AvatarDescriptor> Avatars { get; set; }
    public List<AbTestOptionalUiDescriptor> AbTestOptionalUis { get; set; }
    public List<AbTestGroupKeyDescriptor> AbTestGroupKeys { get; set; }
}
