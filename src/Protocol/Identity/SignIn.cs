using Shared.Protocol.Identity.Data;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Shared.Protocol.Identity;

/// <summary>What every kind of sign-in sends. A 401 to one of them is final: it starts no further sign-in.</summary>
public abstract class AuthenticationRequest : IRequest<AuthenticationResponse>
{
    public Platform Platform { get; set; }
    public string Version { get; set; }
    public string AdvertisingId { get; set; }
    public Language Localization { get; set; }
    public TimeSpan TimeZoneUtcOffset { get; set; }
    public string? AbTestGroup { get; set; }
}

[HttpCall(HttpService.Identity, "/account/authenticate/guest")]
public class GuestAuthenticationRequest : AuthenticationRequest
{
    public ObjectId AccountId { get; set; }

    /// <summary>What the registration of that account returned.</summary>
    public string Secret { get; set; }

    /// <summary>The device on which the account is played, so that its later registrations can name this game.</summary>
    public string? DeviceId { get; set; }
}

[HttpCall(HttpService.Identity, "/account/authenticate/orvell")]
public class OrvellAuthenticationRequest : AuthenticationRequest
{
    public OrvellData Data { get; set; }
}

[HttpCall(HttpService.Identity, "/account/authenticate/gamecenter")]
public class GameCenterAuthenticationRequest : AuthenticationRequest
{
    public GameCenterData Data { get; set; }
}

[HttpCall(HttpService.Identity, "/account/authenticate/googleplay")]
public class GooglePlayAuthenticationRequest : AuthenticationRequest
{
    public GooglePlayData Data { get; set; }
}

[HttpCall(HttpService.Identity, "/account/authenticate/facebook")]
public class FacebookAuthenticationRequest : AuthenticationRequest
{
    public FacebookData Data { get; set; }
}

public class AuthenticationResponse
{
    public long AnalyticsId { get; set; }
    public ObjectId CharacterId { get; set; }
    public string? GameCenterUserId { get; set; }
    public string? GooglePlayUserId { get; set; }
    public string? FacebookUserId { get; set; }
    public string? OrvellId { get; set; }

    /// <summary>The bearer token of all later calls.</summary>
    public string AccessToken { get; set; }

    public AnalyticsDeltaDto? AnalyticsDelta { get; set; }
    public string? AbTestGroup { get; set; }
    public bool OrvellIdLinkRewardSent { get; set; }
}
