using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Platform;

namespace ContentBuilder.Texts;

/// <summary>Checks the texts that the game reads: every one is there in every language, once, with the same placeholders.</summary>
sealed partial class TextTable(Problems problems)
{
    const string LanguageFile = "content/texts/languages.txt";

    readonly Dictionary<string, Place> places = [];
    readonly List<string> languages = [];
    readonly List<CultureInfo> cultures = [];

    /// <summary>The texts with numbers of the rules, by their full keys.</summary>
    readonly Dictionary<string, string[]> withNumbers = [];

    public int Count => places.Count;

    public bool Has(string key) => places.ContainsKey(key);

    public void Read(List<(string Path, string Name)> files)
    {
        foreach (var (place, cells) in files.Where(file => file.Name == LanguageFile).SelectMany(Rows))
        {
            if (cells.Length < 3)
                throw new ContentException(place, "this language is incomplete; write \"name | short name | country\"");
            languages.Add(cells[0]);
            cultures.Add(CultureInfo.GetCultureInfo(cells[1]));
        }
        if (languages.Count == 0)
            throw new ContentException(new Place(LanguageFile, 1), "there is no language; name them here, one in a line");

        foreach (var (place, cells) in files.Where(file => file.Name != LanguageFile).SelectMany(Rows))
            problems.Try(() => Add($"{TermReader.CategoryOf(place.File)}/{cells[0]}", cells[1..], place));
    }

    /// <summary>The rows whose texts name a number of the rules, with that number written in. The game reads them in place of the authors' rows.</summary>
    public IEnumerable<string> WriteNumbers(KalvoDescriptions battle) => withNumbers.OrderBy(row => row.Key, StringComparer.Ordinal)
        .Select(row => (row.Key, Texts: row.Value.Zip(cultures, (text, culture) => RuleNumbers.Write(text, battle, culture, places[row.Key]))))
        .Select(row => string.Join(" | ", row.Texts.Prepend(row.Key)));

    static IEnumerable<(Place Place, string[] Cells)> Rows((string Path, string Name) file) =>
        TermReader.Rows(File.ReadAllText(file.Path)).Select(row => (new Place(file.Name, row.Line), row.Cells));

    void Add(string key, string[] texts, Place place)
    {
        if (!places.TryAdd(key, place))
            throw Wrong($"is there already ({places[key]}); take one out");
        if (texts.Length != languages.Count)
            throw Wrong($"has {texts.Length} texts; write one for each of {string.Join(", ", languages)}, parted by \"|\"");

        foreach (var (text, language) in texts.Zip(languages))
        {
            if (text == "")
                throw Wrong($"is empty in {language}; write the text");
            if (Placeholders(texts[0]).Except(Placeholders(text)).FirstOrDefault() is { } missing)
                throw Wrong($"lacks {missing} in {language}; put it in");
            if (Placeholders(text).Except(Placeholders(texts[0])).FirstOrDefault() is { } extra)
                throw Wrong($"has {extra} in {language} and not in {languages[0]}; give both the same placeholders");
            if (!CanBeFilled(RuleNumbers.Remove(text)))
                throw Wrong($"has a brace in {language} that the game can't fill; write {{0}}, or the brace twice");
        }

        if (texts.Any(RuleNumbers.AreIn))
            withNumbers[key] = texts;

        ContentException Wrong(string message) => new(place, $"\"{key}\" {message}");
    }

    /// <summary>With their formats: a share that one language shows as a percentage is one in all.</summary>
    static IEnumerable<string> Placeholders(string text) => Placeholder().Matches(text).Select(match => match.Value);

    static bool CanBeFilled(string text)
    {
        try
        {
            CompositeFormat.Parse(text);
            return true;
        }
        catch (FormatException)
        {
            return false;
        }
    }

    [GeneratedRegex(@"\{[^{}]+\}")]
    private static partial Regex Placeholder();
}
