/*
 * Carries the calls that show, reserve and buy market offers. Special and trigger offers are paid
 * through a store: the client reads the data, captures the offer, and then sends the store's
 * receipt in one of the purchase requests with the same ids. The other offers need no receipt and
 * are settled by a single call, whose answer brings the goods as an inventory delta.
 */
using Shared.Protocol.Lobby.Base;
using Shared.Types.Dtos;

namespace Shared.Protocol.Lobby;

/// <summary>
/// Returns the same data as the get call, so a client that has just enabled the offer need not ask
/// again.
/// </summary>
[HttpCall(HttpService.Lobby, "/market/special/enable")]
public class SpecialOfferEnableRequest : IRequest<SpecialOfferEnableResponse>;

public class SpecialOfferEnableResponse
{
    public SpecialOfferDataDto SpecialOfferData { get; set; }
}

[HttpCall(HttpService.Lobby, "/market/special/get")]
public class SpecialOfferDataRequest : IRequest<SpecialOfferDataResponse>;

public class SpecialOfferDataResponse
{
    public SpecialOfferDataDto SpecialOfferData { get; set; }
}

/// <summary>Reserves a package before the store is asked.</summary>
[HttpCall(HttpService.Lobby, "/market/special/capture")]
public class SpecialOfferLotCaptureRequest : IRequest<CaptureSpecialOfferLotResponse>
{
    /// <summary>
    /// The lot and its offer go together, and the purchase request repeats both, so keep them until
    /// the store has answered.
    /// </summary>
    public int SpecialOfferLotId { get; set; }
    public int SpecialOfferId { get; set; }
}

/// <summary>
/// Empty because a capture grants nothing; the goods come with SpecialOfferLotPurchaseResponse.
/// </summary>
public class CaptureSpecialOfferLotResponse;

[HttpCall(HttpService.Lobby, "/market/trigger/get")]
public class TriggerOfferDataRequest : IRequest<TriggerOfferDataResponse>;

public class TriggerOfferDataResponse
{
    public TriggerOfferDataDto TriggerOfferData { get; set; }
}

/// <summary>Reserves an offer before the store is asked.</summary>
[HttpCall(HttpService.Lobby, "/market/trigger/capture")]
public class TriggerOfferCaptureRequest : IRequest<TriggerOfferCaptureResponse>
{
    /// <summary>
    /// The purchase that follows names the same id, through ITriggerOfferPurchaseRequest.
    /// </summary>
    public int OfferDescriptorId { get; set; }
}

public class TriggerOfferCaptureResponse;

/// <summary>
/// Has no id, so one call can only mean the player's current daily offer.
/// </summary>
[HttpCall(HttpService.Lobby, "/market/daily/claim")]
public class DailyOfferClaimRequest : IRequest<DailyOfferClaimResponse>;

public class DailyOfferClaimResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/market/offer/purchase")]
public class MarketOfferPurchaseRequest : IRequest<MarketOfferPurchaseResponse>
{
    public int OfferDescriptorId { get; set; }
}

public class MarketOfferPurchaseResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/market/energy/purchase")]
public class EnergyOfferPurchaseRequest : IRequest<EnergyOfferPurchaseResponse>
{
    public int OfferDescriptorId { get; set; }
}

/// <summary>
/// Brings no energy value or regeneration time of its own; EnergyRequest reads those.
/// </summary>
public class EnergyOfferPurchaseResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/market/chest/purchase")]
public class ChestOfferPurchaseRequest : IRequest<ChestOfferPurchaseResponse>
{
    public int OfferDescriptorId { get; set; }
}

public class ChestOfferPurchaseResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/market/battle/get")]
public class GetBattleOffersRequest : IRequest<GetBattleOffersResponse>;

public class GetBattleOffersResponse
{
    public List<BattleOfferSuggestionDto> Offers { get; set; }
}

[HttpCall(HttpService.Lobby, "/battle/purchase")]
public class BattleOfferPurchaseRequest : IRequest<BattleOfferPurchaseResponse>
{
    public int OfferDescriptorId { get; set; }
    /// <summary>
    /// The client names the goods beside the offer id, which the other purchases in the market
    /// don't do.
    /// </summary>
    public List<InventoryItemDto> OfferItems { get; set; }
}

public class BattleOfferPurchaseResponse : InventoryUpdatedResponse;
