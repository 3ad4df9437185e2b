using Platform.Effects;
using Platform.Rooms;

namespace Platform.Models;

/// <summary>
/// The texts of sprites, figures, effects and rooms, and the blocks that they consist of. Most are part of
/// the program; the rest come in bundles.
/// </summary>
static class ContentTexts
{
    /// <summary>Tools and tests that run without the game name the bundles' sources under this key of their runtime settings.</summary>
    const string BundleSourcesKey = "Tolvane.BundleSources";

    /// <summary>The folders whose texts go into the standard books, in the order in which they use each other.</summary>
    static readonly (string Folder, Action<string, string> Read)[] books =
    [
        ("interface", static (file, text) => SpriteBook.Standard.Read(file, text)),
        ("models", static (file, text) => ModelBook.Standard.Read(file, text)),
        ("effects", static (file, text) => EffectBook.Standard.Read(file, text)),
        ("chapters", static (file, text) => RoomStyle.Read(file, text, RoomStyle.Standard)),
    ];

    static readonly HashSet<string> readFromBundles = [];

    static string? BundleSources => AppContext.GetData(BundleSourcesKey) as string;

    /// <summary>The files of a folder that are there from the start, in the order of their names.</summary>
    public static IEnumerable<(string File, string Text)> In(string folder)
    {
        var assembly = typeof(ContentTexts).Assembly;
        var files = assembly.GetManifestResourceNames().Where(name => name.StartsWith($"{folder}/", StringComparison.Ordinal));
        foreach (var file in files.Order(StringComparer.Ordinal))
        {
            using var reader = new StreamReader(assembly.GetManifestResourceStream(file)!);
            yield return (file, reader.ReadToEnd());
        }

        if (BundleSources is not { } root)
            yield break;

        var folders = Directory.GetDirectories(root).Select(bundle => Path.Combine(bundle, folder)).Where(Directory.Exists);
        foreach (var path in folders.SelectMany(path => Directory.GetFiles(path, "*.txt")).Order(StringComparer.Ordinal))
            yield return (Path.GetRelativePath(Path.GetDirectoryName(root)!, path).Replace('\\', '/'), File.ReadAllText(path));
    }

    /// <summary>Adds the texts of a bundle to the standard books, where they stay: they are small, and what was built of them may still show.</summary>
    public static void ReadBundle(IEnumerable<string> files, Func<string, string> textOf)
    {
        if (BundleSources != null)
            return;

        foreach (var (folder, read) in books)
            foreach (var file in files.Where(file => file.StartsWith($"{folder}/", StringComparison.Ordinal)).Order(StringComparer.Ordinal))
            {
                var text = textOf(file);
                if (!readFromBundles.Contains(text))
                    read(file, text);
                readFromBundles.Add(text);
            }
    }

    /// <summary>Each heading that begins with the word, which is taken from it, and the indented lines below it.</summary>
    public static List<(ScriptLine Heading, List<ScriptLine> Lines)> Blocks(string file, string text, string word)
    {
        var blocks = new List<(ScriptLine Heading, List<ScriptLine> Lines)>();
        foreach (var line in ScriptLine.Split(file, text))
            if (!line.IsIndented)
                blocks.Add(line.Take(word) ? (line, []) : throw line.Error($"'{line.Peek}' begins no {word}"));
            else if (blocks.Count == 0)
                throw line.Error($"this line belongs to no {word}");
            else
                blocks[^1].Lines.Add(line);
        return blocks;
    }
}
