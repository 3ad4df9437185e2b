using Game.Net;
using Game.UI;
using Game.UI.Views;
using Platform;
using Shared.Protocol.Identity;
using static Shared.Protocol.Identity.SocialConnectResponse;

namespace Game;

public enum SocialActionKind { Undefined = 0, Link = 1, Restore = 2 }

/// <summary>Links the game account to an outside account, or changes to the game account that one leads to. The latter always ends in a restart.</summary>
public sealed class SocialController : Controller, IControllersCollection
{
    const float RestartDelaySeconds = 1;

    [Inject] readonly Game game = null!;
    [Inject] readonly ServerAuthorizationModel authorization = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    Signal<bool> onResult = null!;
    Signal onFinished = null!, onRestoreNewAccount = null!;
    Lifetime.Definition? attempt;

    public INativeSocialProvider NativeSocialPlatform { get; } = new GooglePlayGamesProvider();
    public FacebookSocialPlatform FacebookSocialPlatform { get; } = new();
    public OrvellSocialPlatform OrvellSocialPlatform { get; } = new();

    /// <summary>True when a link was made, false when an attempt failed or was cancelled.</summary>
    public ISignalSubsribe<bool> OnResult => onResult;

    /// <summary>A popup tells of any outcome but a new link.</summary>
    public ISignalSubsribe OnFinished => onFinished;

    public ISignalSubsribe OnRestoreNewAccount => onRestoreNewAccount;

    /// <summary>A provider's sign-in is open.</summary>
    public bool IsLinkInProcess => attempt is { IsTerminated: false };

    public static string GetPlatformName(SocialPlatformKind kind) => ScriptLocalization.Get($"{kind}_Name");

    public static string GetPlatformShortString(SocialPlatformKind kind) => kind switch
    {
        SocialPlatformKind.GooglePlay => "GP",
        SocialPlatformKind.GameCenter => "GC",
        SocialPlatformKind.Facebook => "FB",
        SocialPlatformKind.Orvell => "OV",
        _ => "",
    };

    public IEnumerable<Binding> Bindings() =>
        [new Binding<INativeSocialProvider>(NativeSocialPlatform), new Binding(FacebookSocialPlatform), new Binding(OrvellSocialPlatform)];

    public ISocialPlatformProvider? GetSocialPlatformByKind(SocialPlatformKind kind) => kind switch
    {
        SocialPlatformKind.GooglePlay or SocialPlatformKind.GameCenter => NativeSocialPlatform,
        SocialPlatformKind.Facebook => FacebookSocialPlatform,
        SocialPlatformKind.Orvell => OrvellSocialPlatform,
        _ => null,
    };

    /// <summary>Ignored while another sign-in is open.</summary>
    public void LinkPlatform(SocialPlatformKind kind, SocialActionKind action)
    {
        if (IsLinkInProcess || GetSocialPlatformByKind(kind) is not { } provider) return;

        Authenticate(provider, () =>
            (action == SocialActionKind.Link ? provider.LinkAccount() : provider.CheckLinkAccount()).Subscribe(result => OnLinkResponse(result, provider, action)));
    }

    /// <summary>Opens the account overlay, and connects the account with which the player leaves it.</summary>
    public void ProceedOrvellIdConnect() => Authenticate(OrvellSocialPlatform, () => OrvellSocialPlatform.DoConnectRequest().OnSuccess(OnOrvellIdConnected));

    protected override void OnPreinitialize()
    {
        onResult = new(Lifetime);
        onFinished = new(Lifetime);
        onRestoreNewAccount = new(Lifetime);
    }

    /// <summary>It takes the place of an attempt that is still open, so that one sign-in never sends two requests.</summary>
    void Authenticate(ISocialPlatformProvider provider, Action onSignedIn)
    {
        attempt?.Terminate();
        var own = attempt = Lifetime.DefineNested();
        void EndOn(ISignalSubsribe? outcome, Action then) => outcome?.Subscribe(own.Lifetime, () =>
        {
            own.Terminate();
            then();
        });

        EndOn(provider.OnSuccess, onSignedIn);
        EndOn((provider as FacebookSocialPlatform)?.OnCancel, () => onResult.Fire(false));
        EndOn(provider.OnFailed, () =>
        {
            onResult.Fire(false);
            ShowAuthorizationError();
        });
        provider.Authenticate();
    }

