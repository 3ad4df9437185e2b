using Game.Core;
using Game.Descriptions;
using Game.Net;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Providers;
using Kalvo.Engine.Utils;
using Platform;
using Server;
using Shared.Json;
using Shared.Types;

namespace Client.Tests.Core;

/// <summary>The game's own data, as the meta game looks things up in it.</summary>
public class GameDataTests : Trial
{
    readonly GDDescriptions data;

    public GameDataTests()
    {
        var bundle = Parser.ToBundleDescription(File.ReadAllBytes(ServerOptions.ShippedBundle));
        data = new(new DescriptionsProvider(bundle.KalvoDescriptions), bundle.ChaptersDescriptions);
    }

    [Fact]
    public void Missions_are_found_by_their_kind_and_followed_by_those_that_they_open()
    {
        var first = new ChapterMission(ChapterId.Chapter1, ChapterType.Default, MissionId.Mission1);
        Assert.Equal(first, data.GetMissionDescription(first)!.ToChapterMission());
        Assert.Contains(new ChapterMission(ChapterId.Chapter1, ChapterType.Default, MissionId.Mission2), data.GetNextMission(first)!);
        Assert.Equal(5, data.GetCountLevelsInMission(ChapterId.Chapter1, MissionId.Mission1));
        Assert.Equal((0, -1), (data.GetChapterIndex(ChapterId.Chapter1), data.GetChapterIndex(ChapterId.Chapter62)));

        var lesson = data.Tutorials[0];
        Assert.Same(lesson, data.GetMissionDescription(new(lesson.ChapterId, ChapterType.Tutorial, lesson.MissionId)));
        Assert.Null(data.GetMissionDescription(new(lesson.ChapterId, (ChapterType)2, lesson.MissionId)));
    }

    [Fact]
    public void Levels_count_from_0_here_and_from_1_for_the_player()
    {
        var bow = data.Weapons.First(weapon => weapon.Levels.Length > 1);
        Assert.Same(bow.Levels[^1], data.GetWeaponLevel(bow.Id, bow.Levels.Length - 1));
        Assert.Null(data.GetWeaponLevel(bow.Id, bow.Levels.Length));
        Assert.Equal((bow.Rarity, RarityKind.None), (data.GetRarity(EquipmentType.Weapon, bow.Id), data.GetRarity(EquipmentType.Undefined, bow.Id)));

        var (injector, provider) = (new Injector(), new DefaultItemDescriptionProvider());
        injector.ToValue(data);
        injector.Inject(provider);
        Assert.Same(bow.Levels[0], provider.GetWeaponLevel(bow.Id, 1));
        Assert.Same(data.GetWeaponAttack(bow.Rarity)!.Levels[0], provider.GetWeaponLevelDPS(bow.Rarity, 1));
    }

    [Fact]
    public void Graphs_are_built_once_beside_the_frame()
    {
        var built = data.BuildGraphs();
        Assert.Same(built, data.BuildGraphs());
        for (var i = 0; i < 1000 && !built.IsCompleted; i++)
        {
            Thread.Sleep(5);
            Frames(1);
        }

        Assert.True(built.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_level_brings_in_whom_its_enemies_call_and_names_the_missing()
    {
        var (caller, called) = (data.Enemies[0], data.Enemies[1]);
        caller.CallDuringGameplay = new() { Enemies = [new CallEnemy { Id = called.Id }, new CallEnemy { Id = caller.Id }] };
        var level = new LevelDescription
        {
            Enemies = [new() { Id = caller.Id }, new() { Id = 99999 }],
            Waves = [new() { Enemies = [new() { Id = called.Id }, new()] }],
        };
        Assert.Equal([caller, called], new EnemiesProvider().GetEnemies(level, data.DescriptionsProvider));
        Assert.Single(Logged, entry => entry == (LogType.Error, "ENEMY NOT FOUND id:99999"));
    }

    [Fact]
    public void A_loot_bag_shows_items_of_one_kind_and_rarity_together()
    {
        var settings = GameSettingsJson.Read(File.ReadAllText(ServerOptions.ShippedSettings));
        var (injector, converter) = (new Injector(), new LootBagDtoToLootDescriptorConverter());
        injector.ToValue(settings);
        injector.Inject(converter);
        EquipmentItemDto Item(int id, EquipmentItemType type) => new() { Id = ObjectId.New(), DescriptorId = id, ItemType = type };

        var loot = converter.Convert(new LootBagDto
        {
            Crystals = 5,
            Items =
            [
                Item(1010, EquipmentItemType.Weapon), Item(1020, EquipmentItemType.Weapon), Item(2010, EquipmentItemType.Armor), Item(1, EquipmentItemType.Pet),
                new ResourceItemDto { ItemType = ResourceItemType.CommonKey, Count = 3 },
                new ResourceItemDto { ItemType = ResourceItemType.Revival, Count = 1 },
            ],
        });
        Assert.Equal(["Crystal 5", "EquipmentWeapon 2", "EquipmentArmor 1", "CommonKey 3", "SpecificItem 1"], loot.Select(row => $"{row.Type} {row.Amount}"));
        Assert.Equal(1010, loot[1].Item!.Id);
        Assert.Empty(converter.Convert(null));
    }
}
