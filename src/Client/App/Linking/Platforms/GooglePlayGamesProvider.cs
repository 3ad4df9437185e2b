using Game.Net;
using Platform;
using Shared.Protocol.Identity;

namespace Game;

public sealed class GooglePlayGamesProvider : SocialPlatformProvider, INativeSocialProvider
{
    public override SocialPlatformKind SocialPlatformKind => SocialPlatformKind.GooglePlay;
    public override bool IsLinked => Authorization.GooglePlayUserId.Current != "";

    /// <summary>A code serves once, so a player who is signed in already gets a new one first.</summary>
    public override void Authenticate()
    {
        if (Authenticated)
        {
            // After a sign-out in the account overlay the service asks again, and somebody else may answer.
            Await(SignIn.GooglePlay.Renew(), answer => SignedIn(answer.UserId != "" ? answer.UserId : UserId, answer.Token));
            return;
        }

        SignIn.GooglePlay.Configure("server auth code, ID token");
        Await(SignIn.GooglePlay.Ask(), OnLogin);
    }

    protected override IAsyncResponse<SocialConnectResponse> Connect(bool isCheckOnly) =>
        Send(new GooglePlayConnectRequest { Data = new() { Code = Token!, UserId = UserId! } }, isCheckOnly);

    void OnLogin(SignInAnswer answer)
    {
        switch (answer.Outcome)
        {
            case SignInOutcome.Cancelled:
                Cancel();
                break;
            case SignInOutcome.Success:
                Log.Write(LogType.Log, $"GooglePlayGamesProvider : Login successful! userId = {answer.UserId}");
                SignedIn(answer.UserId, answer.Token);
                break;
            default:
                Log.Write(LogType.Warning, "GooglePlayGamesProvider : Failed to sign in with Google Play Games.");
                Fail();
                break;
        }
    }
}
