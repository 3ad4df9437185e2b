using System.Globalization;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Types.Enums;

namespace Settings.Game;

/// <summary>Questions to the settings that several features ask, and that client and server must answer alike. "None" is null.</summary>
public static partial class GameSettingsExtensions
{
    /// <summary>Campaign missions and dungeons alike; of two rows with the same numbers the first counts. Throws when there is none.</summary>
    public static CampaignMissionDescriptor GetCampaignDescriptor(this GameSettings settings, int chapter, int mission) =>
        settings.GetCampaignDescriptorOrNull(chapter, mission)
        ?? throw new KeyNotFoundException($"The settings have no mission {chapter}/{mission}.");

    public static CampaignMissionDescriptor? GetCampaignDescriptorOrNull(this GameSettings settings, int chapter, int mission) =>
        settings.CampaignMissions.Find(row => row.Chapter == chapter && row.Mission == mission);

    /// <summary>The mission that must be completed before this one opens.</summary>
    public static CampaignMissionDescriptor? GetCampaignParentDescriptor(this GameSettings settings, int chapter, int mission)
    {
        var descriptor = settings.GetCampaignDescriptor(chapter, mission);
        return settings.GetCampaignDescriptorOrNull(descriptor.OpensAfterChapter, descriptor.OpensAfterMission);
    }

    /// <summary>All missions before this one, the nearest first.</summary>
    public static IEnumerable<CampaignMissionDescriptor> EnumerateCampaignParentDescriptors(this GameSettings settings, int chapter, int mission)
    {
        while (settings.GetCampaignParentDescriptor(chapter, mission) is { } parent)
        {
            yield return parent;
            (chapter, mission) = (parent.Chapter, parent.Mission);
        }
    }

    public static int GetFirstCampaignChapter(this GameSettings settings) => settings.CampaignMissions.Min(row => row.Chapter);
    public static int GetLastCampaignChapter(this GameSettings settings) => settings.CampaignMissions.Max(row => row.Chapter);

    public static int GetFirstCampaignMission(this GameSettings settings, int chapter, MissionType type) =>
        settings.CampaignMissions.Where(row => row.Chapter == chapter && row.Type == type).Min(row => row.Mission);

    public static int GetLastCampaignMission(this GameSettings settings, int chapter, MissionType type) =>
        settings.CampaignMissions.Where(row => row.Chapter == chapter && row.Type == type).Max(row => row.Mission);

    /// <summary>All gold that upgrades cost on the way to this level.</summary>
    public static int GetItemLevelGoldCompensation(this GameSettings settings, EquipmentDescriptor item, int level) =>
        settings.Upgrades.Where(row => row.EquipmentType == item.Type && row.EquipmentRarity == item.Rarity && row.Level < level).Sum(row => row.GoldCost);

    public static int GetItemRarityGoldCompensation(this GameSettings settings, EquipmentDescriptor item, CurrencyCoefficientDescriptor? coefficient) =>
        (coefficient?.CommonEquipmentGoldCost ?? item.GoldPrice) * (int)Math.Pow(settings.Constants.RequiredNumberOfItemsToFuse, (int)item.Rarity);

    /// <summary>The gold for breaking an item down.</summary>
    public static int GetEquipmentResolveGoldCompensation(this GameSettings settings, EquipmentDescriptor item, int chapter, int itemLevel)
    {
        var value = settings.GetItemRarityGoldCompensation(item, settings.GetCoefficient(chapter)) + settings.GetItemLevelGoldCompensation(item, itemLevel);
        return (int)(settings.Constants.ResolveItemCompensationCoefficient * value);
    }

    /// <summary>Scales gold to the player's chapter. Every amount becomes 1 in a chapter without a coefficient.</summary>
    public static int ApplyCurrencyCoefficientAndRoundUp(this GameSettings settings, int amount, int chapter)
    {
        var scaled = settings.GetCoefficient(chapter) is { } row ? (int)(row.GoldCoefficient * amount) : 1;
        return RoundUpToFirstNDigits(scaled, settings.Constants.GoldRoundUpToNFirstDigits);
    }

