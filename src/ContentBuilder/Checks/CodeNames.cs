using System.Text.RegularExpressions;
using ContentBuilder.Battle;
using ContentBuilder.Reading;

namespace ContentBuilder.Checks;

/// <summary>
/// The game's code asks for much of the content by name. A misspelt name would show only when the thing is to be seen or heard. The names of sprites
/// and sounds are known by their form. Of other names, a mistake is found when nothing uses a thing, and the code asks for nearly the same name.
/// </summary>
sealed partial class CodeNames(string content, string code, Problems problems)
{
    /// <summary>Shorter names resemble each other by chance.</summary>
    const int ShortestName = 4;

    const string Sound = "AudioId.", Texts = "content/texts/";

    /// <summary>Media types of the account service's applications look like sprites.</summary>
    const string MediaTypes = "application/";

    static readonly string[] kinds = ["models", "effects", "interface", "chapters", "sounds"];

    readonly Dictionary<string, Place> given = new() { [$"{Sound}None"] = default };
    readonly Dictionary<string, Place> clips = [], assets = [];
    readonly HashSet<string> usedByContent = [], wordsOfCode = [];

    public void Check()
    {
        foreach (var (path, name) in SourceFiles.In(content, "").Where(file => !file.Name.StartsWith(Texts, StringComparison.Ordinal)))
            ReadContent(name, File.ReadAllLines(path));

        var repository = Path.GetFullPath(Path.Combine(content, ".."));
        var asked = new Dictionary<string, Place>();
        foreach (var path in Directory.EnumerateFiles(code, "*.cs", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            foreach (var (index, line) in File.ReadLines(path).Index())
            {
                wordsOfCode.UnionWith(CodeWords().Matches(line).Select(word => word.Value));
                foreach (Match match in Asked().Matches(line))
                    asked.TryAdd(match.Groups["name"].Value, new Place(Path.GetRelativePath(repository, path).Replace('\\', '/'), index + 1));
            }

        foreach (var slot in ItemSlot.All)
            CheckIcons(slot, asked);

        var unused = given.Keys.Where(name => !usedByContent.Contains(name) && !asked.ContainsKey(name)).ToList();
        var families = given.Keys.Where(name => name.Contains('/')).Select(FamilyOf).Except([MediaTypes]).ToHashSet();
        foreach (var (name, place) in asked.Where(pair => !given.ContainsKey(pair.Key)))
            if (name.Length >= ShortestName && unused.Find(other => IsMisspelt(name, other)) is { } meant)
                problems.Add(given[meant], $"nothing uses \"{meant}\", and the code asks for \"{name}\"; write the same in both");
            else if (families.Contains(FamilyOf(name)) || name.StartsWith(Sound, StringComparison.Ordinal))
                problems.Add(place, $"the content has no \"{name}\"; {Names.Suggestion(name, given.Keys)}");

        // The code puts their names together, as "Comics/{chapter}".
        foreach (var (name, place) in assets)
            if (Array.Find(name.Split('/'), part => !wordsOfCode.Contains(part)) is { } unknown)
                problems.Add(place, $"the code asks for no asset with \"{unknown}\" in its name; write it as the code does");

        foreach (var (name, place) in clips.Where(pair => !usedByContent.Contains(pair.Key) && !wordsOfCode.Contains(pair.Key)))
            problems.Add(place, $"nothing plays the clip \"{name}\"; {Names.Suggestion(name, clips.Keys.Where(wordsOfCode.Contains))}");
    }

    /// <summary>The game puts the names of the items' icons together from their kinds, and doesn't start without one of them.</summary>
    void CheckIcons(ItemSlot slot, Dictionary<string, Place> asked)
    {
        asked.TryAdd($"loot/{slot.Word}", new Place("content/interface/kit.txt", 1));
        var family = $"item/{slot.Word}/";
        var icons = Enum.GetNames(slot.Kind).Skip(1).Select(kind => family + kind.ToLowerInvariant()).ToList();
        var others = given.Keys.Where(name => name.StartsWith(family, StringComparison.Ordinal)).Except(icons).ToList();
        foreach (var icon in icons.Where(icon => !given.ContainsKey(icon)))
        {
            asked.Remove(icon);
            if (others.MinBy(other => Names.Distance(other, icon)) is { } meant)
                problems.Add(given[meant], $"nothing uses \"{meant}\", and the game asks for \"{icon}\"; write the same in both");
            else
                problems.Add(new Place("content/interface/icons.txt", 1), $"there is no sprite \"{icon}\" for that kind of {slot.Word}; draw it here");
        }
    }

    static string FamilyOf(string name) => name[..(name.IndexOf('/') + 1)];

    static bool IsMisspelt(string name, string other) => FamilyOf(name) == FamilyOf(other) && Names.Distance(name, other) == 1;

    void ReadContent(string file, string[] lines)
    {
        var givesNames = kinds.Contains(Path.GetFileName(Path.GetDirectoryName(file)));
        foreach (var (index, line) in lines.Index().Where(row => !row.Item.StartsWith('#')))
        {
            var heading = givesNames ? Heading().Match(line) : Match.Empty;
            if (heading.Success)
            {
                var name = heading.Groups["sound"] is { Success: true, Value: var sound } ? Sound + sound : heading.Groups["name"].Value;
                foreach (var variant in Variants().Match(line) is { Success: true } words ? words.Groups[1].Value.Split(',') : [""])
                    given[name.Replace("$", variant)] = new Place(file, index + 1);
            }
            else if (givesNames && Clip().Match(line) is { Success: true } clip)
            {
                clips.TryAdd(clip.Groups[1].Value, new Place(file, index + 1));
                heading = clip;
            }
            else if (Asset().Match(line) is { Success: true } asset)
            {
                assets.TryAdd(asset.Groups[1].Value, new Place(file, index + 1));
            }
            usedByContent.UnionWith(Words().Matches(line[heading.Length..]).Select(word => word.Value));
        }
    }

    [GeneratedRegex(@"^(?:(?:sprite|model|effect|chapter) (?<name>[\w/$-]+)|(?:sound|song) \d+ (?<sound>\w+))")]
    private static partial Regex Heading();

    [GeneratedRegex(@"^asset (\S+)$")]
    private static partial Regex Asset();

    [GeneratedRegex(@"^ +clip (\w+)")]
    private static partial Regex Clip();

    [GeneratedRegex(@"\w+")]
    private static partial Regex CodeWords();

    [GeneratedRegex(@" for=(\S+)")]
    private static partial Regex Variants();

    [GeneratedRegex(@"[\w/.-]+")]
    private static partial Regex Words();

    [GeneratedRegex("""(?<!\$)"(?<name>[\w/-]*\w)"|(?<name>AudioId\.\w+)""")]
    private static partial Regex Asked();
}
