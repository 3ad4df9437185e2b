namespace Platform;

/// <summary>What is settled before the first frame.</summary>
public record Options
{
    /// <summary>Where stored data goes; by default a folder of the user's.</summary>
    public string? DataFolder { get; init; }

    /// <summary>Where resources are read from; by default "content" beside the program.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>The key of the stand-ins, from which receipts and sign-ins are made; by default "store.key" in the data folder.</summary>
    public string? StoreKeyFile { get; init; }

    public DeviceKind Device { get; init; } = DeviceKind.Android;

    /// <summary>The device's language by its short name, such as "en". The game begins in it if it is translated.</summary>
    public string? Language { get; init; }

    /// <summary>Whether the game passes for a developer's build: it logs everything and offers its tools.</summary>
    public bool DebugBuild { get; init; }

    /// <summary>The window's size in pixels at the start.</summary>
    public int Width { get; init; } = 540;
    public int Height { get; init; } = 960;

    /// <summary>Answers web calls in place of the network; null from it means that no answer came.</summary>
    public Func<WebCall, WebAnswer?>? Web { get; init; }

    /// <summary>When false, a web call waits for its answer for ever: for tests, whose server may be slow on a busy machine, but is never gone.</summary>
    public bool WebTimesOut { get; init; } = true;

    /// <summary>How many frames after its arrival an answer from the network is taken: for tests of a slow one.</summary>
    public Func<int>? FramesToAnswer { get; init; }

    /// <summary>The device's time at the start, as long as the loop is stepped by hand.</summary>
    public DateTime? Utc { get; init; }

    /// <summary>Makes <see cref="GameplayRandom"/> repeat itself from run to run.</summary>
    public int? Seed { get; init; }
}
