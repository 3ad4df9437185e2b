using Game.Analytics;
using Game.Extensions;
using Game.Net;
using PellucorSDK;
using Platform;
using Shared.Protocol.Identity;
using Shared.Types;
using Shared.Types.Enums;
using DevicePlatform = Shared.Types.Enums.Platform;

namespace Game;

/// <summary>
/// The handshake of every start: ping, A/B group, metadata, settings, battle data, registration, sign-in. It holds the first screen back until the
/// sign-in is accepted. It repeats no step: after a failure the hold stays, behind a popup that starts the game anew. Later it signs in again
/// whenever a token has run out.
/// </summary>
public sealed class ServerAuthorizationController : Controller
{
    const float PingTimeoutSeconds = 5;

    static readonly Type[] vitalRequests =
        [typeof(MetadataRequest), typeof(RegistrationRequest), typeof(OrvellAuthenticationRequest), typeof(GuestAuthenticationRequest)];

    [Inject] readonly Game game = null!;
    [Inject] readonly ServerAuthorizationModel model = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly LostPackageController lostPackages = null!;
    [Inject] readonly ClientVersionModel version = null!;
    [Inject] readonly GameSettingsLoader settingsLoader = null!;
    [Inject] readonly BundleDescriptionLoader bundleLoader = null!;
    [Inject] readonly ABConfigurationController abConfiguration = null!;
    [Inject] readonly OrvellIdController orvellId = null!;
    [Inject] readonly ServicePopupController popups = null!;
    [Inject] readonly NativePopupsController nativePopups = null!;

    Signal<bool> onAuthorized = null!;
    ReadySignal metadataReady = null!;
    Lifetime.Definition handshake = null!;
    MetadataResponse? metadata;

    /// <summary>True after each accepted sign-in; false when the network is lost during the handshake.</summary>
    public ISignalSubsribe<bool> OnAuthorized => onAuthorized;

    /// <summary>The server has accepted a sign-in during this run.</summary>
    public bool Authorized { get; private set; }

    /// <summary>Whether this device has never registered.</summary>
    public bool FirstAuthorization => string.IsNullOrEmpty(Secret);

    public string AccessToken => model.AccessToken.Current;
    public ObjectId AccountId => model.AccountId.Current;
    public ObjectId CharacterId => model.CharacterId.Current;
    public string Secret => model.Secret.Current;

    public string? ApiUrl => metadata?.ApiUrl;
    public string? SettingsUrl => metadata?.SettingsUrl;
    public Version SettingsVersion => metadata?.SettingsVersion ?? GameSettingsLoader.AnyVersion;
    public string? BundleDescriptionsUrl => metadata?.AssetsUrl;
    public string? BundleDescriptionsHashe => metadata?.AssetsHash;

    static DevicePlatform CurrentPlatform => Device.Kind == DeviceKind.Apple ? DevicePlatform.Ios : DevicePlatform.Android;

    /// <summary>Runs the action when the server has accepted this version of the game; at once when it has.</summary>
    public void ExecuteOnMetadataReady(Lifetime lifetime, Action action) => metadataReady.ExecuteOnReady(lifetime, action);

    public IAsyncResponse<AuthenticationResponse> GuestAuthorization()
    {
        var answer = SignInAsGuest();
        answer.Subscribe(AuthorizationResult);
        return answer;
    }

    /// <summary>Signs in with the maker's account; as a guest when there is none or the server doesn't know it.</summary>
    public IAsyncResponse<AuthenticationResponse> OrvellAuthorization()
    {
        if (OrvellId.CurrentAccount.ToOrvellData() is not { } account)
            return GuestAuthorization();

        var answer = SignIn(new OrvellAuthenticationRequest { Data = account });
        answer.Subscribe(result =>
        {
            if (result.IsSuccess)
                AuthorizationResult(result);
            else if (result.Status == ResponseStatusCode.Unauthorized)
                GuestAuthorization();
        });
        return answer;
    }

    protected override void OnPreinitialize()
    {
        onAuthorized = new(Lifetime);
        metadataReady = new(Lifetime);
        handshake = Lifetime.DefineNested("handshake");
    }

    protected override void OnInitialize()
    {
        if (version.SavedVersion != version.BuildVersion)
            settingsLoader.ClearCachedGameSettings();
        version.SavedVersion = version.BuildVersion;

        game.CaptureReady(handshake.Lifetime);
        WatchHandshake();
        CheckConnection();
    }

    void WatchHandshake()
    {
        var watching = handshake.Lifetime.DefineNested();
        rpc.OnNetworkStateChanged.Subscribe(watching.Lifetime, state =>
        {
            if (state == NetworkState.Ok)
                return;

            watching.Terminate();
            onAuthorized.Fire(false);
        });
    }

    /// <summary>Checks that the server answers. Success, failure or time-out: the first counts.</summary>
    void CheckConnection()
    {
        var checking = Lifetime.DefineNested("ping");
        game.StartCoroutine(TimeOut(), checking.Lifetime);
        rpc.CheckConnection(() => Decide(OnConnected), () => Decide(ShowNoInternetPopup));

        IEnumerator<Wait> TimeOut()
        {
            yield return Wait.Seconds(PingTimeoutSeconds);
            Decide(ShowNoInternetPopup);
        }

        void Decide(Action outcome)
        {
            if (checking.IsTerminated)
                return;

            checking.Terminate();
            outcome();
        }
    }

