using Game.Utils.ExtensionMethods;
using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;

namespace Game;

/// <summary>The reward rows of the settings, grouped once. The lists are shared: read them, don't change them.</summary>
public sealed class GameSettingsCache : Controller
{
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UserCampaignController campaign = null!;

    Dictionary<int, List<LootDescriptor>>? loot;
    Dictionary<int, List<RewardsCalendarDayDescriptor>>? calendarDays;

    /// <summary>For each row of the bundle group the first loot of its tier; none for an unknown group.</summary>
    public List<LootDescriptor>? GetLootByBundle(int group) => (loot ??= GroupLoot()).GetValueOrDefault(group);

    /// <summary>A copy of the group's loot, with gold scaled to the chapter that the player has reached.</summary>
    public List<LootDescriptor>? GetLootWithCoefficientByBundle(int group) => GetLootByBundle(group)?.ConvertAll(Scaled);

    /// <summary>In the order of the settings; none for an unknown group.</summary>
    public List<RewardsCalendarDayDescriptor>? GetCalendarDayDescriptors(int group)
    {
        calendarDays ??= settings.RewardsCalendarDays.GroupBy(day => day.Group).ToDictionary(days => days.Key, days => days.ToList());
        return calendarDays.GetValueOrDefault(group);
    }

    Dictionary<int, List<LootDescriptor>> GroupLoot()
    {
        var tiers = settings.Loots.ToLookup(row => row.Tier);
        return settings.Bundles.GroupBy(row => row.Group).ToDictionary(rows => rows.Key, rows => rows.SelectMany(row => tiers[row.LootTier].Take(1)).ToList());
    }

    LootDescriptor Scaled(LootDescriptor row)
    {
        if (row.Type != LootItemType.Gold)
            return row;

        var scaled = row.Clone()!;
        scaled.Amount = settings.ApplyCurrencyCoefficientAndRoundUp(row.Amount, (int)campaign.MaxChapterId);
        return scaled;
    }
}
