using Game.Controllers.States;
using Game.Net;
using Game.UI;
using PellucorSDK;
using Shared.Types.Enums;

namespace Game;

/// <summary>Tells the player of a ban whenever the server reports one, by a change flag or by refusing a call.</summary>
public sealed class BanController : Controller
{
    [Inject] readonly ServerChangesController serverChanges = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly UserProfileController profile = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly IStateManager stateManager = null!;

    public bool IsBanned => profile.Character is { Banned: true };

    /// <summary>The player has been told in the lobby. A popup that opens earlier closes when the lobby opens.</summary>
    public bool IsTold { get; private set; }

    public void OnSupportClick() => Pellucor.ShowFAQ();

    protected override void OnInitialize()
    {
        serverChanges.OnServerChanges.Subscribe(Lifetime, flags =>
        {
            if (flags.HasFlag(NotifyFlags.Unbanned))
                profile.Character?.Banned = false;
            if (flags.HasFlag(NotifyFlags.Banned))
                Tell();
        });
        rpc.OnErrorCode.Subscribe(Lifetime, code =>
        {
            if (code == ErrorCode.DeniedDueToBan)
                Tell();
        });
    }

    void Tell()
    {
        profile.Character?.Banned = true;
        uiConfig.BanPermanentPopup.OpenOnce();
        IsTold |= stateManager.State.Is(GameState.Menu);
    }
}
