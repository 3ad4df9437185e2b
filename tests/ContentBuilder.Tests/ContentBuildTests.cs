using System.Globalization;
using System.Text;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Game.Helpers;
using Newtonsoft.Json;
using Settings.Game;
using Shared.Json;
using Simulation;

namespace ContentBuilder.Tests;

public sealed class ContentBuildTests
{
    [Fact]
    public void The_same_sources_give_the_same_bytes_in_any_language_and_with_any_line_ends()
    {
        var expected = Shipped.Game.Files;
        using var content = new ContentFixture();
        foreach (var file in Directory.EnumerateFiles(content.Folder, "*.txt", SearchOption.AllDirectories))
            File.WriteAllText(file, File.ReadAllText(file).ReplaceLineEndings("\r\n"));

        var culture = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = new CultureInfo("") { NumberFormat = { NumberDecimalSeparator = ",", NegativeSign = "−" } };
        try
        {
            Assert.Equal(expected, new Shipped(content).Files);
        }
        finally
        {
            CultureInfo.CurrentCulture = culture;
        }
    }

    [Fact]
    public void All_that_is_written_reads_back_and_zeros_stay_zeros()
    {
        using var content = new ContentFixture();
        content.Replace("battle/wheels.txt", "Coin … …", "Coin 20 0");
        content.Replace("battle/constants.txt", "MinDamageToPlayer …", "LootLifeTicks 0");
        var shipped = new Shipped(content);
        var (bundle, build) = (shipped.ReadBundle(), shipped.Build);

        Assert.Equal((0, 0), (bundle.KalvoDescriptions.Constants.LootLifeTicks, bundle.KalvoDescriptions.Roulettes.Roulettes[0].Items[1].Weight));
        Assert.Equal(Json(build.Battle.Battle), Json(bundle.KalvoDescriptions));
        Assert.Equal(Json(build.Campaign.Descriptions), Json(bundle.ChaptersDescriptions));
        Assert.Equal(build.Campaign.Levels.Keys.Order(), GameLevel.AllIn(bundle.ChaptersDescriptions).Select(level => level.Path).Order());
        Assert.All(build.Campaign.Levels, level => Assert.Equal(Json(level.Value), Json(bundle.LevelPack.Read(level.Key))));
        Assert.Equal(Encoding.UTF8.GetString(shipped.Files[GameDataWriter.Settings]), GameSettingsJson.Write(shipped.Settings));

        static string Json(object? record) => JsonConvert.SerializeObject(record);
    }

    [Fact]
    public void The_version_of_the_settings_changes_with_them_and_with_nothing_else()
    {
        using var content = new ContentFixture();
        content.Replace("battle/chapter-1-enemies.txt", "health …", "health 261");
        Assert.Equal(Shipped.Game.Settings.Version, new Shipped(content).Settings.Version);

        content.Replace("settings/constants.txt", "EnergyMax …", "EnergyMax 1");
        Assert.NotEqual(Shipped.Game.Settings.Version, new Shipped(content).Settings.Version);
    }

    /// <summary>What the first missions don't use yet.</summary>
    [Fact]
    public void A_dungeon_with_turrets_a_swimmer_and_a_wheel_after_its_boss_is_built()
    {
        using var content = new ContentFixture();
        content.Replace("battle/chapter-1-enemies.txt", "Size 0.35, Weight 1\n", "Size 0.35, Weight 1, MoveAbility MoveThroughWater\n");
        content.Append("campaign/heroes.txt", "  1/53 axe-rare:3");
        content.Append("campaign/campaign.txt", """
            dungeon 1/53
              after 1/4, enemies 7, coins 38, xp 15, end wheelwright
              steps S B
              S1 moat
              B kingdrop-court damage 20% health 15%
            """);
        content.Append("rooms/lanternwood.txt", $"""
            room moat
            {string.Join('\n', Enumerable.Repeat("...........", 5))}
            t..~w~.....
            {string.Join('\n', Enumerable.Repeat("...........", 7))}
            .....@.....
            w = plumling carries rare-key in water
            t = turret every 60 at 0 45 shot seed
            """);
        var shipped = new Shipped(content);
        var bundle = shipped.ReadBundle();

        var moat = bundle.LevelPack.Read("Chapter1/Mission53/Stage1/0")!;
        var turret = (ShootingWallDescription)EnemyParamsHelper.Deserialize(typeof(ShootingWallDescription), moat.Enemies![0].Params!)!;
        Assert.Equal((60, 21, "0 45"), (turret.Delay, turret.BulletId, string.Join(' ', turret.ShootDirections!.Select(direction => direction.Degree))));
        Assert.Equal((107, 4.5f, 8.5f, LootType.RareKey), (moat.Enemies[1].Id, moat.Enemies[1].X, moat.Enemies[1].Y, moat.Enemies[1].Extra!.Loots![0].Type));
        Assert.Equal([3, 4, 5], moat.Obstacles!.Select(water => water.X));

        var (boss, court) = (bundle.ChaptersDescriptions.Missions.Single(mission => (int)mission.MissionId == 53).Steps[1],
            bundle.LevelPack.Read("Chapter1/Mission53/Boss/0")!);
        Assert.Equal((0.2f, 0.225f), (boss.DefaultModifier!.IncreaseEnemyHpPercent, boss.DefaultModifier.IncreaseEnemyDamagePercent));
        Assert.Equal((12, 13), (boss.RouletteId, boss.RouletteAdvertisingId));
        Assert.Equal((4, true), (court.Waves![^1].Enemies!.Single().Id, court.Extra!.DoNotSpawnNpcAfterBoss));

        var row = shipped.Settings.GetCampaignDescriptor(1, 53);
        Assert.Equal((Shared.Types.Enums.MissionType.Dungeon, 53, 4, 2), (row.Type, row.Mission, row.OpensAfterMission, row.NumberOfLevels));
    }
}
