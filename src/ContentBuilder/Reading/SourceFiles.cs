namespace ContentBuilder.Reading;

/// <summary>The text files of one part of the content, with the names that messages give them.</summary>
static class SourceFiles
{
    public static IEnumerable<(string Path, string Name)> In(string content, string part)
    {
        var at = Path.Combine(content, part);
        return Directory.Exists(at)
            ? Directory.EnumerateFiles(at, "*.txt", SearchOption.AllDirectories).Order(StringComparer.Ordinal).Select(path => (path, $"content/{Path.GetRelativePath(content, path).Replace('\\', '/')}"))
            : [];
    }
}
