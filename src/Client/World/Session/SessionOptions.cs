using Game.Sessions;
using static Game.Sessions.SessionStartController;

namespace Game.Worlds;

public struct SessionUtilityData
{
    public bool DidStartOffline;
}

public sealed class SessionOptionsModel : JsonPersistence<SessionOptionsModel.SessionOptions>
{
    public override string PersistenceName => nameof(SessionOptionsModel);

    public sealed class SessionOptions
    {
        public SessionStartOptions StartOptions;
        public SessionUtilityData UtilityData;
    }
}

/// <summary>What the running session was started with.</summary>
public sealed class SessionOptionsController : Controller
{
    [Inject] readonly SessionOptionsModel model = null!;

    public SessionStartOptions StartOptions => model.Value?.StartOptions ?? default;
    public SessionUtilityData UtilityData => model.Value?.UtilityData ?? default;

    public void SaveStartOptions(SessionStartOptions options, bool didStartOffline) =>
        model.Value = new() { StartOptions = options, UtilityData = new() { DidStartOffline = didStartOffline } };

    public void Reset() => model.Reset();
}
