using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Platform;

namespace Client.Tests.App;

/// <summary>
/// Texts with a property of their own can't be missing: they would not compile. These tests look after the others, which code asks for by their
/// key. Keys that are put together at run time are listed in content/keys, where the build wants a text for each.
/// </summary>
public partial class TextTests
{
    [Fact]
    public void Every_key_in_the_code_has_its_text()
    {
        var terms = TermReader.Standard.Terms.Keys.ToHashSet();
        var listed = Directory.EnumerateFiles(Folder("content/keys"), "*.txt")
            .SelectMany(file => TermReader.Rows(File.ReadAllText(file).Replace('|', ',')))
            .SelectMany(row => Samples(row.Cells[0]))
            .ToList();
        var keys = Directory.EnumerateFiles(Folder("src/Client"), "*.cs", SearchOption.AllDirectories)
            .Where(file => !file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}"))
            .SelectMany(file => KeysIn(File.ReadAllText(file)).Select(key => (Key: key, File: Path.GetFileName(file))))
            .ToList();

        var lacking = keys.FindAll(use =>
            !(use.Key.Contains('*') ? listed.Exists(sample => Fits(sample, use.Key)) : terms.Any(term => Fits(term, use.Key))));

        Assert.True(keys.Count > 10);
        Assert.Empty(lacking);
    }

    [Fact]
    public void Every_language_has_the_name_by_which_the_server_knows_it() =>
        Assert.All(TermReader.Standard.Languages, language => Assert.Contains(language.Name, Enum.GetNames<Language>()));

    [Theory]
    [InlineData("""Get("Level_Short")""", "Level_Short")]
    [InlineData("""Get($"Weapon{weapon.Type}_Name")""", "Weapon*_Name")]
    [InlineData("""Get("clans_" + rank.ToString().ToLower())""", "clans_*")]
    [InlineData("""Get(slot == null ? "InventoryTabAllItems" : slot.Type.ToString()) + Get(mail.TitleKey)""", "InventoryTabAllItems")]
    public void Keys_are_found_however_code_writes_them(string code, string key) =>
        Assert.Equal([key], KeysIn(code.Replace("Get(", "ScriptLocalization.Get(")));

    /// <summary>The keys that code asks for, with a star for what is known only at run time.</summary>
    static IEnumerable<string> KeysIn(string code) => Lookup().Matches(code)
        .SelectMany(match => Alternative().Split(match.Groups["key"].Value))
        .Select(part => Stars().Replace(Piece().Replace(part, piece => piece.Groups[1].Success ? Hole().Replace(piece.Groups[1].Value, "*") : "*"), "*"))
        .Where(key => key != "*");

    /// <summary>All that a line of content/keys stands for; the members of an enumeration are not told apart.</summary>
    static IEnumerable<string> Samples(string pattern)
    {
        var hole = Hole().Match(pattern);
        return hole.Success
            ? hole.Value[1..^1].Split(',').SelectMany(choice => Samples(pattern[..hole.Index] + choice + pattern[(hole.Index + hole.Length)..]))
            : [pattern];
    }

    static bool Fits(string term, string key) => Regex.IsMatch(term, $"(^|/){Regex.Escape(key).Replace("\\*", ".+")}$");

    static string Folder(string path, [CallerFilePath] string file = "") => Path.Combine(Path.GetDirectoryName(file)!, "../../..", path);

    [GeneratedRegex("""ScriptLocalization\.Get\((?<key>(?>[^()]+|(?<open>\()|(?<-open>\)))*(?(open)(?!)))\)""")]
    private static partial Regex Lookup();

    [GeneratedRegex("""\s[?:]\s""")]
    private static partial Regex Alternative();

    [GeneratedRegex("""\$?"([^"]*)"|[^"$]+""")]
    private static partial Regex Piece();

    [GeneratedRegex(@"\{[^}]*\}")]
    private static partial Regex Hole();

    [GeneratedRegex(@"\*+")]
    private static partial Regex Stars();
}
