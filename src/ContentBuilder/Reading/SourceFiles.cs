namespace ContentBuilder.Reading;

/// <summary>The text files of one part of the content, with the names that messages give them.</summary>
static class SourceFiles
{
    public static IEnumerable<(string Path, string Name)> In(string content, string part)
    {
        var at = Path.Combine(content, part);
        if (!Directory.Exists(at))
            return [];

        // Sorted by the shown names, which are the same on every system.
        return Directory.EnumerateFiles(at, "*.txt", SearchOption.AllDirectories)
            .Select(path => (Path: path, Name: $"content/{Path.GetRelativePath(content, path).Replace('\\', '/')}"))
            .OrderBy(file => file.Name, StringComparer.Ordinal);
    }
}
