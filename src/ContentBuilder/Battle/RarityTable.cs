using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.Weapons;

namespace ContentBuilder.Battle;

/// <summary>The columns of rarities: how many levels an item has, how much it grows with each, and with which values it begins.</summary>
sealed class RarityTable
{
    /// <summary>The battle has damage tables for six rarities; items exist in the first four.</summary>
    public const int All = 6, Sold = 4;

    const int MostLevels = 100;

    static readonly string[] rowsOfAll = ["levels", "growth", "weapon", "pet-damage"];
    static readonly string[] rowsOfSold = ["armor", "totem", "pet", "power", "upgrade", "upgrade-growth"];

    /// <summary>The rows in which a better rarity must bring more.</summary>
    static readonly string[] rising = ["weapon", "armor", "totem", "pet", "power", "upgrade"];

    readonly Dictionary<string, double[]> rows = [];

    public RarityTable(SourceLine line)
    {
        var columns = ForEachRarity(rarity => $"{(RarityKind)rarity}");
        if (!line.Words.Skip(1).SequenceEqual(columns))
            throw line.Wrong($"the columns are fixed; write {string.Join(' ', columns)}");

        var written = new NamedRows(line, line.Words.Length, [.. rowsOfAll, .. rowsOfSold]);
        foreach (var row in rowsOfAll.Concat(rowsOfSold).Select(name => written[name]))
        {
            var values = rows[row.Name] = row.Numbers(rowsOfAll.Contains(row.Name) ? All : Sold);
            for (var rarity = 0; rarity < values.Length; rarity++)
                if (Mistake(row.Name, values, rarity) is { } mistake)
                    throw row.Wrong($"{row.Name} of {(RarityKind)rarity} {mistake}");
        }
    }

    public int Levels(int rarity) => (int)rows["levels"][rarity];

    public double Plain(string row, int rarity) => rows[row][rarity];

    /// <summary>A value at a level, which counts from 0: it grows by the rarity's share with each level and is cut to a whole number.</summary>
    public int Value(string row, int rarity, int level) => (int)Curve.Grow(Plain(row, rarity), Plain("growth", rarity), level);

    /// <summary>What it costs to raise a weapon from a level, which counts from 0, before it is rounded.</summary>
    public decimal UpgradePrice(int rarity, int level) => Curve.Grow(Plain("upgrade", rarity), Plain("upgrade-growth", rarity), level);

    public WeaponAttackDescription[] WeaponAttacks() => ForEachRarity(rarity => new WeaponAttackDescription
    {
        Rarity = (RarityKind)rarity,
        Levels = [.. WeaponValues(rarity).Select(value => new WeaponAttackLevelDescription { BaseDps = value })],
    });

    public PetDPSDescription[] PetAttacks() => ForEachRarity(rarity => new PetDPSDescription
    {
        Rarity = (RarityKind)rarity,
        Levels = [.. WeaponValues(rarity).Select(value => new PetDPSLevelDescription { BaseDps = Curve.Part(Plain("pet-damage", rarity), value) })],
    });

    IEnumerable<int> WeaponValues(int rarity) => Enumerable.Range(0, Levels(rarity)).Select(level => Value("weapon", rarity, level));

    static T[] ForEachRarity<T>(Func<int, T> make) => [.. Enumerable.Range(0, All).Select(make)];

    static string? Mistake(string row, double[] values, int rarity) => values[rarity] switch
    {
        var count when row == "levels" && (count is < 1 or > MostLevels || !double.IsInteger(count)) => $"is no count; write 1 to {MostLevels}",
        < 0 when row.EndsWith("growth", StringComparison.Ordinal) => "lets values fall from level to level; write a share of 0 or more",
        > 1 when row.EndsWith("growth", StringComparison.Ordinal) => "more than doubles with each level; write a share, like 8%",
        <= 0 when !row.EndsWith("growth", StringComparison.Ordinal) => "is worth nothing; write more than 0",
        var value when rarity > 0 && rising.Contains(row) && value < values[rarity - 1] => $"is below that of {(RarityKind)(rarity - 1)}; let the row rise",
        _ => null,
    };
}
