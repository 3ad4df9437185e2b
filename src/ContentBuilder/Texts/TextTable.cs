using System.Text.RegularExpressions;
using ContentBuilder.Reading;
using Platform;

namespace ContentBuilder.Texts;

/// <summary>Checks the texts that the game reads: every one is there in every language, once, with the same placeholders.</summary>
sealed partial class TextTable(Problems problems)
{
    const string LanguageFile = "languages.txt";

    readonly Dictionary<string, Place> places = [];
    List<TermLanguage> languages = [];

    public int Count => places.Count;

    public bool Has(string key) => places.ContainsKey(key);

    public void Read(IReadOnlyList<(string Path, string Name)> files)
    {
        foreach (var (path, name) in files.Where(file => Path.GetFileName(file.Path) == LanguageFile)) languages = TermReader.ReadLanguages(name, File.ReadAllText(path));
        foreach (var (path, name) in files.Where(file => Path.GetFileName(file.Path) != LanguageFile))
            foreach (var (line, cells) in TermReader.Rows(File.ReadAllText(path)))
                problems.Try(() => Check($"{TermReader.CategoryOf(path)}/{cells[0]}", cells[1..], new Place(name, line)));
    }

    void Check(string key, string[] texts, Place place)
    {
        if (texts.Length != languages.Count) throw new ContentException(place, $"\"{key}\": {texts.Length} texts for {languages.Count} languages ({string.Join(", ", languages.Select(language => language.Name))})");
        if (!places.TryAdd(key, place)) throw new ContentException(place, $"\"{key}\" is there already ({places[key].File}, line {places[key].Line})");

        for (var i = 0; i < texts.Length; i++)
        {
            if (texts[i] == "") throw new ContentException(place, $"\"{key}\": the {languages[i].Name} text is empty");
            var missing = Placeholders(texts[0]).Except(Placeholders(texts[i])).ToList();
            if (missing.Count > 0) throw new ContentException(place, $"\"{key}\": {languages[i].Name} lacks {string.Join(", ", missing)}");
        }
    }

    static IEnumerable<string> Placeholders(string text) => Placeholder().Matches(text).Select(match => match.Groups[1].Value + "}").Distinct();

    [GeneratedRegex(@"(\{\d+)[^}]*\}")]
    private static partial Regex Placeholder();
}
