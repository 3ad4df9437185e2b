using Kalvo.Engine.Utils;
using Settings.Game.Entity;
using Shared.Json;

namespace ContentBuilder.Tests;

public sealed class ContentBuildTests
{
    [Fact]
    public void The_content_is_sound_and_gives_the_same_files_each_time()
    {
        using var content = new ContentFixture();
        var (first, second) = (Path.Combine(content.Folder, "first"), Path.Combine(content.Folder, "second"));
        foreach (var output in new[] { first, second })
        {
            var build = new ContentBuild(content.Folder);
            Assert.Empty(build.Problems.Lines);
            GameDataWriter.Write(build, output);
        }

        foreach (var file in Directory.EnumerateFiles(first))
            Assert.Equal(File.ReadAllBytes(file), File.ReadAllBytes(Path.Combine(second, Path.GetFileName(file))));
    }

    [Fact]
    public void What_is_written_reads_back()
    {
        using var content = new ContentFixture();
        var build = new ContentBuild(content.Folder);
        var output = Path.Combine(content.Folder, "output");
        GameDataWriter.Write(build, output);

        var bundle = Parser.ToBundleDescription(File.ReadAllBytes(Path.Combine(output, GameDataWriter.Bundle)));
        Assert.Equal(0.25f, bundle.KalvoDescriptions!.Constants!.PlayerMajorAttackBoostPercent);
        foreach (var mission in bundle.ChaptersDescriptions!.Missions.Concat(bundle.ChaptersDescriptions.Tutorials))
            foreach (var step in mission.Steps)
                for (var level = step.LevelsDescription[0].Begin; level <= step.LevelsDescription[0].End; level++)
                    Assert.NotNull(bundle.LevelPack.Read($"{mission.ChapterId}/{mission.MissionId}/{step.Category}/{level}"));

        var settings = GameSettingsJson.Read(File.ReadAllText(Path.Combine(output, GameDataWriter.Settings)));
        Assert.All(settings.Items, item => Assert.Contains(bundle.KalvoDescriptions.Weapons.Select(weapon => weapon.Id), id => item is not WeaponDescriptor || id == item.ClientId));
        Assert.All(settings.Bundles, row => Assert.Contains(settings.Loots, loot => loot.Tier == row.LootTier));
    }

    /// <summary>One spoiled line each, and what the builder says about it.</summary>
    [Theory]
    [InlineData("battle/chapter-1-enemies.txt", "shoot seed", "shoot sead", "no bullet \"sead\"; did you mean \"seed\"?")]
    [InlineData("battle/chapter-1-enemies.txt", "enemy 104", "enemy 103", "id 103 is also \"duskwing\"")]
    [InlineData("battle/chapter-1-enemies.txt", "    otherwise rest\n", "", "has no way on when it fails; add \"else …\"")]
    [InlineData("battle/chapter-1-enemies.txt", "      wait 25, again\n", "      again\n", "")]
    [InlineData("battle/chapter-1-enemies.txt", "prepare 25 at Target", "prepare 9 at Target", "18 at least")]
    [InlineData("battle/chapter-1-enemies.txt", "after 44", "after 12", "an area needs 30")]
    [InlineData("battle/chapter-1-enemies.txt", "contact off, wait 20, contact on", "wait 20", "begin with \"contact off, wait 20, contact on\"")]
    [InlineData("battle/characters.txt", "IgnoreToTarget, ", "", "keeps the door shut")]
    [InlineData("battle/items.txt", "growth        8%", "growth        x%", "\"x%\" is no number")]
    [InlineData("battle/items.txt", "IncreaseCriticalDamagePercent 0.2", "IncreaseCriticalDamagPercent 0.2", "did you mean \"IncreaseCriticalDamagePercent\"?")]
    [InlineData("battle/perks.txt", "StrongHeart 2", "IncreaseCoins", "has no effect")]
    [InlineData("rooms/lanternwood.txt", "room lantern-02\n...........\n...........", "room lantern-02\n...........\n....###....", "need columns 5 to 7")]
    [InlineData("rooms/lanternwood.txt", "..m.....m..", "..m.....m.", "this row is 10 wide")]
    [InlineData("rooms/lanternwood.txt", "..m.....m..\n...........\n...........\n.....m.....", "..m.....m..\n...........\n....###....\n....#m#....\n....###....", "nobody can hit plumdrop")]
    [InlineData("campaign/campaign.txt", "after 1/1,", "after 1/5,", "opens after itself")]
    [InlineData("campaign/campaign.txt", "lantern-24", "lantern-42", "no room \"lantern-42\"")]
    [InlineData("settings/constants.txt", "InitialGold 600", "InitialGold 300", "raise InitialGold")]
    [InlineData("settings/constants.txt", "MailNewExpiration 30d, ", "", "constants without a value: MailNewExpiration")]
    [InlineData("settings/shop.txt", "\"400 gold\"", "\"400 goold\"", "is no reward")]
    [InlineData("settings/days.txt", "CompletedDailyQuests 5 ", "CompletedDailyQuests 6 ", "no text \"daily_tasks_CompletedDailyQuests6\"")]
    [InlineData("texts/Client.txt", " | только что", "", "1 texts for 2 languages")]
    public void A_mistake_is_answered_with_file_line_and_what_to_do(string file, string text, string by, string message)
    {
        using var content = new ContentFixture();
        content.Replace(file, text, by);

        var lines = new ContentBuild(content.Folder).Problems.Lines.ToList();

        if (message == "") Assert.Empty(lines);
        else Assert.Contains(lines, line => line.Contains(message) && System.Text.RegularExpressions.Regex.IsMatch(line, @"^content/[\w./-]+:\d+: "));
    }
}
