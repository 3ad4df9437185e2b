/*
 * Combines four kinds of purchase (fallback, regular, special, trigger) with three sources (Apple,
 * Google, debug) into twelve requests. Each takes its receipt fields from a base class, its
 * product fields from an interface, and has its own route of the form market, source, kind,
 * purchase. The three requests of a kind share one response, so a client handles the result in the
 * same way whatever the store. A new source needs a request for each kind, and a new kind needs a
 * request for each source.
 */
using Shared.Protocol.Lobby.Base;
using Shared.Types.Dtos;

namespace Shared.Protocol.Lobby;

[HttpCall(HttpService.Lobby, "/market/apple/fallback/purchase")]
public class FallbackApplePurchaseRequest : ApplePurchaseRequest, IFallbackPurchaseRequest, IRequest<FallbackPurchaseResponse>
{
    /// <summary>
    /// The store's own product name, the only clue to what was bought, since a fallback purchase
    /// carries no offer id.
    /// </summary>
    public string ProductId { get; set; }
}

[HttpCall(HttpService.Lobby, "/market/google/fallback/purchase")]
public class FallbackGooglePurchaseRequest : GooglePurchaseRequest, IFallbackPurchaseRequest, IRequest<FallbackPurchaseResponse>
{
    public string ProductId { get; set; }
}

/// <summary>
/// Inherits the same receipt fields as the store requests, so shared code can read it alike; only
/// route and base class mark it as debug.
/// </summary>
[HttpCall(HttpService.Lobby, "/market/debug/fallback/purchase")]
public class FallbackDebugPurchaseRequest : DebugPurchaseRequest, IFallbackPurchaseRequest, IRequest<FallbackPurchaseResponse>
{
    public string ProductId { get; set; }
}

public class FallbackPurchaseResponse : InventoryUpdatedResponse
{
    /// <summary>
    /// May be null even when the purchase succeeded, so check it apart from InventoryDelta.
    /// </summary>
    public AnalyticsDeltaDto? AnalyticsDelta { get; set; }
}

[HttpCall(HttpService.Lobby, "/market/apple/regular/purchase")]
public class RegularOfferApplePurchaseRequest : ApplePurchaseRequest, IRegularOfferPurchaseRequest, IRequest<RegularOfferPurchaseResponse>
{
    /// <summary>
    /// Satisfies IRegularOfferPurchaseRequest; the Google and debug requests repeat it because an
    /// interface holds no state.
    /// </summary>
    public int OfferDescriptorId { get; set; }
}

[HttpCall(HttpService.Lobby, "/market/google/regular/purchase")]
public class RegularOfferGooglePurchaseRequest : GooglePurchaseRequest, IRegularOfferPurchaseRequest, IRequest<RegularOfferPurchaseResponse>
{
    public int OfferDescriptorId { get; set; }
}

[HttpCall(HttpService.Lobby, "/market/debug/regular/purchase")]
public class RegularOfferDebugPurchaseRequest : DebugPurchaseRequest, IRegularOfferPurchaseRequest, IRequest<RegularOfferPurchaseResponse>
{
    public int OfferDescriptorId { get; set; }
}

public class RegularOfferPurchaseResponse : InventoryUpdatedResponse
{
    public AnalyticsDeltaDto? AnalyticsDelta { get; set; }
}

/// <summary>
/// Follows a SpecialOfferLotCaptureRequest with the same two ids, which reserved the package before
/// the store was asked.
/// </summary>
[HttpCall(HttpService.Lobby, "/market/apple/special/purchase")]
public class SpecialOfferLotApplePurchaseRequest : ApplePurchaseRequest, ISpecialOfferLotPurchaseRequest, IRequest<SpecialOfferLotPurchaseResponse>
{
    public int SpecialOfferLotId { get; set; }
    public int SpecialOfferId { get; set; }
}

[HttpCall(HttpService.Lobby, "/market/google/special/purchase")]
public class SpecialOfferLotGooglePurchaseRequest : GooglePurchaseRequest, ISpecialOfferLotPurchaseRequest, IRequest<SpecialOfferLotPurchaseResponse>
{
    public int SpecialOfferLotId { get; set; }
    public int SpecialOfferId { get; set; }
}

[HttpCall(HttpService.Lobby, "/market/debug/special/purchase")]
public class SpecialOfferLotDebugPurchaseRequest : DebugPurchaseRequest, ISpecialOfferLotPurchaseRequest, IRequest<SpecialOfferLotPurchaseResponse>
{
    public int SpecialOfferLotId { get; set; }
    public int SpecialOfferId { get; set; }
}

public class SpecialOfferLotPurchaseResponse : InventoryUpdatedResponse
{
    /// <summary>
    /// The answer repeats both ids from the request, so the client can tell which package was
    /// bought without keeping the request.
    /// </summary>
    public int SpecialOfferLotId { get; set; }
    public int SpecialOfferId { get; set; }
    public AnalyticsDeltaDto? AnalyticsDelta { get; set; }
}

/// <summary>
/// Has the same fields as the regular Apple request, but its route and interface differ, and a
/// TriggerOfferCaptureRequest comes before it.
/// </summary>
[HttpCall(HttpService.Lobby, "/market/apple/trigger/purchase")]
public class TriggerOfferApplePurchaseRequest : ApplePurchaseRequest, ITriggerOfferPurchaseRequest, IRequest<TriggerOfferPurchaseResponse>
{
    public int OfferDescriptorId { get; set; }
}

[HttpCall(HttpService.Lobby, "/market/google/trigger/purchase")]
public class TriggerOfferGooglePurchaseRequest : GooglePurchaseRequest, ITriggerOfferPurchaseRequest, IRequest<TriggerOfferPurchaseResponse>
{
    public int OfferDescriptorId { get; set; }
}

[HttpCall(HttpService.Lobby, "/market/debug/trigger/purchase")]
public class TriggerOfferDebugPurchaseRequest : DebugPurchaseRequest, ITriggerOfferPurchaseRequest, IRequest<TriggerOfferPurchaseResponse>
{
    public int OfferDescriptorId { get; set; }
}

/// <summary>
/// Does not repeat the offer id, unlike the answer for special lots, so the client has to remember
/// which offer it paid for.
/// </summary>
public class TriggerOfferPurchaseResponse : InventoryUpdatedResponse
{
    public AnalyticsDeltaDto? AnalyticsDelta { get; set; }
}
