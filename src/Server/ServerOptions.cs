using Server.Jobs;
using Shared.Protocol;

namespace Server;

/// <summary>What a server needs to know before it starts.</summary>
public sealed record ServerOptions
{
    public static string ShippedSettings => Path.Combine(AppContext.BaseDirectory, "content", "GameSettings", "GameSettings.json");
    public static string ShippedBundle => Path.Combine(AppContext.BaseDirectory, "content", "BundleDescriptions.bytes");

    /// <summary>Always on the loopback address. When another program has it, and for 0, the server takes any free port.</summary>
    public int Port { get; init; } = LocalHost.Port;

    /// <summary>Where accounts live: the database, its last good copy, the key of the secrets and the switches.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The settings document; by default the one beside the program.</summary>
    public string SettingsPath { get; init; } = ShippedSettings;

    /// <summary>The game-data bundle; by default the one beside the program.</summary>
    public string BundlePath { get; init; } = ShippedBundle;

    /// <summary>The key with which the stand-in store signs; by default the game's own, which lies beside the data folder.</summary>
    public string StoreKeyPath
    {
        get => field ?? Path.GetFullPath(Path.Combine(DataFolder, "..", "store.key"));
        init;
    }

    /// <summary>Where the bundles of music, comics and chapters lie.</summary>
    public string AssetBundlesFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "bundles");

    /// <summary>The machine's clock, unless a test steps the time by itself.</summary>
    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>Receives one line for each thing worth knowing, on any thread; never a secret.</summary>
    public Action<string> Log { get; init; } = _ => { };

    /// <summary>Receives what the player must be told, such as a damaged database, on any thread. The log has it too, in more detail.</summary>
    public Action<ServerReport> Warn { get; init; } = _ => { };

    /// <summary>Receives what the start has to wait for, on any thread.</summary>
    public Action<ServerReport> Delayed { get; init; } = _ => { };

    /// <summary>Ends a start that waits.</summary>
    public CancellationToken Ending { get; init; }

    /// <summary>Makes the data folder, into which only its owner can look.</summary>
    internal string PrepareDataFolder()
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(DataFolder);
        else
            Directory.CreateDirectory(DataFolder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        return DataFolder;
    }

    internal IReadOnlyList<ITimedJob> TimedJobs { get; init; } = JobRunner.All;
}
