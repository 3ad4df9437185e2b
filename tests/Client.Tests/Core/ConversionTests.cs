using System.ComponentModel;
using Game.Extensions;
using Game.UI.Presets;
using Game.Utils.ExtensionMethods;
using Game.Utils.Extensions;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Roulette;
using PellucorSDK;
using Settings.Game.Entity;
using Settings.Game.Enums;

namespace Client.Tests.Core;

/// <summary>Battle, settings, server and interface name the same things by enumerations of their own.</summary>
public class ConversionTests
{
    [Fact]
    public void Loot_has_an_icon_a_rarity_and_for_keys_a_chest()
    {
        string Describe(LootItemType type) => $"{(type.CanConvertToBankIconType() ? type.ToBankIconType() : "-")} {type.ToRarity()} {type.ToChestType()}";

        Assert.Equal(
            [
                "Energy None Common", "GoldBank Gold Common", "CrystalBank Crystal Common", "BundleItems None Common", "BundleWeapon None Common",
                "BundleArmor None Common", "BundleTotem None Common", "BundlePet None Common", "Material None Common", "Material None Common",
                "Material None Common", "Material None Common", "Material None Common", "- None Common", "CommonKey Common Common",
                "UncommonKey Uncommon Uncommon", "RareKey Rare Rare", "EpicKey Epic Epic", "LegendaryKey Legendary Legendary", "MythicKey Mythic Mythic",
                "SpecificItem None Common", "Experience None Common", "- None Common",
            ],
            Enum.GetValues<LootItemType>().Select(Describe));
        Assert.Throws<InvalidEnumArgumentException>(() => LootItemType.Avatar.ToBankIconType());
        Assert.Equal((LootItemType.MythicKey, LootItemType.CommonKey), (ChestType.Mythic.ToLootType(), ChestType.Tutor.ToLootType()));
        Assert.Equal((BankIconType.EpicKey, LootItemType.CommonKey), (ChestType.Epic.ToBankIconType(), ResourceItemType.Pet.ToLootItemType()));
        Assert.Equal((EquipmentType.Armor, EquipmentType.Pet), (RouletteItemType.Equipment.ToEquipmentType(), RouletteItemType.EquipmentPet.ToEquipmentType()));
    }

    [Fact]
    public void Conversions_go_by_the_exact_name()
    {
        Assert.Equal((EquipmentType.Pet, EquipmentType.Undefined), (EquipmentItemType.Pet.ToEquipmentType(), ResourceItemType.Revival.ToEquipmentType()));
        Assert.Equal((EquipmentItemType.Weapon, EquipmentItemType.Totem),
            (EquipmentType.Undefined.ToEquipmentItemType(), EquipmentType.Totem.ToEquipmentItemType()));
        Assert.Equal(EquipmentType.Undefined, ((EquipmentItemType)3000).ToEquipmentType());
        Assert.Equal((RarityKind.Epic, RarityKind.Common, RarityKind.Common),
            ("Epic".ToEquipmentItemRarity(), "epic".ToEquipmentItemRarity(), "3".ToEquipmentItemRarity()));
    }

    [Fact]
    public void A_competition_counts_from_its_announcement_to_the_end_of_a_stage()
    {
        static TimeSpan Hours(int hours) => TimeSpan.FromHours(hours);
        var clans = new CvcDescriptor
        {
            UpcomingDuration = Hours(1), QualificationDuration = Hours(10), MatchmakingDuration = Hours(100), StageDuration = Hours(1000),
            FinishedDuration = Hours(10000),
        };
        Assert.Equal([1, 11, 111, 1111, 2111, 3111, 13111], Enum.GetValues<CvcStage>().Select(stage => clans.GetDurationForStage(stage).TotalHours));
        Assert.Equal(13111, clans.GetDurationForStage((CvcStage)50).TotalHours);
    }

    [Fact]
    public void Levels_of_a_mission_are_listed_once_in_order()
    {
        static ChapterStepDescription Step(ChapterStepCategory category, int begin, int end) =>
            new() { Category = category, LevelsDescription = [new() { Begin = begin, End = end }] };
        var mission = new MissionDescription
        {
            Steps = [Step(ChapterStepCategory.Stage1, 3, 5), Step(ChapterStepCategory.Boss, 1, 4), Step(ChapterStepCategory.Boss, 9, 8)],
        };
        Assert.Equal([1, 2, 3, 4, 5], mission.GetLevelIds());
        Assert.Equal([1, 2, 3, 4], mission.GetLevelIds(ChapterStepCategory.Boss));
    }

    [Fact]
    public void Records_of_the_server_may_lack_what_is_asked_for()
    {
        var mail = new MailDto();
        Assert.Equal("", mail.GetParameterValue(MailParam.CvcPlace));
        mail.Parameters = [new() { Key = MailParam.PvpPlace, Value = "7" }];
        Assert.Equal(("", "7"), (mail.GetParameterValue(MailParam.CvcPlace), mail.GetParameterValue(MailParam.PvpPlace)));

        bool Cup(CvcPlace place) => new BadgeDto { Cup = new() { Place = place } }.ShowCup();
        Assert.Equal((false, false, true, false), (new BadgeDto().ShowCup(), Cup(CvcPlace.None), Cup(CvcPlace.Place3), Cup(CvcPlace.Place4)));
        Assert.StartsWith("Offer haven't default cost.", Assert.Throws<InvalidOperationException>(() => new DailyOfferDescriptor().GetCost()).Message);
    }

    [Fact]
    public void The_server_hears_of_an_account_only_when_there_is_one()
    {
        OrvellId.OverrideService(new(new OrvellIdFactory()));
        Assert.Null(OrvellId.CurrentAccount.ToOrvellData());
        OrvellId.Service.IsInitialized = true;
        Assert.Null(OrvellId.CurrentAccount.ToOrvellData());
        OrvellId.Service.Account = new Account(new() { id = 5, token = "token" }, isCached: false);
        Assert.Equal((5ul, "token"), OrvellId.CurrentAccount.ToOrvellData() is { } data ? (data.Id, data.Token) : default);
    }
}
