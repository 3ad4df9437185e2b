using Server.Features.Competitions;
using Server.Players;
using Server.Storage;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;
using Shared.Protocol.Lobby.Base;

namespace Server.Features;

/// <summary>
/// What is paid for in the platform's store. A lot or a trigger offer is captured first, which puts its goods aside; then the receipt
/// brings them. The client gives a purchase up when its receipt is refused as false or used; after any other refusal it asks again some day.
/// </summary>
static class StorePurchases
{
    public static CaptureSpecialOfferLotResponse Answer(Player player, SpecialOfferLotCaptureRequest request)
    {
        var offer = player.Character.Offers.SpecialOffer!;
        if (offer.NextOfferUpdateTime == NewPlayer.Never)
            throw new Refusal(ErrorCode.SpecialOffersAreDisabled);

        var descriptor = player.Settings.SpecialOfferLots.Find(row => row.Id == request.SpecialOfferLotId)
            ?? throw new Refusal(ErrorCode.InvalidSpecialOfferLotDescriptor);
        var lot = offer.SpecialOfferLots.Find(it => it.SpecialOfferLotId == descriptor.Id);
        if (offer.OfferId != request.SpecialOfferId || lot is not { IsPurchased: false })
            throw new Refusal(ErrorCode.SpecialOfferIsNotActive);

        player.State.Captures[descriptor.Id] =
            new() { ProductDescriptorId = descriptor.ProductDescriptorId, Goods = lot.LootBag, OfferEnd = offer.NextOfferUpdateTime };
        return new();
    }

    public static TriggerOfferCaptureResponse Answer(Player player, TriggerOfferCaptureRequest request)
    {
        var descriptor = player.Settings.Offers.Find(row => row.Id == request.OfferDescriptorId) as TriggerOfferDescriptor
            ?? throw new Refusal(ErrorCode.InvalidOfferDescriptor);
        var offer = player.Character.Offers.TriggerOfferData!.Offers.Find(it => it.DescriptorId == descriptor.Id)
            ?? throw new Refusal(ErrorCode.TriggerOfferIsNotActive);

        var goods = player.Pack(player.Draw(descriptor.BundleGroup), scaleGold: true);
        player.State.Captures[descriptor.Id] = new() { ProductDescriptorId = descriptor.ProductDescriptorId, Goods = goods, OfferEnd = offer.OfferEndTimeUtc };
        return new();
    }

    public static RegularOfferPurchaseResponse Answer(Player player, RegularOfferGooglePurchaseRequest request)
    {
        Credit(player, request, receipt => receipt.OfferId == request.OfferDescriptorId);
        return new() { AnalyticsDelta = player.Milestones };
    }

    public static SpecialOfferLotPurchaseResponse Answer(Player player, SpecialOfferLotGooglePurchaseRequest request)
    {
        Credit(player, request, receipt => receipt.OfferId == request.SpecialOfferLotId);
        return new() { SpecialOfferLotId = request.SpecialOfferLotId, SpecialOfferId = request.SpecialOfferId, AnalyticsDelta = player.Milestones };
    }

    public static TriggerOfferPurchaseResponse Answer(Player player, TriggerOfferGooglePurchaseRequest request)
    {
        Credit(player, request, receipt => receipt.OfferId == request.OfferDescriptorId);
        return new() { AnalyticsDelta = player.Milestones };
    }

    /// <summary>A purchase of an earlier run, of which the client knows only the product.</summary>
    public static FallbackPurchaseResponse Answer(Player player, FallbackGooglePurchaseRequest request)
    {
        Credit(player, request, receipt => receipt.ProductId == request.ProductId);
        return new() { AnalyticsDelta = player.Milestones };
    }

    /// <summary>The signed receipt alone decides what is given; the request only has to agree with it.</summary>
    static void Credit(Player player, InappPurchaseRequest request, Func<StoreReceipt, bool> isAskedFor)
    {
        var receipt = StoreReceipt.Verify(request.Receipt, player.Work.Context.StoreKeyPath);
        if (receipt is null || receipt.OrderId != request.TransactionId)
            throw new Refusal(ErrorCode.InappPurchaseValidationError);
        if (player.Work.Database.FindCreditedAccount(receipt.OrderId) is { } account)
            throw new Refusal(account == player.State.AccountId ? ErrorCode.InappPurchaseAlreadyConsumed : ErrorCode.InappPurchaseDuplicateTransaction);
        if (!isAskedFor(receipt))
            throw new Refusal(ErrorCode.InappPurchaseProductMismatch);

        var (productDescriptorId, goods) = TakeGoods(player, receipt.OfferId);
        var product = player.Settings.Products.Find(row => row.Id == productDescriptorId);
        if (product?.ProductId != receipt.ProductId)
            throw new Refusal(ErrorCode.InappPurchaseProductMismatch);

        player.Give(goods);
        player.CountDeposit(product.RealPriceInDollar);
        if (player.Settings.SpecialOfferLots.Exists(lot => lot.Id == receipt.OfferId))
            player.Score(CompetitionTaskType.SpecialOfferBought, 1);
        player.Work.Database.AddCredited(receipt, player.State.AccountId, player.Now);
    }

    static (int ProductDescriptorId, LootBagDto Goods) TakeGoods(Player player, int offerId)
    {
        if (player.State.Captures.Remove(offerId, out var capture))
        {
            Close(player.Character.Offers, offerId, capture.OfferEnd);
            return (capture.ProductDescriptorId, capture.Goods);
        }

        return player.Settings.Offers.Find(row => row.Id == offerId) switch
        {
            RegularOfferDescriptor pack => (pack.ProductDescriptorId, player.Pack(player.Draw(pack.BundleGroup), scaleGold: false)),
            TriggerOfferDescriptor => throw new Refusal(ErrorCode.TriggerOfferIsNotCaptured),
            _ when player.Settings.SpecialOfferLots.Exists(lot => lot.Id == offerId) => throw new Refusal(ErrorCode.SpecialOfferLotIsNotCaptured),
            _ => throw new Refusal(ErrorCode.InappPurchaseProductMismatch),
        };
    }

    /// <summary>Ends the trigger offer that was bought, or marks the lot as bought if its special offer still runs.</summary>
    static void Close(OffersDataDto offers, int offerId, DateTime offerEnd)
    {
        offers.TriggerOfferData!.Offers.RemoveAll(offer => offer.DescriptorId == offerId);
        if (offers.SpecialOffer!.NextOfferUpdateTime == offerEnd)
            offers.SpecialOffer.SpecialOfferLots.Find(lot => lot.SpecialOfferLotId == offerId)?.IsPurchased = true;
    }
}
