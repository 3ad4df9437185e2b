using ContentBuilder.Reading;

namespace ContentBuilder.Settings;

/// <summary>The numbers behind prices and rewards that are computed: "level-xp 8 30" and the like, one row for each curve.</summary>
sealed class Economy(SourceLine line)
{
    readonly Dictionary<string, Setting> rows = Setting.Of(line, 1).ToDictionary(setting => setting.Name);

    public Place Place => line.Place;

    public double[] Numbers(string name, int count)
    {
        var row = Row(name);
        return row.Words.Length == count ? [.. row.Words.Select(word => Values.Number(word, row.Place))] : throw new ContentException(row.Place, $"{name} takes {count} numbers, not {row.Words.Length}");
    }

    public double Number(string name) => Numbers(name, 1)[0];

    public string Text(string name) => Row(name).Word;

    public Place PlaceOf(string name) => Row(name).Place;

    Setting Row(string name) => rows.TryGetValue(name, out var row) ? row : throw line.Wrong($"the economy lacks \"{name}\"");
}
