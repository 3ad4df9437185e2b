using Platform.Models;

namespace Platform;

/// <summary>
/// Reads the texts of the game from content/texts. "languages.txt" names the languages; every other file holds terms, with a column for each
/// language. A file is named after their category; a large category has several files ("Client.txt", "Client.Shop.txt").
/// </summary>
public static class TermReader
{
    const string Folder = "texts/", LanguageFile = "texts/languages.txt", NumbersFile = "TextsWithNumbers.txt";

    static readonly Lazy<(List<TermLanguage>, Dictionary<string, string?[]>)> standard = new(ReadStandard);

    /// <summary>The texts that come with the program.</summary>
    public static (List<TermLanguage> Languages, Dictionary<string, string?[]> Terms) Standard => standard.Value;

    /// <summary>What comes with the program, and the texts into which the content builder has written numbers of the rules.</summary>
    internal static Dictionary<string, string?[]> ReadWithNumbers(string contentFolder)
    {
        var terms = new Dictionary<string, string?[]>(Standard.Terms);
        var path = Path.Combine(contentFolder, NumbersFile);
        if (!File.Exists(path))
            return terms;

        foreach (var (_, cells) in Rows(File.ReadAllText(path)))
            terms[cells[0]] = TextsIn(cells);
        return terms;
    }

    public static List<TermLanguage> ReadLanguages(string file, string text)
    {
        List<TermLanguage> languages = [];
        foreach (var (line, cells) in Rows(text))
            languages.Add(cells.Length >= 3
                ? new(cells[0], cells[1], cells[2], !cells[3..].Contains("off"))
                : throw new ContentFault(file, line, "a language needs a name, a short name and a country"));
        return languages;
    }

    public static void ReadTerms(string file, string text, int languages, Dictionary<string, string?[]> into)
    {
        var category = CategoryOf(file);
        foreach (var (line, cells) in Rows(text))
        {
            if (cells.Length < 2 || cells.Length > languages + 1)
                throw new ContentFault(file, line, $"\"{cells[0]}\" has {cells.Length - 1} texts for {languages} languages");
            if (!into.TryAdd($"{category}/{cells[0]}", TextsIn(cells)))
                throw new ContentFault(file, line, $"\"{cells[0]}\" is there twice");
        }
    }

    public static string CategoryOf(string file) => Path.GetFileName(file).Split('.')[0];

    /// <summary>The rows of a text file with the numbers of their lines; comments and empty lines are left out.</summary>
    public static IEnumerable<(int Line, string[] Cells)> Rows(string text) => text.ReplaceLineEndings("\n").Split('\n')
        .Select((line, i) => (i + 1, Text: line.Trim()))
        .Where(row => row.Text != "" && row.Text[0] != '#')
        .Select(row => (row.Item1, row.Text.Split('|', StringSplitOptions.TrimEntries)));

    static string?[] TextsIn(string[] cells) => [.. cells[1..].Select(cell => cell.Replace("\\n", "\n"))];

    static (List<TermLanguage>, Dictionary<string, string?[]>) ReadStandard()
    {
        var assembly = typeof(TermReader).Assembly;
        string Read(string file)
        {
            using var reader = new StreamReader(assembly.GetManifestResourceStream(file)!);
            return reader.ReadToEnd();
        }

        var languages = ReadLanguages(LanguageFile, Read(LanguageFile));
        Dictionary<string, string?[]> terms = [];
        var files = assembly.GetManifestResourceNames().Where(name => name.StartsWith(Folder, StringComparison.Ordinal) && name != LanguageFile);
        foreach (var file in files.Order())
            ReadTerms(file, Read(file), languages.Count, terms);
        return (languages, terms);
    }
}
