namespace Shared.Protocol;

/// <summary>What the server tells beside the body of a successful answer.</summary>
public static class ServerHeaders
{
    /// <summary>The server's clock: UTC, in ticks of 100 nanoseconds since the year 1.</summary>
    public const string Time = "X-Server-Ticks-Utc";

    /// <summary>Seconds until maintenance begins; an answer without it ends the announcement.</summary>
    public const string Maintenance = "X-Server-Maintenance-Timer";
}
