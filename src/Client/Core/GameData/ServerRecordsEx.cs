using Game.Utils.Extensions;
using PellucorSDK;
using Platform;
using Settings.Game.Entity;
using Shared.Protocol.Identity.Data;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Extensions
{
    public static class OfferDescriptorEx
    {
        public static int GetCost(this OfferDescriptor offer) => offer switch
        {
            BattleOfferDescriptor battle => battle.Cost,
            ChestOfferDescriptor chest => chest.CrystalCost,
            EnergyOfferDescriptor energy => energy.CrystalCost,
            MarketOfferDescriptor market => market.Cost,
            _ => throw new InvalidOperationException("Offer haven't default cost. May to get it in other way."),
        };
    }

    public static class MailDtoEx
    {
        /// <summary>A value that the mail brings for its text; empty when it brings none.</summary>
        public static string GetParameterValue(this MailDto mail, MailParam parameter) =>
            mail.Parameters?.Find(entry => entry.Key == parameter)?.Value ?? "";
    }

    public static class BageDtoEx
    {
        public static bool ShowCup(this BadgeDto badge) => badge.Cup != null && (int)badge.Cup.Place is >= 1 and <= 3;
    }

    public static class OrvellIdEx
    {
        /// <summary>Names the signed-in account to the game's server; none before the account service has answered, and none without an account.</summary>
        public static OrvellData? ToOrvellData(this Account? _) =>
            OrvellId.IsInitialized && OrvellId.CurrentAccount is { } account ? new OrvellData { Id = (ulong)account.Id, Token = account.Token } : null;
    }

    public static class PurchaseFailureReasonEx
    {
        public static ErrorCode ToErrorCode(this PurchaseFailureReason reason) => reason switch
        {
            PurchaseFailureReason.PurchasingUnavailable or PurchaseFailureReason.ProductUnavailable => ErrorCode.OfferIsUnavailable,
            PurchaseFailureReason.ExistingPurchasePending => ErrorCode.InappPurchaseAlreadyConsumed,
            PurchaseFailureReason.SignatureInvalid => ErrorCode.InappPurchaseProductMismatch,
            PurchaseFailureReason.UserCancelled or PurchaseFailureReason.PaymentDeclined => ErrorCode.InappPurchaseValidationError,
            PurchaseFailureReason.DuplicateTransaction => ErrorCode.InappPurchaseDuplicateTransaction,
            _ => ErrorCode.UnknownError,
        };
    }
}

namespace Game.Assets.Scripts.Extensions
{
    public static class InventoryDeltaEx
    {
        /// <summary>Whether the change spent chest keys.</summary>
        public static bool ContainsKeys(this IEnumerable<InventoryItemDto> items) =>
            items.OfType<ResourceItemDto>().Any(item => item.Count < 0 && item.ItemType.CanConvertToChestType());
    }
}
