using GCIdentityPlugin;
using Platform;

namespace PellucorSDK;

/// <summary>Offered to authors: for devices with Game Center, a proof or the reason why there is none.</summary>
public sealed record GameCenterIdentityResponse(GameCenterSignature? signature, bool isNetworkError, string? error)
{
    public static GameCenterIdentityResponse CreateSuccessfulResponse(GameCenterSignature signature) => new(signature, isNetworkError: false, null);
    public static GameCenterIdentityResponse CreateNetworkErrorResponse(string error) => new(null, isNetworkError: true, error);
    public static GameCenterIdentityResponse CreateErrorResponse(string error) => new(null, isNetworkError: false, error);
}

/// <summary>Offered to authors: takes the identity plugin's messages; each reaches all requests that wait.</summary>
public sealed class GameCenterIdentityReceiver : Component
{
    public event Action<string>? IdentitySuccess;
    public event Action<string>? IdentityError;

    public void OnIdentitySuccess(string identity) => IdentitySuccess?.Invoke(identity);
    public void OnIdentityError(string error) => IdentityError?.Invoke(error);
}

/// <summary>Offered to authors: one signature from the identity plugin.</summary>
public sealed class GameCenterIdentityRequest : Promise<GameCenterIdentityResponse>
{
    public GameCenterIdentityRequest(bool isDeprecated)
    {
        // The answer may come before the call returns.
        var receiver = OrvellIdComponent.GetOrAdd<GameCenterIdentityReceiver>();
        receiver.IdentitySuccess += OnSuccess;
        receiver.IdentityError += OnError;
        Done(_ =>
        {
            receiver.IdentitySuccess -= OnSuccess;
            receiver.IdentityError -= OnError;
        });

        if (isDeprecated)
            GCIdentity.GenerateIdentityDeprecated(receiver.Object.Name);
        else
            GCIdentity.GenerateIdentity(receiver.Object.Name);
    }

    void OnSuccess(string text) => Resolve(GCIdentity.Parse(text) is { } identity
        ? GameCenterIdentityResponse.CreateSuccessfulResponse(new(identity.playerId, identity.publicKey, identity.signature, identity.salt, identity.timestamp))
        : GameCenterIdentityResponse.CreateErrorResponse("The identity can't be read"));

    void OnError(string text)
    {
        SdkLog.OrvellIdDebug.LogDebug($"GCIdentity error = {text}");
        var error = GCIdentityError.Parse(text);
        Resolve(error.IsNetworkError
            ? GameCenterIdentityResponse.CreateNetworkErrorResponse(error.description)
            : GameCenterIdentityResponse.CreateErrorResponse(error.description));
    }
}
