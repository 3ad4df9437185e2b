/*
 * Tests the way of game data through Parser, DescriptionsProvider and LevelDescriptionPack: what
 * is written must read back, and damaged input must end in an error with a telling message. A
 * bundle is gzip around a four-byte JSON length, the JSON and the level pack; the helpers Pack and
 * Zip build such bytes by hand, so that a test can claim a wrong length or break a part. The level
 * tests write JSON files with Write into a temporary directory, pack that directory and read
 * levels by path.
 */
using System.IO.Compression;
using System.Text;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Providers;
using Kalvo.Engine.Utils;
using Kalvo.Engine.Utils.Converters;
using Newtonsoft.Json;

namespace Battle.Tests.Data;

/// <summary>
/// xUnit makes a new instance for each test case, so each one gets its own directory and Dispose
/// removes it afterwards, with whatever the test wrote there.
/// </summary>
public sealed class BundleTests : IDisposable
{
    /// <summary>
    /// The smallest pack that is accepted: the letters ldp, the version byte 2 and a two-byte count
    /// of zero entries.
    /// </summary>
    static readonly byte[] emptyPack = "ldp\u0002\0\0"u8.ToArray();

    readonly string directory = Directory.CreateTempSubdirectory("levels").FullName;

    public void Dispose() => Directory.Delete(directory, recursive: true);

    [Fact]
    public void A_bundle_reads_back_what_was_written()
    {
        var descriptions = Bundles.Empty();
        descriptions.Constants.TicksPerSecond = 60;
        descriptions.Constants.PlayerHealth = 0;
        // Both enemies have Id 7 on purpose. The lookups below show what a duplicate does:
        // GetEnemy(7) gives the later record, the Bat with health 3, while Npcs still holds the
        // earlier Angel.
        descriptions.Enemies =
        [
            new() { Id = 7, Type = EnemyType.Angel, Chapter = EnemyChapter.Tutorial | EnemyChapter.Chapter62, NpcType = NpcType.Npc, Size = 0.1f },
            new() { Id = 7, Type = EnemyType.Bat, Levels = [new() { Health = 3 }] },
        ];
        var bundle = Parser.SerializeBundleDescription(new() { KalvoDescriptions = descriptions, ChaptersDescriptions = new(), LevelPack = new(emptyPack) });
        var read = Parser.ToBundleDescription(bundle);

        descriptions.Constants.PlayerHealth = 100; // zeros are not written, so they come back as the default
        Assert.Equal(Parser.Serialize(descriptions), Parser.Serialize(read.KalvoDescriptions));
        Assert.Equal(emptyPack, read.LevelPack.ToBytes());
        Assert.Equal(60, read.KalvoDescriptions.Constants.TicksPerSecond);

        // The provider is built from the descriptions that were read, not from those written, so
        // its lookups also prove the round trip. A missing weapon gives null, but a missing
        // obstacle throws.
        var provider = new DescriptionsProvider(read.KalvoDescriptions);
        Assert.Equal(3, provider.GetEnemy(7)!.GetLevel(0).Health);
        Assert.Equal(EnemyType.Angel, Assert.Single(provider.Npcs).Type);
        Assert.Null(provider.GetWeapon(1));
        Assert.Throws<KeyNotFoundException>(() => provider.GetObstacle(1));
        Assert.Equal(3, DeepClone.Clone(provider).GetEnemy(7)!.GetLevel(0).Health);
    }

    [Fact]
    public void Enumerations_are_written_as_numbers_and_lists_replace_defaults()
    {
        // Crystal is written as its number 8, and Id is left out because it is zero.
        var json = Encoding.UTF8.GetString(Parser.Serialize(new LevelEnemyLootDescription { Type = LootType.Crystal, Id = 0 }));
        Assert.Equal("{\n  \"Type\": 8\n}", json.ReplaceLineEndings("\n"));

        // An untouched ShootingWallDescription already has one direction, as the "{}" case shows.
        // If the list from the JSON were added to it, there would be two and Assert.Single would
        // fail.
        var wall = Parser.Deserialize<ShootingWallDescription>("""{"ShootDirections":[{"Degree":90}]}"""u8.ToArray())!;
        Assert.Equal(90, Assert.Single(wall.ShootDirections!).Degree);
        Assert.Single(Parser.Deserialize<ShootingWallDescription>("{}"u8.ToArray())!.ShootDirections!);
        Assert.Equal("0AFF", Parser.ToBundleHash([10, 255]));
    }

