using Shared.Protocol;

namespace Server;

/// <summary>What the player must hear: a text of the game, and what is filled into it.</summary>
public sealed class ServerReport
{
    internal ServerReport(ServerNews news, params object[] values) => (News, Values) = (news, values);

    public string Term => $"Server/{News}";
    public object[] Values { get; }

    internal ServerNews News { get; }

    /// <summary>For a console, which has none of the game's texts.</summary>
    public override string ToString() => string.Join(' ', [News, .. Values]);
}