    /// <summary>12345 with 2 digits is 13000. A minus sign counts as a digit, and a negative amount is rounded towards zero.</summary>
    public static int RoundUpToFirstNDigits(int amount, int digits)
    {
        var length = amount.ToString(CultureInfo.InvariantCulture).Length;
        digits = Math.Max(digits, 1);
        if (digits >= length)
            return amount;

        var unit = (long)Math.Pow(10, length - digits);
        var rounded = amount / unit * unit + (amount % unit >= 1 ? unit : 0);
        return (int)Math.Min(rounded, int.MaxValue);
    }

    /// <summary>The crystals that buy this much gold, at the rate of the cheapest gold pack; 0 when the settings give no rate.</summary>
    public static int GetCrystalAmountToExchange(this GameSettings settings, int goldToAcquire, int currentChapter)
    {
        var offer = settings.Offers.OfType<MarketOfferDescriptor>().Where(row => row.PaymentType == PaymentType.Crystals)
            .Aggregate((MarketOfferDescriptor?)null, (best, row) => best is null || row.Cost <= best.Cost ? row : best);
        if (offer is null || offer.Cost <= 0 || settings.GetCoefficient(currentChapter) is null)
            return 0;

        var gold = settings.Bundles.Where(row => row.Group == offer.BundleGroup)
            .Sum(bundle => settings.Loots.Where(loot => loot.Type == LootItemType.Gold && loot.Tier == bundle.LootTier).Sum(loot => loot.Amount));
        var scaled = settings.ApplyCurrencyCoefficientAndRoundUp(gold, currentChapter);
        if (scaled <= 0)
            return 0;

        var goldPerCrystal = (double)scaled / offer.Cost;
        return (int)Math.Ceiling(goldToAcquire / goldPerCrystal);
    }

    /// <summary>Between one offer and the largest number that the settings allow; the same one may come twice.</summary>
    public static Task<List<BattleOfferDescriptor>> GetRandomBattleOffers(this GameSettings settings)
    {
        var candidates = settings.Offers.OfType<BattleOfferDescriptor>().ToArray();
        var count = candidates.Length == 0 ? 0 : Random.Shared.Next(1, Math.Max(settings.Constants.BattleOfferSuggestionsMaxAmount, 1) + 1);
        return Task.FromResult(Enumerable.Range(0, count).Select(_ => candidates[Random.Shared.Next(candidates.Length)]).ToList());
    }

    /// <summary>
    /// The next moment at which quests turn, by the same clock as the given time: a player's days turn by the player's local time. If quests turn
    /// exactly at the given time, it is the moment on the next day.
    /// </summary>
    public static DateTime GetQuestResetTimestamp(this GameSettings settings, DateTime? now = null) =>
        GetNextDay(now ?? DateTime.UtcNow, settings.Constants.QuestsNewDayOffset);

    /// <summary>The next moment at which online-time rewards turn, by the same clock as the given time.</summary>
    public static DateTime GetOnlineRewardResetTimestamp(this GameSettings settings, DateTime? now = null) =>
        GetNextDay(now ?? DateTime.UtcNow, settings.Constants.OnlineRewardNewDayOffset);

    public static LeagueType GetClanLeague(this GameSettings settings, int power) => GetLeague(settings.ClanLeagues, power);
    public static LeagueType GetUserLeague(this GameSettings settings, int power) => GetLeague(settings.UserLeagues, power);

    /// <summary>What an advert for this offer pays for.</summary>
    public static AdAction? GetAdActionFromOffer(this GameSettings settings, int offerDescriptorId) =>
        settings.Ads.Find(row => row.OfferDescriptor == offerDescriptorId)?.AdAction;

    public static string? GetDefaultAbTestGroupKey(this GameSettings settings) => settings.AbTestGroupKeys.Find(row => row.IsDefaultGroup)?.Key;

    static CurrencyCoefficientDescriptor? GetCoefficient(this GameSettings settings, int chapter) =>
        settings.CurrencyCoefficients.Find(row => row.Chapter == chapter);

    static LeagueType GetLeague(IEnumerable<LeagueDescriptor> leagues, int power) =>
        leagues.FirstOrDefault(row => row.MinPower <= power && power <= row.MaxPower)?.Type ?? LeagueType.Copper;

    static DateTime GetNextDay(DateTime now, TimeSpan offset) => now.Date.AddDays(now.TimeOfDay < offset ? 0 : 1) + offset;
}
