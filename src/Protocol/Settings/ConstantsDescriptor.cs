using Settings.Game.Entity.Base;
using Shared.Types.Enums;

namespace Settings.Game.Entity;

/// <summary>The single numbers of the meta game. Ids name rows of the settings; bundles are reward groups.</summary>
public class ConstantsDescriptor : GameSettingsEntity
{
    public int InitialEnergy { get; set; }
    public int InitialGold { get; set; }
    public int InitialCrystal { get; set; }
    public int InitialEquipment1 { get; set; }
    public int InitialEquipment2 { get; set; }
    public int InitialEquipment3 { get; set; }
    public int InitialEquipment4 { get; set; }
    public int InitialEquipment5 { get; set; }
    public int InitialEquipment6 { get; set; }
    public int InitialCommonKeysCount { get; set; }
    public int FirstTalentToUpgradeId { get; set; }
    public int EnergyMax { get; set; }
    public int EnergyForBattle { get; set; }
    public int EnergyForBattleWithSnapshot { get; set; }
    public TimeSpan EnergyRegenPeriod { get; set; }
    public TimeSpan DailyOfferPeriod { get; set; }

    /// <summary>Also the factor between the values of two neighbouring rarities.</summary>
    public int RequiredNumberOfItemsToFuse { get; set; }

    public double ResolveItemMultiplier { get; set; }
    public int BattleOfferSuggestionsMaxAmount { get; set; }
    public int InitialSpecialOfferDescriptorId { get; set; }

    /// <summary>Shown until the player has chosen one.</summary>
    public int DefaultAvatarDescriptorId { get; set; }

    public bool SpecialOffersApplyRounding { get; set; }
    public int SpecialOffersRoundUpToNFirstDigits { get; set; }

    /// <summary>Only items below this rarity can be fused.</summary>
    public EquipmentItemRarity MaxFuseRarity { get; set; }

    public int NumberOfLogInsToShowSpecialOffers { get; set; }
    public int MaxSkippedSpecialOffersCount { get; set; }
    public double SkippedSpecialOfferContentCoefficient { get; set; }
    public double TalentWeightDecrease { get; set; }
    public bool ClanAutoPushEnabled { get; set; }
    public int ClanAutoPushRequiredLevel { get; set; }
    public TimeSpan ClanAutoPushLimbExpiration { get; set; }
    public TimeSpan ClanLosesPushTimeSpan { get; set; }
    public int ClanCreateCrystalCost { get; set; }
    public int ClanNameLengthMin { get; set; }
    public int ClanNameLengthMax { get; set; }
    public int ClanChatMessageLengthMax { get; set; }
    public int ClanChatMessageLimit { get; set; }
    public int ClanDescriptionLengthMax { get; set; }
    public int ClanMaxMembers { get; set; }
    public int ClanSampleLimit { get; set; }
    public int ClanSearchLimit { get; set; }
    public TimeSpan ClanRejectExpiration { get; set; }
    public TimeSpan ClanJoinExpiration { get; set; }
    public TimeSpan ClanAutoDemotePeriod { get; set; }
    public TimeSpan ClanAutoExcludePeriod { get; set; }
    public TimeSpan ClanEnergyRequestDelay { get; set; }
    public TimeSpan ClanEnergyRequestRetry { get; set; }

    /// <summary>Energy that one request collects.</summary>
    public int ClanEnergyRequestNeedValue { get; set; }

    public int ClanEnergyRequestDonateValue { get; set; }

    /// <summary>Largest difference in power at which a member can join a battle.</summary>
    public int ClanMemberBattleAssistPowerThreshold { get; set; }

    /// <summary>How long a member who joined a battle stays away.</summary>
    public TimeSpan ClanMemberBattleAssistExpiration { get; set; }

    public int InitialPower { get; set; }
    public int PlayerNameLengthMin { get; set; }
    public int PlayerNameLengthMax { get; set; }
    public int PlayerRenameCrystalCost { get; set; }

    /// <summary>Hour of the player's night at which quests and calendars turn.</summary>
    public TimeSpan QuestsNewDayOffset { get; set; }

    /// <summary>Hour of the player's night at which online-time rewards turn.</summary>
    public TimeSpan OnlineRewardNewDayOffset { get; set; }

    public TimeSpan CvcStartOffset { get; set; }
    public int CvcQualificationScore { get; set; }
    public int CvcQualifiedMembers { get; set; }

    /// <summary>Experience, gold and crystals that count as one unit of a task.</summary>
    public int CvcEarnedXpPerTask { get; set; }

    public int CvcSpendGoldPerTask { get; set; }
    public int CvcSpendCrystalsPerTask { get; set; }
    public int CharactersRatingRowLimit { get; set; }
    public TimeSpan MailNewExpiration { get; set; }
    public TimeSpan MailReadExpiration { get; set; }
    public int RestrictAdRevivalCampaignLevel { get; set; }
    public int RestrictAdRevivalDungeonLevel { get; set; }

    /// <summary>Leading digits that stay when gold is rounded up.</summary>
    public int GoldRoundUpToNFirstDigits { get; set; }

    /// <summary>A bundle group.</summary>
    public int OrvellIdLinkRewardBundleId { get; set; }

    public double FuseCompensationCoefficient { get; set; }
    public double ResolveItemCompensationCoefficient { get; set; }
    public int LadderEarnedXpPerTask { get; set; }
    public int LadderSpendGoldPerTask { get; set; }
    public int LadderSpendCrystalsPerTask { get; set; }
    public int LadderCapacity { get; set; }
    public TimeSpan LadderUserLosesPushTimeSpan { get; set; }
    public TimeSpan LadderRequiredLastActivityTimeSpan { get; set; }
    public int LadderRequiredChapter { get; set; }
    public int LadderRequiredMission { get; set; }
    public int PvpEarnedXpPerTask { get; set; }
    public int PvpSpendGoldPerTask { get; set; }
    public int PvpSpendCrystalsPerTask { get; set; }
    public TimeSpan PvpUserLosesPushTimeSpan { get; set; }
    public TimeSpan PvpRequiredLastActivityTimeSpan { get; set; }
    public int PvpRequiredChapter { get; set; }
    public int PvpRequiredMission { get; set; }
    public TimeSpan PvpStartOffset { get; set; }
    public TimeSpan LadderStartOffset { get; set; }

    /// <summary>A bundle group.</summary>
    public int ReturnRewardBundleId { get; set; }
}
