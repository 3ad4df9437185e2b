namespace Platform;

public static class Folders
{
    /// <summary>Where the game keeps its files.</summary>
    public static string Persistent { get; private set; } = "";

    /// <summary>Where the program lies.</summary>
    public static string Data { get; private set; } = "";

    /// <summary>The content that comes with the program, as plain files.</summary>
    public static string Streaming { get; private set; } = "";

    /// <summary>Room left where the game keeps its files.</summary>
    public static int FreeMegabytes => (int)Math.Min(int.MaxValue, new DriveInfo(Persistent).AvailableFreeSpace >> 20);

    /// <summary>Where the game will keep its files when it is started with these options.</summary>
    public static string PersistentOf(Options options) => options.DataFolder
        ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Tolvane");

    internal static void Reset(Options options)
    {
        Data = AppContext.BaseDirectory;
        Streaming = options.ContentFolder ?? Path.Combine(Data, "content");
        Persistent = PersistentOf(options);
        Directory.CreateDirectory(Persistent);
    }

    /// <summary>
    /// Writes a file so that it is there whole or not at all: into a temporary file that then takes its place. Only its owner can read it; whoever
    /// knows the device's id, for one, is given its account.
    /// </summary>
    public static void WriteWhole(string path, byte[] data)
    {
        var temporary = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var stream = new FileStream(temporary, options))
        {
            stream.Write(data);
            stream.Flush(flushToDisk: true);
        }

        File.Move(temporary, path, overwrite: true);
    }

    /// <summary>Moves a damaged file out of the way, so that it can still be looked at, and tells in words what became of it.</summary>
    internal static string SetAside(string path)
    {
        var aside = $"{path}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}";
        try
        {
            File.Move(path, aside, overwrite: true);
            return $"the file was set aside as {Path.GetFileName(aside)}";
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return $"the file can't be set aside either ({e.Message})";
        }
    }
}
