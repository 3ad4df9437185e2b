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

    /// <summary>Whether the player was banned when the profile was last fetched.</summary>
    public bool IsBanned => profile.Character is { Banned: true };

    public void OnSupportClick() => Pellucor.ShowFAQ();

    protected override void OnInitialize()
    {
        serverChanges.OnServerChanges.Subscribe(Lifetime, flags =>
        {
            if (flags.HasFlag(NotifyFlags.Banned))
                uiConfig.BanPermanentPopup.OpenOnce();
        });
        rpc.OnErrorCode.Subscribe(Lifetime, code =>
        {
            if (code == ErrorCode.DeniedDueToBan)
                uiConfig.BanPermanentPopup.OpenOnce();
        });
    }
}
