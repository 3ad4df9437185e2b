using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Utils;
using Settings.Game;
using Shared.Json;

namespace ContentBuilder.Tests;

/// <summary>What the builder makes of a content folder, read back from its files as the game reads them.</summary>
sealed class Shipped
{
    static readonly Lazy<Shipped> game = new(() =>
    {
        using var content = new ContentFixture();
        return new Shipped(content);
    });

    public Shipped(ContentFixture content)
    {
        Build = new ContentBuild(content.Folder);
        Assert.Empty(Build.Problems.Lines);

        var output = Path.Combine(content.Folder, "output");
        GameDataWriter.Write(Build, output);
        Files = Directory.EnumerateFiles(output, "*", SearchOption.AllDirectories)
            .ToDictionary(file => Path.GetRelativePath(output, file).Replace('\\', '/'), File.ReadAllBytes);
        Settings = GameSettingsJson.Read(File.ReadAllText(Path.Combine(output, GameDataWriter.Settings)));
    }

    /// <summary>The game's own content, built once for all tests.</summary>
    public static Shipped Game => game.Value;

    public ContentBuild Build { get; }
    public Dictionary<string, byte[]> Files { get; }
    public GameSettings Settings { get; }

    /// <summary>A bundle of its own for each caller: a level pack has one reader, and building graphs sorts them in place.</summary>
    public BundleDescription ReadBundle() => Parser.ToBundleDescription(Files[GameDataWriter.Bundle]);
}
