namespace Kalvo.Engine;

[Flags]
public enum EngineEnvironment
{
    /// <summary>The tick limit holds, and an input without a command is an error.</summary>
    Debug = 1,
    Release = 2,

    /// <summary>The world generates outputs.</summary>
    Client = 4,
    Server = 8,

    /// <summary>The configuration replays a recorded run.</summary>
    Snapshot = 16,
}

public static class EngineEnvironmentExtension
{
    public static bool IsDebug(this EngineEnvironment environment) => (environment & EngineEnvironment.Debug) != 0;

    public static bool IsRelease(this EngineEnvironment environment) => (environment & EngineEnvironment.Release) != 0;

    public static bool IsGenerateOutputs(this EngineEnvironment environment) => (environment & EngineEnvironment.Client) != 0;

    public static bool IsSnapshot(this EngineEnvironment environment) => (environment & EngineEnvironment.Snapshot) != 0;
}