    /// <summary>
    /// Each row holds a name for the failure report, the bundle's bytes and a part of the expected
    /// message. An empty part matches any message, for errors whose wording is left open. The last
    /// two rows are small when zipped but grow large: 65 MiB of zeros, and 1,000,001 opening
    /// braces.
    /// </summary>
    public static TheoryData<string, byte[], string> DamagedBundles => new()
    {
        { "no gzip", [1, 2, 3, 4], "" },
        { "cut in the gzip", Pack(1000, new string(' ', 1000), emptyPack)[..20], "cut short" },
        { "no length", Zip([1, 0]), "cut short" },
        { "negative length", Pack(-1, "{}", emptyPack), "cannot be -1 bytes long" },
        { "huge length", Pack(int.MaxValue, "{}", emptyPack), "cut short" },
        { "empty text", Pack(0, "", emptyPack), "no descriptions" },
        { "null", Pack(4, "null", emptyPack), "no descriptions" },
        { "no JSON", Pack(2, "{]", emptyPack), "" },
        { "a text in place of a number", Pack(-2, """{"KalvoDescriptions":{"Enemies":[{"Id":"many"}]}}""", emptyPack), "Id" },
        { "an endless size", Pack(-2, """{"KalvoDescriptions":{"Constants":{"ObstacleSideSize":Infinity}}}""", emptyPack), "ObstacleSideSize is no number" },
        { "not a number", Pack(-2, """{"KalvoDescriptions":{"Enemies":[{"Size":NaN}]}}""", emptyPack), "Enemies[0].Size is no number" },
        { "deep JSON", Pack(-2, """{"Other":""" + new string('[', 100_000), emptyPack), "MaxDepth" },
        { "no pack", Pack(2, "{}", []), "can not parse level descriptions" },
        { "a pack of another version", Pack(2, "{}", "ldp\u0003\0\0"u8.ToArray()), "can not convert level descriptions with version: 3" },
        { "a pack with too few entries", Pack(2, "{}", "ldp\u0002\u0009\0"u8.ToArray()), "damaged" },
        { "a pack with a huge name", Pack(2, "{}", [.. "ldp\u0002\u0001\0"u8, 0, 0xFF, 0xFF, 0xFF, 0xFF, 0x07, 65]), "damaged" },
        { "an endless pack", Pack(2, "{}", [.. "ldp\u0002\u0001\0"u8, .. Enumerable.Repeat<byte[]>([0, 1, 65, 1, 0], 100_000).SelectMany(x => x)]), "deep" },
        { "a small file that unpacks to a huge one", Pack(2, "{}", new byte[65 << 20]), "unpacks to more" },
        { "a small file of endless records", Pack(-2, new string('{', 1_000_001), emptyPack), "more records" },
    };

    /// <summary>
    /// Building the rows means zipping payloads as large as 65 MiB, so their enumeration is
    /// disabled during test discovery and happens when the theory runs.
    /// </summary>
    [Theory]
    [MemberData(nameof(DamagedBundles), DisableDiscoveryEnumeration = true)]
    public void A_damaged_bundle_ends_in_an_error(string damage, byte[] bundle, string message)
    {
        // ThrowsAny also takes derived types; the next line narrows them to the three families
        // that a caller of ToBundleDescription has to expect.
        var error = Assert.ThrowsAny<Exception>(() => Parser.ToBundleDescription(bundle));
        Assert.True(error is InvalidDataException or ArgumentException or JsonException, $"{damage}: {error}");
        Assert.Contains(message, error.Message);
    }

    [Fact]
    public void Data_without_one_of_its_lists_is_refused()
    {
        // Empty gives valid data, so the Totems alone can cause the error: first as a missing
        // list, then as a list that holds a null.
        var descriptions = Bundles.Empty();
        descriptions.Totems = null!;
        Assert.Contains("Totems", Assert.Throws<ArgumentException>(() => new DescriptionsProvider(descriptions)).Message);
        descriptions.Totems = [null!];
        Assert.Contains("Totems", Assert.Throws<ArgumentException>(() => new DescriptionsProvider(descriptions)).Message);
    }

    [Fact]
    public void Levels_read_back_by_their_paths()
    {
        // The values test the widths of the stored form: 300 needs more than one byte, 100,000
        // more than two, -1 needs a sign, and ß takes two bytes in UTF-8.
        var level = new LevelDescription
        {
            Size = new() { X = 11, Y = 16 },
            Enemies =
            [
                new() { ObjectId = 1, Id = 300, X = 5.5f, MoveRange = new() { From = 1, To = 2, Orientation = Orientation.Horizontal }, Extra = null },
                new() { ObjectId = 2, Params = "{}", Extra = new() { Loots = [new() { Type = LootType.Coins, Count = 9 }] } },
            ],
            Obstacles = [new() { ObjectId = 3, Id = 1, X = 4, Y = 5 }],
            Waves = [new() { SpawnByTimer = true, SpawnDelay = 100_000, Enemies = [new() { Id = -1 }] }],
            Extra = new() { Tag = "straße", CanDamageOnEnemiesEmpty = true },
        };
        Write("Chapter1/Mission1/Stage1/1", new LevelDescription { Size = new() { X = 1 } });
        Write("Chapter1/Mission1/Stage1/2", level);
        var pack = new LevelDescriptionPack(LevelDescriptionPack.Pack(directory));

        // Comparing the JSON of both levels covers their fields at once. The paths that give null
        // are a level that isn't there, a path with an empty part, and one that goes on below a
        // level.
        Assert.Equal(Parser.Serialize(level), Parser.Serialize(pack.Read("Chapter1/Mission1/Stage1/2")!));
        Assert.Equal(1, pack.Read("Chapter1/Mission1/Stage1")!.Size.X); // a directory gives the first level
        Assert.Null(pack.Read("Chapter1/Mission1/Stage1/3"));
        Assert.Null(pack.Read("Chapter1//Mission1"));
        Assert.Null(pack.Read("Chapter1/Mission1/Stage1/2/x"));
    }