    void OnConnected()
    {
        // A call that is given up blocks all calls behind it. So every call is vital until the player is signed in.
        lostPackages.OnPacketFailure.Subscribe(Lifetime, packet =>
        {
            if (packet.Failed && (!handshake.IsTerminated || vitalRequests.Contains(packet.Request.RequestType)))
                ShowNoInternetPopup();
        });
        abConfiguration.ExecuteOnReady(Lifetime, AskAdvertisingId);
    }

    void AskAdvertisingId()
    {
        if (!string.IsNullOrWhiteSpace(model.Advertising.StringValue))
        {
            RequestMetadata();
            return;
        }

        var asking = AdvertisingId.Ask();
        Lifetime.AddAction(asking.Stop);
        asking.Finished += () =>
        {
            RequestMetadata();
            if (asking.Error == null)
                model.Advertising.StringValue = asking.Result;
        };
    }

    void RequestMetadata()
    {
        TimeTracker.Start(TimeTracker.TrackId.LoadMetaData);
        rpc.Rpc.Request(new MetadataRequest { Platform = CurrentPlatform, Version = version.BuildVersion, AbTestId = abConfiguration.AbTestGroup })
            .Subscribe(result =>
            {
                if (result.Result is { } answer)
                    LoadDocuments(answer);
                else
                    ShowFailure(result);
            });
    }

    async void LoadDocuments(MetadataResponse answer)
    {
        metadata = answer;
        rpc.ReplaceHost(answer.ApiUrl);
        if (answer.UpdateRequirement == UpdateRequirement.UpdateRequired)
        {
            nativePopups.ShowUpdateRequired();
            return;
        }

        if (answer.UpdateRequirement == UpdateRequirement.UpdateRecommended)
            await nativePopups.ShowUpdateRecommended();
        if (Lifetime.IsTerminated)
            return;

        TimeTracker.Stop(TimeTracker.TrackId.LoadMetaData);
        metadataReady.SetReady();
        if (!await settingsLoader.LoadGameSettings(answer.SettingsUrl, SettingsVersion))
        {
            ShowNoInternetPopup();
            return;
        }

        if (!await bundleLoader.LoadBundleDescription(answer.AssetsUrl, answer.AssetsHash))
        {
            bundleLoader.ClearCachedBundleDescription();
            ShowNoInternetPopup();
            return;
        }

        orvellId.ExecuteOnOrvellIdInitialized(Lifetime, StartAuthorization);
    }

    /// <summary>Every start registers; the server gives a device the same account each time.</summary>
    void StartAuthorization() => rpc.Rpc.Request(new RegistrationRequest
    {
        Data = OrvellId.CurrentAccount.ToOrvellData(),
        Platform = CurrentPlatform,
        Version = version.BuildVersion,
        DeviceId = Device.Id,
    }).Subscribe(result =>
    {
        if (result.Result is not { } registration)
            ShowNoInternetPopup();
        else if (Secret == "" || AccountId == ObjectId.Empty)
            ChooseGame(registration);
        else
            SignInStored(registration);
    });

    /// <summary>Signs in to the stored game, which was played last. It may be another game than the device's own, or the device's id may be new.</summary>
    void SignInStored(RegistrationResponse registration) => SignInAsGuest().Subscribe(result =>
    {
        if (result.Status == ResponseStatusCode.Unauthorized)
            ChooseGame(registration);
        else
            AuthorizationResult(result);
    });

    /// <summary>The device doesn't know which game was played last. If there is a choice, the player is asked.</summary>
    void ChooseGame(RegistrationResponse registration)
    {
        if (registration.OtherGame is { } other)
            nativePopups.AskWhichGame(other, () => SignInTo(other.AccountId, other.Secret), SignInToOwn);
        else
            SignInToOwn();

        void SignInToOwn() => SignInTo(registration.AccountId, registration.Secret);
    }

    void SignInTo(ObjectId account, string secret)
    {
        model.AccountId.Current = account;
        model.Secret.Current = secret;
        GuestAuthorization();
    }

    IAsyncResponse<AuthenticationResponse> SignInAsGuest() =>
        SignIn(new GuestAuthenticationRequest { AccountId = AccountId, Secret = Secret, DeviceId = Device.Id });

    /// <summary>The zone is sent as the difference of two times of day, so around midnight it is off by a whole day; the server corrects that.</summary>
    IAsyncResponse<AuthenticationResponse> SignIn(AuthenticationRequest request)
    {
        var now = Clock.Utc;
        request.Platform = CurrentPlatform;
        request.Version = version.BuildVersion;
        request.Localization = Enum.TryParse<Language>(Terms.Language, out var language) ? language : Language.Unknown;
        request.TimeZoneUtcOffset = now.ToLocalTime().TimeOfDay - now.TimeOfDay;
        request.AbTestGroup = abConfiguration.ValidatedAbTestGroup;
        return rpc.Rpc.Request(request);
    }

    void AuthorizationResult(RequestResult<AuthenticationResponse> result)
    {
        if (result.Result is not { } answer)
        {
            ShowFailure(result);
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
        handshake.Terminate();
    }

    void ShowFailure(RequestResult result)
    {
        if (result.Status == ResponseStatusCode.ServiceUnavailable)
            popups.ShowMaintenancePopup();
        else
            ShowNoInternetPopup();
    }

    void ShowNoInternetPopup()
    {
        Log.Write(LogType.Log,
            $"{nameof(ServerAuthorizationController)}: show popup with title:'{ScriptLocalization.warning}', message:'{ScriptLocalization.offline_text}'");
        popups.ShowNoInternetPopup();
    }
}
