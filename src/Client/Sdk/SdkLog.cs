namespace PellucorSDK;

public interface ILogger
{
    void LogDebug(string message);
    void LogError(string message);
}

/// <summary>The log of one of the SDK's services. It is silent until the game lends it a logger.</summary>
public sealed class SdkLog : ILogger
{
    public static SdkLog RemoteConfigsDebug { get; } = new();
    public static SdkLog OrvellIdDebug { get; } = new();

    public ILogger? Logger { get; set; }
    public bool IsEnabled => Logger != null;

    public void LogDebug(string message) => Logger?.LogDebug(message);
    public void LogError(string message) => Logger?.LogError(message);
}
