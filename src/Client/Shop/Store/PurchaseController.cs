using Game.Assets.Scripts.Extensions;
using Game.Net;
using Game.UI;
using Game.Utils.Extensions;
using Settings.Game;
using Shared.Protocol;
using Shared.Protocol.Lobby;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Shop;

/// <summary>
/// Buys everything that the bank sells. This file has the purchases that are paid in the game, with one request each; the other has those of the store.
/// The goods arrive with the answer's delta, before any action here runs.
/// </summary>
public sealed partial class PurchaseController : Controller
{
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UIErrorMessageController errors = null!;
    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly VideoClaimController videoClaims = null!;

    /// <summary>The server takes a key if there is one, else the chest's advert or its crystals.</summary>
    /// <param name="isWatched">Its video has been watched.</param>
    public void BuyChestOffer(int offerId, Action<InventoryDeltaDto>? onSuccess, Action<ErrorCode>? onFail = null, bool isWatched = false)
    {
        var request = new ChestOfferPurchaseRequest { OfferDescriptorId = offerId };
        Follow(isWatched ? videoClaims.Request(request) : rpc.Rpc.Request(request), onFail, answer =>
        {
            var delta = answer.InventoryDelta ?? new();
            if (ChestTypeEx.IsAd(offerId, settings) && delta.Updated?.ContainsKeys() != true)
                bank.UpdateAdChestFinishTime();
            onSuccess?.Invoke(delta);
        });
    }

    public void ClaimDailyOffer(Action? onSuccess, Action<ErrorCode>? onFail = null) => Send(new DailyOfferClaimRequest(), onFail, _ => onSuccess?.Invoke());

    public void BuyBattleOffer(int offerId, List<InventoryItemDto> items, Action? onSuccess, Action<ErrorCode>? onFail = null) =>
        Send(new BattleOfferPurchaseRequest { OfferDescriptorId = offerId, OfferItems = items }, onFail, _ => onSuccess?.Invoke());

    public void BuyMarketOffer(int offerId, Action? onSuccess, Action<ErrorCode>? onFail = null)
    {
        if (CheckConnected(onFail))
            Send(new MarketOfferPurchaseRequest { OfferDescriptorId = offerId }, onFail, _ => onSuccess?.Invoke());
    }

    public void BuyEnegryOffer(int offerId, Action? onSuccess, Action<ErrorCode>? onFail = null)
    {
        if (CheckConnected(onFail))
            Send(new EnergyOfferPurchaseRequest { OfferDescriptorId = offerId }, onFail, _ => onSuccess?.Invoke());
    }

    /// <summary>Without a connection the player is told so, and the failure action too.</summary>
    public bool CheckConnected(Action<ErrorCode>? onFail = null)
    {
        if (rpc.Connected)
            return true;

        errors.ShowNotificationNoNetwork();
        onFail?.Invoke(ErrorCode.UnavailableHost);
        return false;
    }

    void Send<T>(IRequest<T> request, Action<ErrorCode>? onFail, Action<T> onSuccess) => Follow(rpc.Rpc.Request(request), onFail, onSuccess);

    static void Follow<T>(IAsyncResponse<T> response, Action<ErrorCode>? onFail, Action<T> onSuccess) => response.Subscribe(result =>
    {
        if (result.Result is { } answer)
            onSuccess(answer);
        else
            onFail?.Invoke(result.Error);
    });
}
