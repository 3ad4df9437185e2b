using System.Text.RegularExpressions;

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
    /// <param name="text">"…" stands for any word or number, and a blank for several.</param>
    public int Replace(string file, string text, string by)
    {
        var path = Path.Combine(Folder, file);
        var content = File.ReadAllText(path);
        var pattern = Regex.Replace(Regex.Escape(text).Replace("…", @"[^\s,]+"), @"(?<=\S)(\\ )+", " +");
        var found = Regex.Match(content, pattern);
        Assert.True(found.Success, $"{file} has no \"{text}\" any more; let tests/ContentBuilder.Tests/Mistakes.txt quote what stands there now");
        File.WriteAllText(path, content[..found.Index] + by + content[(found.Index + found.Length)..]);
        return content.AsSpan(0, found.Index).Count('\n') + 1;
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
