using Game.Extensions;
using Game.Net;
using PellucorSDK;
using Platform;
using Shared.Protocol.Identity;

namespace Game;

/// <summary>The maker's account service as a provider. Its sign-in is the whole overlay, and closing that is a success, even if nobody has signed in.</summary>
public sealed class OrvellSocialPlatform : SocialPlatformProvider, IOrvellIdOverlayListener
{
    [Inject] readonly OrvellIdController service = null!;
    [Inject] readonly FacebookSocialPlatform facebook = null!;
    [Inject] readonly GameReloaderController reloader = null!;

    Signal<bool> onOverlayActiveChange = null!;

    public override SocialPlatformKind SocialPlatformKind => SocialPlatformKind.Orvell;
    public override bool Authenticated => OrvellId.CurrentAccount is { IsRegistered: true };

    /// <summary>A game keeps the reward when its Orvell ID goes to another one.</summary>
    public override bool IsLinked => Authorization.OrvellIdLinkRewardSent.Current && Authorization.OrvellId.Current != "";

    public override string? UserId => Id < 1 ? null : $"{Id}";
    public override string? Token => OrvellId.CurrentAccount?.Token;
    public long Id => OrvellId.CurrentAccount?.Id ?? 0;

    public ISignalSubsribe<bool> OnOverlayActiveChange => onOverlayActiveChange;

    public override void Authenticate()
    {
        // This comes before Show, which calls OnOverlayError at once when it can't show the overlay.
        SetOverlayActive(true);
        if (OrvellId.IsInitialized)
        {
            OrvellId.Show(this);
            return;
        }

        // The service did not answer at the start of the game; by now it may.
        var starting = Lifetime.DefineNested();
        service.OnOVIInitialized.Subscribe(starting.Lifetime, Show);
        service.OnOVIInitializedFailed.Subscribe(starting.Lifetime, Show);
        service.Start();

        void Show()
        {
            starting.Terminate();
            OrvellId.Show(this);
        }
    }

    public void OnOverlayClosed(Account? account)
    {
        SetOverlayActive(false);
        Succeed();
    }

    public void OnOverlayError(string reason)
    {
        Log.Write(LogType.Error, $"OrvellSocialPlatform Error: Fail show overlay with reason {reason}");
        SetOverlayActive(false);
        Fail();
    }

    public void OnFacebookLoginRequired(IFacebookTokenCallback callback)
    {
        // The overlay is answered however the attempt ends, also by a restart of the game.
        var attempt = Lifetime.DefineNested();
        Action reply = callback.SendCancelled;
        attempt.Lifetime.AddAction(() => reply());
        void Answer(ISignalSubsribe outcome, Action send) => outcome.Subscribe(attempt.Lifetime, () =>
        {
            reply = send;
            attempt.Terminate();
        });

        facebook.LogOut();
        Answer(facebook.OnSuccess, () => callback.SendToken(facebook.Token!));
        Answer(facebook.OnCancel, callback.SendCancelled);
        Answer(facebook.OnFailed, callback.SendError);
        facebook.Authenticate();
    }

    public void OnFacebookUnlinked()
    {
        if (facebook.Authenticated && OrvellId.CurrentAccount?.IsFacebookLinked(facebook.UserId) != true)
            facebook.LogOut();
    }

    public void OnGooglePlayGamesUnlinked() { }

    protected override void OnPreinitialize()
    {
        base.OnPreinitialize();
        onOverlayActiveChange = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        var stored = Authorization.OrvellId.Current;
        if (Authenticated && (!long.TryParse(stored, out var linked) || linked != Id))
            Log.Write(LogType.Error, $"OrvellId Mismatch Error:\n   Server return OVId: {stored} \n   Pellucor return OVId:{Id}");
    }

    /// <summary>The overlay outlasts a restart of the game, but its listener does not.</summary>
    protected override void OnDispose() => OrvellId.Service.Overlay?.Hide();

    protected override IAsyncResponse<SocialConnectResponse> Connect(bool isCheckOnly) =>
        Send(new OrvellConnectRequest { IsRegistered = isCheckOnly, Data = OrvellId.CurrentAccount.ToOrvellData()! }, isCheckOnly);

    void SetOverlayActive(bool isActive)
    {
        reloader.IsOrvvellOverlayActive = isActive;
        onOverlayActiveChange.Fire(isActive);
    }
}
