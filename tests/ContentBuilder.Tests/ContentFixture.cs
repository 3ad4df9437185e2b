namespace ContentBuilder.Tests;

/// <summary>A copy of the game's content in which a test can spoil one line.</summary>
sealed class ContentFixture : IDisposable
{
    public static readonly string Repository = Find();

    static readonly string original = Path.Combine(Repository, "content");

    public ContentFixture()
    {
        foreach (var file in Directory.EnumerateFiles(original, "*.txt", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(Folder, Path.GetRelativePath(original, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("tolvane-content").FullName;

    /// <summary>Replaces the first occurrence and gives its line; a text that is not there is a mistake of the test.</summary>
    public int Replace(string file, string text, string by)
    {
        var path = Path.Combine(Folder, file);
        var content = File.ReadAllText(path);
        var at = content.IndexOf(text, StringComparison.Ordinal);
        Assert.True(at >= 0, $"{file} has no \"{text}\"");
        File.WriteAllText(path, content[..at] + by + content[(at + text.Length)..]);
        return content.AsSpan(0, at).Count('\n') + 1;
    }

    /// <summary>Adds lines to the end of a file and gives the number of the first.</summary>
    public int Append(string file, string text)
    {
        var path = Path.Combine(Folder, file);
        var line = File.ReadLines(path).Count() + 1;
        File.AppendAllText(path, text + "\n");
        return line;
    }

    static string Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, "Tolvane.slnx")))
                return folder.FullName;
        throw new DirectoryNotFoundException("No content folder above the tests");
    }

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
