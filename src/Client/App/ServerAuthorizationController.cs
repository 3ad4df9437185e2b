using Game.Net;
using Platform;
using Shared.Protocol.Identity;
using Shared.Types;
using Shared.Types.Enums;
using DevicePlatform = Shared.Types.Enums.Platform;

namespace Game;

/// <summary>Signs in to the game's server, at the start and whenever a token has run out.</summary>
public sealed class ServerAuthorizationController : Controller
{
    [Inject] readonly ServerAuthorizationModel model = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly ClientVersionModel version = null!;
    [Inject] readonly ServicePopupController popups = null!;

    Signal<bool> onAuthorized = null!;

    /// <summary>True after each accepted sign-in.</summary>
    public ISignalSubsribe<bool> OnAuthorized => onAuthorized;

    /// <summary>The server has accepted a sign-in during this run.</summary>
    public bool Authorized { get; private set; }

    /// <summary>This device has never registered.</summary>
    public bool FirstAuthorization => string.IsNullOrEmpty(Secret);

    public string AccessToken => model.AccessToken.Current;
    public ObjectId AccountId => model.AccountId.Current;
    public ObjectId CharacterId => model.CharacterId.Current;
    public string Secret => model.Secret.Current;

    public IAsyncResponse<AuthenticationResponse> GuestAuthorization()
    {
        var answer = rpc.Rpc.Request(new GuestAuthenticationRequest
        {
            Platform = DevicePlatform.Android,
            AccountId = AccountId,
            Secret = Secret,
            Version = version.BuildVersion,
            Localization = Enum.TryParse<Language>(Terms.Language, out var language) ? language : Language.Unknown,
            TimeZoneUtcOffset = Clock.Utc.ToLocalTime().TimeOfDay - Clock.Utc.TimeOfDay,
        });
        answer.Subscribe(AuthorizationResult);
        return answer;
    }

    protected override void OnPreinitialize() => onAuthorized = new(Lifetime);

    void AuthorizationResult(RequestResult<AuthenticationResponse> result)
    {
        if (result.Result is not { } answer)
        {
            if (result.Status == ResponseStatusCode.ServiceUnavailable) popups.ShowMaintenancePopup();
            else popups.ShowNoInternetPopup();
            return;
        }

        model.AccessToken.Current = answer.AccessToken;
        model.CharacterId.Current = answer.CharacterId;
        model.UserAnalyticsId.Current = answer.AnalyticsId;
        model.GooglePlayUserId.Current = answer.GooglePlayUserId ?? "";
        model.GameCenterUserId.Current = answer.GameCenterUserId ?? "";
        model.FacebookUserId.Current = answer.FacebookUserId ?? "";
        model.OrvellId.Current = answer.OrvellId ?? "";
        model.OrvellIdLinkRewardSent.Current = answer.OrvellIdLinkRewardSent;
        Authorized = true;
        onAuthorized.Fire(true);
    }
}
