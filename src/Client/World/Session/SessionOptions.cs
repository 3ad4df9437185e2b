using Shared.Types;
using static Game.Sessions.SessionStartController;

namespace Game.Worlds;

public struct SessionUtilityData
{
    public bool DidStartOffline;

    /// <summary>The account whose energy was spent.</summary>
    public ObjectId AccountId;

    /// <summary>The id of the call that asked the server for the battle.</summary>
    public string? CallId;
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
    [Inject] readonly ServerAuthorizationController authorization = null!;

    public SessionStartOptions StartOptions => model.Value?.StartOptions ?? default;
    public SessionUtilityData UtilityData => model.Value?.UtilityData ?? default;

    /// <summary>An earlier version didn't store whose session it was.</summary>
    public bool IsOfThisAccount => UtilityData.AccountId == authorization.AccountId || UtilityData.AccountId == ObjectId.Empty;

    /// <summary>The call for a battle that the server has not answered yet; none when it has.</summary>
    public string? OpenCall => IsOfThisAccount && StartOptions.BattleId == ObjectId.Empty ? UtilityData.CallId : null;

    public void SaveStartOptions(SessionStartOptions options, bool didStartOffline, string? callId = null) => model.Value = new()
    {
        StartOptions = options,
        UtilityData = new() { DidStartOffline = didStartOffline, AccountId = authorization.AccountId, CallId = callId },
    };

    public void Reset() => model.Reset();
}