    void OnLinkResponse(RequestResult<SocialConnectResponse> result, ISocialPlatformProvider provider, SocialActionKind action)
    {
        if (result.Result is not { } answer)
        {
            onResult.Fire(false);
            return;
        }

        Log.Write(LogType.Warning, $"{nameof(SocialController)} OnLinkResponse : result = {answer.Status}");
        switch (answer.Status, action)
        {
            case (ConnectStatus.AuthenticationFailed, _):
                ShowAuthorizationError();
                break;
            case (ConnectStatus.NotConnected, _):
                ShowWarning(ScriptLocalization.recovery_no_base);
                break;
            case (ConnectStatus.UsedByAnother, SocialActionKind.Link):
                RestoreAccount(answer);
                break;
            case (ConnectStatus.UsedByAnother, _):
                ShowAccountFound(answer);
                break;
            case (ConnectStatus.AlreadyConnected, not SocialActionKind.Link):
                ShowWarning(ScriptLocalization.recovery_same_base);
                break;
            default:
                if (action == SocialActionKind.Link) StoreUserSocialId(provider);
                ShowLinked(provider.SocialPlatformKind);
                break;
        }
    }

    void OnOrvellIdConnected(SocialConnectResponse answer)
    {
        if (answer.Status == ConnectStatus.AuthenticationFailed) ShowAuthorizationError();
        else if (answer.Status == ConnectStatus.UsedByAnother) RestoreAccount(answer);
        else if (answer.Status == ConnectStatus.Connected) authorization.OrvellIdLinkRewardSent.Current = true;
        else Log.Write(LogType.Warning, $"SocialController: CheckOrvellId => {answer.Status}");
    }

    void StoreUserSocialId(ISocialPlatformProvider provider)
    {
        var stored = provider.SocialPlatformKind switch
        {
            SocialPlatformKind.GooglePlay => authorization.GooglePlayUserId,
            SocialPlatformKind.GameCenter => authorization.GameCenterUserId,
            SocialPlatformKind.Facebook => authorization.FacebookUserId,
            SocialPlatformKind.Orvell => authorization.OrvellId,
            _ => null,
        };
        stored?.Current = provider.UserId ?? "";
        if (provider.SocialPlatformKind == SocialPlatformKind.Orvell) authorization.OrvellToken.Current = provider.Token ?? "";
    }

    void RestoreAccount(SocialConnectResponse answer)
    {
        if (string.IsNullOrEmpty(answer.Secret)) return;

        authorization.AccountId.Current = answer.AccountId;
        authorization.Secret.Current = answer.Secret;
        authorization.UserAnalyticsId.Current = answer.AnalyticsId;
        authorization.IsRestored.Current = true;
        onRestoreNewAccount.Fire();
        preloader.Open(game.Lifetime);
        timers.Delay(game.Lifetime, RestartDelaySeconds, game.Restart);
    }

    void ShowAuthorizationError() => ShowWarning(ScriptLocalization.authorization_failed, EButtonColor.Red);

    void ShowWarning(string text, EButtonColor buttonColor = EButtonColor.Gold)
    {
        uiConfig.InfoPopup.Open(new InfoPopupData
        {
            Title = ScriptLocalization.warning,
            Content = text,
            OkText = ScriptLocalization.close,
            ButtonOkColor = buttonColor,
            DisabelCloseBtn = true,
        });
        onFinished.Fire();
    }

    void ShowAccountFound(SocialConnectResponse answer)
    {
        uiConfig.LinkAccountFoundPopup.Open(new LinkAccountFoundData
        {
            Profile = answer.Profile,
            Gold = answer.Gold,
            Crystal = answer.Crystal,
            OnRecoveryClick = () => RestoreAccount(answer),
        });
        onFinished.Fire();
    }

    void ShowLinked(SocialPlatformKind kind)
    {
        uiConfig.InfoPopup.Open(new InfoPopupData
        {
            Title = ScriptLocalization.completed,
            Content = $"{string.Format(ScriptLocalization.base_link_completed_1, GetPlatformName(kind))}\n{ScriptLocalization.base_link_completed_2}",
            DisabelCloseBtn = true,
        });
        onResult.Fire(true);
    }
}
