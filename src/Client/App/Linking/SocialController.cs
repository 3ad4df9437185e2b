using Game.Net;
using Game.UI;
using Game.UI.Views;
using Platform;
using Shared.Protocol.Identity;
using static Shared.Protocol.Identity.SocialConnectResponse;

namespace Game;

public enum SocialActionKind { Undefined = 0, Link = 1, Restore = 2 }

/// <summary>
/// Links the game account to an outside account, or changes to the game account that one leads to. The latter always ends in a restart.
/// The server is always asked first to which game an outside account leads, and no game loses its last link before the player has agreed.
/// </summary>
public sealed class SocialController : Controller, IControllersCollection
{
    const float RestartDelaySeconds = 1;

    [Inject] readonly Game game = null!;
    [Inject] readonly ServerAuthorizationModel authorization = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly UserModel user = null!;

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

    /// <summary>A game as the player knows it again.</summary>
    public static string GetGameName(string? name, int level) => string.Format(ScriptLocalization.Link_Game, name, level);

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

    /// <summary>Runs the action when the server has told of a link that was made or undone.</summary>
    public void SubscribeOnLinks(Lifetime lifetime, Action action)
    {
        foreach (var id in (PersistenceValueSubscriber<string>[])
            [authorization.GooglePlayUserId, authorization.GameCenterUserId, authorization.FacebookUserId, authorization.OrvellId])
            id.SubscribeOnChange(lifetime, _ => action());
        authorization.OrvellIdLinkRewardSent.SubscribeOnChange(lifetime, _ => action());
    }

    /// <summary>Ignored while another sign-in is open.</summary>
    public void LinkPlatform(SocialPlatformKind kind, SocialActionKind action)
    {
        if (IsLinkInProcess || GetSocialPlatformByKind(kind) is not { } provider)
            return;

        // Somebody who has named the wrong account can name another.
        if (!provider.IsLinked)
            provider.Forget();
        if (action == SocialActionKind.Link)
            Authenticate(provider, () => CheckAndLink(provider, onLinked: () => ShowLinked(kind)));
        else
            Authenticate(provider, () => CheckAndRestore(provider));
    }

    /// <summary>Opens the account overlay, and links the account with which the player leaves it. The overlay and the gift tell of a success.</summary>
    public void ProceedOrvellIdConnect() => Authenticate(OrvellSocialPlatform, () => CheckAndLink(OrvellSocialPlatform, onLinked: () => { }));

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
        void Cancel() => onResult.Fire(false);
        void EndOn(ISignalSubsribe outcome, Action then) => outcome.Subscribe(own.Lifetime, () =>
        {
            own.Terminate();
            then();
        });

        // The account overlay also closes "successfully" when nobody has signed in there.
        EndOn(provider.OnSuccess, () => (provider.Authenticated ? onSignedIn : Cancel)());
        EndOn(provider.OnCancel, Cancel);
        EndOn(provider.OnFailed, () =>
        {
            onResult.Fire(false);
            ShowAuthorizationError();
        });
        provider.Authenticate();
    }

    void CheckAndLink(ISocialPlatformProvider provider, Action onLinked) => Ask(provider.CheckLinkAccount(), answer =>
    {
        if (answer.Status == ConnectStatus.UsedByAnother)
            ShowConflict(answer, provider, onLinked);
        else if (answer.Status == ConnectStatus.AlreadyConnected)
            OnLinked(provider, onLinked);
        else
            Link(provider, onLinked);
    });

    void CheckAndRestore(ISocialPlatformProvider provider) => Ask(provider.CheckLinkAccount(), answer =>
    {
        if (answer.Status == ConnectStatus.UsedByAnother)
            ShowAccountFound(answer);
        else
            ShowWarning(answer.Status == ConnectStatus.AlreadyConnected ? ScriptLocalization.recovery_same_base : ScriptLocalization.recovery_no_base);
    });

    /// <summary>Links the account to this game, also when another game had it.</summary>
    void Link(ISocialPlatformProvider provider, Action onLinked)
    {
        // The proof of a device's own game service serves once, and the check has used it.
        if (provider is INativeSocialProvider)
            Authenticate(provider, Send);
        else
            Send();

        void Send() => Ask(provider.LinkAccount(), _ => OnLinked(provider, onLinked));
    }

    void Ask(IAsyncResponse<SocialConnectResponse> asking, Action<SocialConnectResponse> onAnswer) => asking.Subscribe(result =>
    {
        if (result.Result is not { } answer)
        {
            onResult.Fire(false);
            return;
        }

        Log.Write(LogType.Warning, $"{nameof(SocialController)} OnLinkResponse : result = {answer.Status}");
        if (answer.Status == ConnectStatus.AuthenticationFailed)
            ShowAuthorizationError();
        else
            onAnswer(answer);
    });

    void OnLinked(ISocialPlatformProvider provider, Action onLinked)
    {
        StoreUserSocialId(provider);
        onLinked();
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
        if (provider.SocialPlatformKind != SocialPlatformKind.Orvell)
            return;

        authorization.OrvellToken.Current = provider.Token ?? "";
        authorization.OrvellIdLinkRewardSent.Current = true;
    }

    /// <summary>Asks again before a game stays behind to which no account leads.</summary>
    void LeaveGame(string game, bool isLinked, Action onAgreed, Action onRefused)
    {
        if (isLinked)
        {
            onAgreed();
            return;
        }

        uiConfig.InfoPopup.Open(new InfoPopupData
        {
            Title = ScriptLocalization.LinkLeave_Title,
            Content = string.Format(ScriptLocalization.LinkLeave_Text, game),
            OkText = ScriptLocalization.LinkLeave_Agree,
            CancelText = ScriptLocalization.LinkLeave_Back,
            ButtonOkColor = EButtonColor.Red,
            ButtonCancelColor = EButtonColor.Green,
            AcceptEvent = onAgreed,
            CancelEvent = onRefused,
        });
    }

    void LoadGame(SocialConnectResponse answer, Action onRefused) =>
        LeaveGame(GetGameName(user.Name.Current, user.AccountLevel.Current), answer.IsCallerLinked, () => RestoreAccount(answer), onRefused);

    void RestoreAccount(SocialConnectResponse answer)
    {
        if (string.IsNullOrEmpty(answer.Secret))
            return;

        authorization.AccountId.Current = answer.AccountId;
        authorization.Secret.Current = answer.Secret;
        authorization.UserAnalyticsId.Current = answer.AnalyticsId;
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

    /// <summary>Closed without a choice, it leaves everything as it was.</summary>
    void ShowConflict(SocialConnectResponse answer, ISocialPlatformProvider provider, Action onLinked)
    {
        void ShowAgain() => ShowConflict(answer, provider, onLinked);
        uiConfig.LinkAccountConflictPopup.Open(new LinkAccountConflictData
        {
            Platform = provider.SocialPlatformKind,
            Profile = answer.Profile,
            Gold = answer.Gold,
            Crystal = answer.Crystal,
            HasOtherLink = answer.HasOtherLink,
            IsCurrentLinked = answer.IsCallerLinked,
            OnOverrideClick = () =>
                LeaveGame(GetGameName(answer.Profile?.Name, answer.Profile?.Level ?? 0), answer.HasOtherLink, () => Link(provider, onLinked), ShowAgain),
            OnRestoreClick = () => LoadGame(answer, ShowAgain),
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
            OnRecoveryClick = () => LoadGame(answer, () => ShowAccountFound(answer)),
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
