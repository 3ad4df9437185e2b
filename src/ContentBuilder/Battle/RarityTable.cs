using ContentBuilder.Reading;

namespace ContentBuilder.Battle;

/// <summary>The columns of rarities: how many levels an item has, how much it grows with each, and with which values it begins.</summary>
sealed class RarityTable
{
    /// <summary>Items exist in the first four of the six rarities.</summary>
    public const int Sold = 4;

    readonly Dictionary<string, double[]> rows = [];
    Place place;

    public int Count => Row("levels").Length;

    public void Read(SourceLine line)
    {
        place = line.Place;
        foreach (var row in line.Below)
            rows[row.Words[0]] = [.. row.Words.Skip(1).Select(word => Values.Number(word, row.Place))];
    }

    public int Levels(int rarity) => (int)Row("levels")[rarity];

    public double Plain(string name, int rarity) => Row(name)[rarity];

    /// <summary>A value at a level, which counts from 0: it grows by the rarity's share with each level and is cut to a whole number.</summary>
    public int Value(string name, int rarity, int level) => (int)(Row(name)[rarity] * Math.Pow(1 + Row("growth")[rarity], level));

    double[] Row(string name) => rows.GetValueOrDefault(name) ?? throw new ContentException(place, $"the rarities lack the row \"{name}\"");
}
