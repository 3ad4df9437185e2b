using Game.Net;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Platform;
using Shared.Protocol.Identity;

namespace Game;

/// <summary>
/// Offered to authors: the provider for devices with Game Center. Its proof is an identity token, which the device delivers some time after the sign-in.
/// </summary>
public sealed class GameCenterProvider : SocialPlatformProvider, INativeSocialProvider
{
    GameCenterConnectRequest request = new();

    public override SocialPlatformKind SocialPlatformKind => SocialPlatformKind.GameCenter;
    public override bool IsLinked => Authorization.GameCenterUserId.Current != "";

    public override void Authenticate()
    {
        if (Authenticated)
            Succeed();
        else
            Await(SignIn.GameCenter.Ask(), OnLogin);
    }

    /// <summary>Makes the request that later links send. False, and the last one stays, for an error or a text that can't be read.</summary>
    public bool CreateRequest(string? identityToken)
    {
        if (identityToken == null || identityToken.StartsWith("NSError", StringComparison.Ordinal))
        {
            Log.Write(LogType.Log,
                "GameKitWrapper_AccessToken, IOS [[GKLocalPlayer localPlayer] generateIdentityVerificationSignatureWithCompletionHandler] "
                    + $"has ERROR: {identityToken}");
            return false;
        }

        try
        {
            var token = JObject.Parse(identityToken);
            request = new()
            {
                Data = new()
                {
                    UserId = (string?)token["playerID"] ?? "",
                    PublicKeyUrl = (string?)token["publicKeyUrl"] ?? "",
                    Salt = (string?)token["salt"] ?? "",
                    Signature = (string?)token["signature"] ?? "",
                    Timestamp = ulong.TryParse($"{token["timestamp"]}".Trim('"'), out var timestamp) ? timestamp : 0,
                },
            };
            return true;
        }
        catch (Exception e) when (e is JsonException or ArgumentException)
        {
            Log.Write(LogType.Error, $"{nameof(GameCenterProvider)}:{nameof(CreateRequest)}, Exception => {e}");
            return false;
        }
    }

    protected override IAsyncResponse<SocialConnectResponse> Connect(bool isCheckOnly) => Send(request, isCheckOnly);

    void OnLogin(SignInAnswer answer)
    {
        if (answer.Outcome == SignInOutcome.Cancelled)
        {
            Cancel();
            return;
        }

        if (answer.Outcome != SignInOutcome.Success)
        {
            Log.Write(LogType.Error, $"GameCenter authentication failed: {answer.Outcome}");
            Fail();
            return;
        }

        Log.Write(LogType.Log, $"GameCenter successfully logged in. User name {answer.UserName}");
        GameKitTokenReceiver.Init(token =>
        {
            if (CreateRequest(token))
                SignedIn(answer.UserId, "");
            else
                Fail();
        });

        // The stand-in has handed over its proof already; it takes the way that a device's token takes.
        var identity = JsonConvert.SerializeObject(new { playerID = answer.UserId, signature = answer.Token });
        NativeClass.Report(nameof(GameKitTokenReceiver), nameof(GameKitTokenReceiver.ReceiveToken), identity);
    }
}

/// <summary>Offered to authors: the scene object to which the device sends the identity token. It takes one, and goes.</summary>
public sealed class GameKitTokenReceiver : Component
{
    Action<string>? callback;

    public static void Init(Action<string>? callback)
    {
        Scene.Destroy(Scene.Find(nameof(GameKitTokenReceiver)));
        var holder = new SceneObject(nameof(GameKitTokenReceiver));
        holder.Survive();
        holder.Add(new GameKitTokenReceiver { callback = callback });
    }

    public void ReceiveToken(string message)
    {
        callback?.Invoke(message);
        Scene.Destroy(Object);
    }
}
