using Platform;
using Platform.Effects;
using Platform.Models;
using Platform.Rooms;

namespace Visual;

/// <summary>Takes over the texts of figures, rooms, effects and sprites as soon as somebody saves them.</summary>
sealed class ContentWatch
{
    static readonly Dictionary<string, Action<string, string>> readers = new()
    {
        ["models"] = ModelBook.Standard.Read,
        ["effects"] = EffectBook.Standard.Read,
        ["interface"] = SpriteBook.Standard.Read,
        ["chapters"] = static (file, text) => RoomStyle.Read(file, text, RoomStyle.Standard),
    };

    /// <summary>The program holds the texts as they were then.</summary>
    static readonly DateTime built = File.GetLastWriteTimeUtc(typeof(ModelBook).Assembly.Location);

    readonly Dictionary<string, DateTime> saved = [];
    readonly string? folder = FindContent();

    public ContentWatch() => ReadChanges();

    /// <summary>True when something was read anew.</summary>
    public bool ReadChanges()
    {
        if (folder == null)
            return false;

        var isChanged = false;
        foreach (var (kind, read) in readers)
            foreach (var path in Directory.EnumerateFiles(folder, "*.txt", SearchOption.AllDirectories).Where(path => Directory.GetParent(path)!.Name == kind))
            {
                var time = File.GetLastWriteTimeUtc(path);
                if (saved.TryGetValue(path, out var known) ? known != time : time > built)
                    isChanged |= Read(path, read);
                saved[path] = time;
            }
        return isChanged;
    }

    static bool Read(string path, Action<string, string> read)
    {
        try
        {
            read($"{Path.GetFileName(Path.GetDirectoryName(path))}/{Path.GetFileName(path)}", File.ReadAllText(path));
            // Figures and sprites are built when they first show; a mistake in one would be told anew in every frame.
            foreach (var name in ModelBook.Standard.Names)
                ModelBook.Standard.Find(name);
            foreach (var name in SpriteBook.Standard.Names)
                SpriteBook.Standard.Find(name);
            return true;
        }
        catch (Exception fault) when (fault is FormatException or ArgumentException or IOException)
        {
            Log.Write(LogType.Warning, fault.Message);
            return false;
        }
    }

    static string? FindContent()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
            if (File.Exists(Path.Combine(at.FullName, "Tolvane.slnx")))
                return Path.Combine(at.FullName, "content");
        return null;
    }
}
