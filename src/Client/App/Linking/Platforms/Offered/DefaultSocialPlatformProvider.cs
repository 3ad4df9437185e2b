using Game.Net;
using Shared.Protocol.Identity;

namespace Game;

/// <summary>Offered to authors: the provider for a device without a game service. There is nothing to link, and no link succeeds.</summary>
public sealed class DefaultSocialPlatformProvider : SocialPlatformProvider, INativeSocialProvider
{
    public override SocialPlatformKind SocialPlatformKind => SocialPlatformKind.GameCenter;
    public override bool IsLinked => true;

    public override void Authenticate() => SignedIn("", "");

    protected override IAsyncResponse<SocialConnectResponse> Connect(bool isCheckOnly)
    {
        var answer = new AsyncResponse<SocialConnectResponse>();
        answer.Resolve(ResponseStatusCode.Ok, default,
            new SocialConnectResponse { Status = SocialConnectResponse.ConnectStatus.AuthenticationFailed }, isNetworkError: false);
        return answer;
    }
}
