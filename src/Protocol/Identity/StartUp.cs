using Shared.Protocol.Identity.Data;
using Shared.Types.Enums;

namespace Shared.Protocol.Identity;

/// <summary>The first call of all: where everything is, and whether this client may go on.</summary>
[HttpCall(HttpService.Identity, "/startup/metadata")]
public class MetadataRequest : IRequest<MetadataResponse>
{
    public Platform Platform { get; set; }
    public string Version { get; set; }
    public string? AbTestId { get; set; }
}

public class MetadataResponse
{
    /// <summary>Base address of all later calls, without a slash at its end.</summary>
    public string ApiUrl { get; set; }

    public string AssetsUrl { get; set; }
    public string AssetsHash { get; set; }
    public string SettingsUrl { get; set; }
    public Version SettingsVersion { get; set; }
    public UpdateRequirement UpdateRequirement { get; set; }
    public string? ValidatedAbTestGroup { get; set; }
}

/// <summary>Gives a device its account, the same one each time.</summary>
[HttpCall(HttpService.Identity, "/account/register")]
public class RegistrationRequest : IRequest<RegistrationResponse>
{
    public Platform Platform { get; set; }
    public string Version { get; set; }
    public string DeviceId { get; set; }
    public OrvellData? Data { get; set; }
}

public class RegistrationResponse
{
    public long AnalyticsId { get; set; }
    public ObjectId CharacterId { get; set; }
    public ObjectId AccountId { get; set; }
    public string Secret { get; set; }

    /// <summary>The last game that was played on this device and is not its own.</summary>
    public PlayedGame? OtherGame { get; set; }
}

public class PlayedGame
{
    public ObjectId AccountId { get; set; }
    public string Secret { get; set; }
    public string Name { get; set; }
    public int Level { get; set; }
}

[HttpCall(HttpService.Identity, "/notify/token/link")]
public class NotifyTokenLinkRequest : IRequest<NotifyTokenLinkResponse>
{
    public Platform Platform { get; set; }
    public string Token { get; set; }
}

public class NotifyTokenLinkResponse;
