using Game.Net;
using Platform;
using Shared.Protocol.Identity;

namespace Game;

public sealed class FacebookSocialPlatform : SocialPlatformProvider
{
    public override SocialPlatformKind SocialPlatformKind => SocialPlatformKind.Facebook;
    public override bool IsLinked => Authorization.FacebookUserId.Current != "";

    public override void Authenticate()
    {
        if (Authenticated)
        {
            Succeed();
            return;
        }

        if (!SignIn.Facebook.IsConfigured)
            SignIn.Facebook.Configure("app events, public_profile, email");
        Log.Write(LogType.Log, "Facebook SDK inited.");
        Await(SignIn.Facebook.Ask(), OnLogin);
    }

    public void LogOut()
    {
        if (!SignIn.Facebook.IsSignedIn && !Authenticated)
            return;

        SignIn.Facebook.SignOut();
        Forget();
    }

    protected override IAsyncResponse<SocialConnectResponse> Connect(bool isCheckOnly) =>
        Send(new FacebookConnectRequest { Data = new() { AccessToken = Token!, FacebookUserId = UserId! } }, isCheckOnly);

    void OnLogin(SignInAnswer answer)
    {
        switch (answer.Outcome)
        {
            case SignInOutcome.Cancelled:
                Cancel();
                break;
            case SignInOutcome.Success:
                Log.Write(LogType.Log, "FacebookSocialPlatform Login successful");
                SignedIn(answer.UserId, answer.Token);
                break;
            default:
                Log.Write(LogType.Error, $"FacebookSocialPlatform Login filed : Error: {answer.Outcome}");
                Fail();
                break;
        }
    }
}
