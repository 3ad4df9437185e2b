using Shared.Protocol.Identity.Data;
using Shared.Types.Dtos.Profile;

namespace Shared.Protocol.Identity;

/// <summary>Links an outside account to the player's own.</summary>
public abstract class SocialConnectRequest : IRequest<SocialConnectResponse>
{
    /// <summary>Link even when the outside account belongs to another player.</summary>
    public bool Override { get; set; }

    /// <summary>Only tell the status, change nothing.</summary>
    public bool IsCheckOnly { get; set; }
}

[HttpCall(HttpService.Identity, "/social/connect/gamecenter")]
public class GameCenterConnectRequest : SocialConnectRequest
{
    public GameCenterData Data { get; set; }
}

[HttpCall(HttpService.Identity, "/social/connect/googleplay")]
public class GooglePlayConnectRequest : SocialConnectRequest
{
    public GooglePlayData Data { get; set; }
}

[HttpCall(HttpService.Identity, "/social/connect/facebook")]
public class FacebookConnectRequest : SocialConnectRequest
{
    public FacebookData Data { get; set; }
}

[HttpCall(HttpService.Identity, "/social/connect/orvell")]
public class OrvellConnectRequest : SocialConnectRequest
{
    public bool IsRegistered { get; set; }
    public OrvellData Data { get; set; }
}

/// <summary>The account that the outside account belongs to.</summary>
public class SocialConnectResponse
{
    public ConnectStatus Status { get; set; }
    public ObjectId AccountId { get; set; }
    public string? Secret { get; set; }
    public ProfileDto? Profile { get; set; }
    public long AnalyticsId { get; set; }

    /// <summary>That account has a further outside account, so its game can still be reached when it loses this one.</summary>
    public bool HasOtherLink { get; set; }

    /// <summary>An outside account leads to the caller's own game.</summary>
    public bool IsCallerLinked { get; set; }

    public int Gold => Profile?.Gold ?? 0;
    public int Crystal => Profile?.Crystal ?? 0;

    public enum ConnectStatus
    {
        AuthenticationFailed = 0, AlreadyConnected = 1, UsedByAnother = 2, Connected = 3, NotConnected = 4,
    }
}
