using Newtonsoft.Json;
using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Json;
using Shared.Types.Enums;

namespace Protocol.Tests;

public class GameSettingsTests
{
    static readonly DateTime Start = new(2026, 3, 1, 0, 0, 0, DateTimeKind.Utc);

    [Fact]
    public void Reads_the_document_leniently_in_names_and_strictly_in_values()
    {
        var settings = GameSettingsJson.Read("""
            {"Version":"1.0.7","constants":{"EnergyRegenPeriod":"1.00:00:00","MaxFuseRarity":"Epic"},"Later":1,
             "Items":[{"$type":"Settings.Game.Entity.PetDescriptor, Elsewhere","id":4010,"Type":3,"SubType":2},
                      {"$type":"Settings.Game.Entity.WeaponDescriptor","SubType":3}],
             "RewardsCalendars":[{"TitleKey":"T"}]}
            """);
        Assert.Equal(new Version(1, 0, 7), settings.Version);
        Assert.Equal((TimeSpan.FromDays(1), EquipmentItemRarity.Epic), (settings.Constants.EnergyRegenPeriod, settings.Constants.MaxFuseRarity));
        Assert.Equal((4010, PetType.Water), (settings.Items[0].Id, Assert.IsType<PetDescriptor>(settings.Items[0]).SubType));
        Assert.Equal(3, ((EquipmentDescriptor)settings.Items[1]).GetEquipmentSubType());
        Assert.Equal((DateTime.MinValue, DateTime.MaxValue), (settings.RewardsCalendars[0].ActivateOn, settings.RewardsCalendars[0].FinishTime));
        Assert.Empty(settings.Offers);
        Assert.Equal(new Version(0, 0), GameSettingsJson.Read("{}").Version);

        var text = GameSettingsJson.Write(settings);
        Assert.Equal(text, GameSettingsJson.Write(GameSettingsJson.Read(text)));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{")]
    [InlineData("""{"Constants":{"EnergyRegenPeriod":86400}}""")]
    [InlineData("""{"Constants":{"EnergyMax":"many"}}""")]
    [InlineData("""{"Version":"one"}""")]
    [InlineData("""{"Items":[{"Id":1}]}""")]
    [InlineData("""{"Items":[{"Id":1,"$type":"Settings.Game.Entity.PetDescriptor"}]}""")]
    [InlineData("""{"Items":[{"$type":"Settings.Game.Entity.ChestOfferDescriptor"}]}""")]
    [InlineData("""{"Items":[{"$type":"System.Object"}]}""")]
    public void One_bad_value_fails_the_whole_document(string text) => Assert.ThrowsAny<JsonException>(() => GameSettingsJson.Read(text));

    [Theory]
    [InlineData(12345, 2, 13000)]
    [InlineData(12000, 2, 12000)]
    [InlineData(99, 2, 99)]
    [InlineData(999, 2, 1000)]
    [InlineData(-12345, 2, -10000)]
    [InlineData(55, 0, 60)]
    [InlineData(int.MaxValue, 2, int.MaxValue)]
    public void Gold_is_rounded_up_to_its_first_digits(int amount, int digits, int rounded) =>
        Assert.Equal(rounded, GameSettingsExtensions.RoundUpToFirstNDigits(amount, digits));

    [Fact]
    public void Prices_follow_the_chapter()
    {
        var settings = GameSettingsJson.Read("{}");
        settings.Constants = new() { GoldRoundUpToNFirstDigits = 2, RequiredNumberOfItemsToFuse = 3, ResolveItemCompensationCoefficient = 0.5 };
        settings.CurrencyCoefficients = [new() { Chapter = 1, GoldCoefficient = 1, CommonEquipmentGoldCost = 100 },
            new() { Chapter = 2, GoldCoefficient = 1.5 }];
        Assert.Equal((1500, 1), (settings.ApplyCurrencyCoefficientAndRoundUp(1000, 2), settings.ApplyCurrencyCoefficientAndRoundUp(1000, 9)));

        settings.Upgrades = [.. Enumerable.Range(1, 3)
            .Select(level => new UpgradeDescriptor { EquipmentRarity = EquipmentItemRarity.Rare, Level = level, GoldCost = 10 })];
        var bow = new WeaponDescriptor { Rarity = EquipmentItemRarity.Rare, GoldPrice = 20 };
        Assert.Equal(460, settings.GetEquipmentResolveGoldCompensation(bow, 1, 3));
        Assert.Equal(90, settings.GetEquipmentResolveGoldCompensation(bow, 9, 1));

        Assert.Equal(0, settings.GetCrystalAmountToExchange(250, 1));
        settings.Offers = [new MarketOfferDescriptor { Cost = 10, BundleGroup = 1 }, new MarketOfferDescriptor { Cost = 10, BundleGroup = 2 },
            new MarketOfferDescriptor { Cost = 11, BundleGroup = 1 }];
        settings.Bundles = [new() { Group = 2, LootTier = 5 }];
        settings.Loots = [new() { Tier = 5, Type = LootItemType.Gold, Amount = 400 }, new() { Tier = 5, Type = LootItemType.Gold, Amount = 600 },
            new() { Tier = 5, Amount = 7 }];
        Assert.Equal(3, settings.GetCrystalAmountToExchange(250, 1));
        Assert.Equal(0, settings.GetCrystalAmountToExchange(250, 9));
    }

    [Fact]
    public void Missions_and_leagues_are_found_by_the_first_row_that_fits()
    {
        var settings = GameSettingsJson.Read("""
            {"CampaignMissions":[{"Chapter":1,"Mission":1},{"Chapter":1,"Mission":2,"OpensAfterChapter":1,"OpensAfterMission":1},
              {"Chapter":1,"Mission":2,"Type":1},{"Chapter":1,"Mission":51,"Type":1},{"Chapter":2,"Mission":1,"OpensAfterChapter":1,"OpensAfterMission":2}],
             "UserLeagues":[{"Type":1,"MinPower":1000,"MaxPower":1999},{"Type":2,"MinPower":2001,"MaxPower":3000}]}
            """);
        var parents = settings.EnumerateCampaignParentDescriptors(2, 1);
        Assert.Equal([2, 1, 2, 1], parents.Concat(parents).Select(row => row.Mission));
        Assert.Equal((2, 51), (settings.GetLastCampaignMission(1, MissionType.Campaign), settings.GetLastCampaignMission(1, MissionType.Dungeon)));
        Assert.Throws<KeyNotFoundException>(() => settings.GetCampaignParentDescriptor(3, 1));

        Assert.Equal([LeagueType.Bronze, LeagueType.Bronze, LeagueType.Copper], new[] { 1000, 1999, 2000 }.Select(settings.GetUserLeague));
    }

    [Fact]
    public void The_moment_of_a_change_belongs_to_the_earlier_stage()
    {
        var hour = TimeSpan.FromHours(1);
        var cvc = new CvcDescriptor
        {
            UpcomingDuration = hour,
            QualificationDuration = 2 * hour,
            MatchmakingDuration = hour,
            StageDuration = 24 * hour,
            FinishedDuration = hour,
        };
        CvcStage At(TimeSpan age) => cvc.GetCvcTournamentStage(Start, Start + age);
        var tick = TimeSpan.FromTicks(1);

        Assert.Equal([CvcStage.Upcoming, CvcStage.Qualification, CvcStage.Matchmaking, CvcStage.Stage1],
            new[] { At(hour), At(hour + tick), At(4 * hour), At(4 * hour + tick) });
        Assert.Equal([CvcStage.Stage3, CvcStage.Finished, CvcStage.Finished], new[] { At(76 * hour), At(76 * hour + tick), At(9999 * hour) });
        Assert.Equal(28 * hour, cvc.GetCvcStageDelay(CvcStage.Stage2, Start, Start));
        Assert.Equal(77 * hour, cvc.GetCvcTournamentDuration());

        var ladder = new LadderDescriptor { UpcomingDuration = hour, MatchmakingDuration = hour, ActiveDuration = hour };
        Assert.Equal(LadderStage.Active, ladder.GetLadderTournamentStage(Start, Start + 3 * hour));
        Assert.Equal(-hour, ladder.GetLadderStageDelay(LadderStage.Matchmaking, Start, Start + 2 * hour));
    }

    [Theory]
    [InlineData("02:59:00", "03:00:00")]
    [InlineData("03:00:00", "1.03:00:00")]
    public void Quests_turn_at_their_offset(string now, string turn)
    {
        var settings = new GameSettings { Constants = new() { QuestsNewDayOffset = TimeSpan.FromHours(3) } };
        Assert.Equal(Start + TimeSpan.Parse(turn), settings.GetQuestResetTimestamp(Start + TimeSpan.Parse(now)));
    }
}
