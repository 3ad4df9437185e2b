namespace Platform.Models;

/// <summary>The text files of content/ that are part of the program, and the blocks that they consist of.</summary>
static class ContentTexts
{
    /// <summary>The files of a folder, in the order of their names.</summary>
    public static IEnumerable<(string File, string Text)> In(string folder)
    {
        var assembly = typeof(ContentTexts).Assembly;
        var files = assembly.GetManifestResourceNames().Where(name => name.StartsWith($"{folder}/", StringComparison.Ordinal));
        foreach (var file in files.Order(StringComparer.Ordinal))
        {
            using var reader = new StreamReader(assembly.GetManifestResourceStream(file)!);
            yield return (file, reader.ReadToEnd());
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
