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

    /// <summary>Makes the folder of the saved game, into which only its owner can look. One that the options name stays as open as it was.</summary>
    public static void Prepare(Options options)
    {
        const UnixFileMode owner = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
        var folder = PersistentOf(options);
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else if (Directory.CreateDirectory(folder, owner).UnixFileMode != owner && options.DataFolder == null)
            File.SetUnixFileMode(folder, owner);
    }

    internal static void Reset(Options options)
    {
        Data = AppContext.BaseDirectory;
        Streaming = options.ContentFolder ?? Path.Combine(Data, "content");
        Persistent = PersistentOf(options);
        Prepare(options);
    }
}
