using Game.Assets.Scripts.Extensions;
using Game.Net;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Worlds;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;
using Shared.Types.Enums;

namespace Game.UI;

/// <summary>Tells the player in a toast when the server has refused something.</summary>
public sealed class UIErrorMessageController : Controller
{
    /// <summary>Calls that the player has not asked for, or whose callers tell of a failure themselves.</summary>
    static readonly HashSet<Type> silentResponses =
    [
        typeof(PingResponse), typeof(BattleBeginResponse), typeof(BattleCompleteResponse), typeof(ProfileResponse),
        typeof(AdCountAvailabilityResponse), typeof(TimeResponse), typeof(AuthenticationResponse), typeof(MetadataResponse),
        typeof(RevivalResponse), typeof(AdAvailabilityTimeDeltaResponse), typeof(SpecialOfferDataResponse), typeof(FallbackPurchaseResponse),
        typeof(RegularOfferPurchaseResponse), typeof(SpecialOfferLotPurchaseResponse), typeof(TriggerOfferPurchaseResponse),
    ];

    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly IWorldControl worldControl = null!;
    [Inject] readonly UIRoots uiRoots = null!;
    [Inject] readonly ToastController toastController = null!;

    public void ShowError(UiErrorInfo? info)
    {
        if (info == null || silentResponses.Contains(info.ResponseType) || info.ResponseCode == ResponseStatusCode.Unauthorized)
            return;
        if (info.ErrorCode is ErrorCode.UnavailableHost or ErrorCode.DeniedDueToBan || worldControl.IsPlaying)
            return;

        ShowError(info.ErrorCode);
    }

    public void ShowError(ErrorCode code) => ShowError(code.ToLocalizedString() is { Length: > 0 } text ? text : code.ToString());
    public void ShowError(string message) => toastController.Show(message);
    public void ShowNotificationNoNetwork() => ShowError(OwnServer.Explain(ScriptLocalization.no_connection_error));
    public void ShowClanActionDenied() => ShowError(ScriptLocalization.ClanActionDenied);

    /// <summary>The caller closes it.</summary>
    public UIHistoryItem? ShowConnectionView() => uiConfig.CheckServerConnection.Open();

    /// <summary>Stops all touches until <see cref="RemoveBlock"/>.</summary>
    public void Block() => uiRoots.EventSystem.enabled = false;

    public void RemoveBlock() => uiRoots.EventSystem.enabled = true;

    protected override void OnInitialize() => rpcController.UIEvents.OnError.Subscribe(Lifetime, ShowError);
}