    /// <summary>The form of the pack is fixed: other programs may have written it.</summary>
    [Fact]
    public void The_pack_has_its_fixed_form()
    {
        Write("a/1", new LevelDescription { Size = new() { X = 11, Y = 16 }, Obstacles = [new() { ObjectId = 258, Id = 1, X = 4, Y = 5 }], Extra = new() });
        // One entry: the directory a with one child, the level 1. Names have their length in
        // front, counts take two bytes with the low one first, and the zeros at the end belong to
        // the level's entry.
        byte[] tree = [1, 0, 0, 1, (byte)'a', 1, 0, 1, 1, (byte)'1', 0, 0, 0, 0, 0, 0, 0, 0];
        // The object id 258 appears as 2, 1, since 258 = 1 * 256 + 2 and the low byte comes first.
        byte[] record = [11, 16, 0, 1, 2, 1, 1, 0, 4, 5, 0, 1, 0, 0, 0];
        Assert.Equal([.. "ldp\u0002"u8, .. tree, .. record], LevelDescriptionPack.Pack(directory));

        // Version 1 lacks the last byte of the record, the one for CanDamageOnEnemiesEmpty, so the
        // flag reads as false. The same short record under version 2 is refused.
        var older = new LevelDescriptionPack([.. "ldp\u0001"u8, .. tree, .. record[..^1]]);
        Assert.False(older.Read("a/1")!.Extra!.CanDamageOnEnemiesEmpty);
        Assert.Throws<InvalidDataException>(() => new LevelDescriptionPack([.. "ldp\u0002"u8, .. tree, .. record[..^1]]).Read("a/1"));
        // Sets the top bit of the last number in the tree, which points the entry to a place
        // outside the pack.
        tree[^1] = 0x80;
        Assert.Throws<InvalidDataException>(() => new LevelDescriptionPack([.. "ldp\u0002"u8, .. tree, .. record]).Read("a/1"));
    }

    /// <summary>
    /// The limits come from the stored widths: sizes and obstacle places take one byte, 0 to 255,
    /// and an enemy's Id ends at 32767, so 256, -1 and 40000 don't fit.
    /// </summary>
    [Theory]
    [InlineData("""{"Size":{"X":256}}""", "Size.X is 256")]
    [InlineData("""{"Size":{},"Obstacles":[{"X":-1}]}""", "X is -1")]
    [InlineData("""{"Size":{},"Enemies":[{"Id":40000}]}""", "Id is 40000")]
    [InlineData("""{"Size":{},"Enemies":[null]}""", "Enemies")]
    [InlineData("{}", "no size")]
    [InlineData("{", "")]
    [InlineData("", "empty")]
    public void A_level_that_does_not_fit_is_named_with_the_reason(string json, string reason)
    {
        // The text is written directly, because Write could only produce JSON that a
        // LevelDescription can give.
        Directory.CreateDirectory(Path.Combine(directory, "a"));
        File.WriteAllText(Path.Combine(directory, "a", "1.json"), json);

        var error = Assert.Throws<InvalidDataException>(() => LevelDescriptionPack.Pack(directory));
        Assert.StartsWith("Level a/1: ", error.Message);
        Assert.Contains(reason, error.Message);
    }

    /// <summary>
    /// Takes a path as the pack knows it, with slashes and without the extension, and creates the
    /// directories on the way.
    /// </summary>
    void Write(string path, LevelDescription level)
    {
        var file = Path.Combine(directory, path + ".json");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, Parser.Serialize(level));
    }

    /// <param name="length">the length that the bundle claims for its JSON; -2 for the right one</param>
    /// <param name="json">its JSON</param>
    /// <param name="pack">what follows</param>
    static byte[] Pack(int length, string json, byte[] pack) =>
        Zip([.. BitConverter.GetBytes(length == -2 ? Encoding.UTF8.GetByteCount(json) : length), .. Encoding.UTF8.GetBytes(json), .. pack]);

    static byte[] Zip(byte[] payload)
    {
        var target = new MemoryStream();
        // The GZipStream has to be disposed before the bytes are taken, as only then does it write
        // its last block and checksum. It closes the MemoryStream too, but ToArray still works on
        // a closed one.
        using (var gzip = new GZipStream(target, CompressionLevel.Fastest))
            gzip.Write(payload);
        return target.ToArray();
    }
}
