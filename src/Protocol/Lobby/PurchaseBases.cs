/*
 * Splits a store purchase into two halves: abstract classes carry the proof of payment, and
 * interfaces name what was bought. A concrete request takes one of each, so payment can be handled
 * by base class and goods by interface.
 */
namespace Shared.Protocol.Lobby.Base;

/// <summary>The store's proof of one purchase.</summary>
public abstract class InappPurchaseRequest
{
    public string Receipt { get; set; }

    /// <summary>The price as the store showed it, in <see cref="OriginalCurrency"/>.</summary>
    public double OriginalAmount { get; set; }

    public string OriginalCurrency { get; set; }
    public string TransactionId { get; set; }
}

/// <summary>
/// Adds no fields; the type itself tells which store has to confirm the receipt.
/// </summary>
public abstract class ApplePurchaseRequest : InappPurchaseRequest;

public abstract class GooglePurchaseRequest : InappPurchaseRequest;

public abstract class DebugPurchaseRequest : InappPurchaseRequest;

public interface IFallbackPurchaseRequest
{
    string ProductId { get; set; }
}

public interface IRegularOfferPurchaseRequest
{
    int OfferDescriptorId { get; set; }
}

public interface ISpecialOfferLotPurchaseRequest
{
    int SpecialOfferLotId { get; set; }
    int SpecialOfferId { get; set; }
}

/// <summary>
/// Has the same member as IRegularOfferPurchaseRequest but stays separate, so that a type test
/// tells the two kinds of offer apart.
/// </summary>
public interface ITriggerOfferPurchaseRequest
{
    int OfferDescriptorId { get; set; }
}
