using System.Globalization;
using Game.Analytics;
using Game.Extensions;
using Game.Net;
using Game.UI;
using Game.UI.Views;
using Platform;
using Settings.Game.Entity;
using Shared.Protocol;
using Shared.Protocol.Lobby;
using Shared.Protocol.Lobby.Base;
using Shared.Types.Enums;

namespace Game.Shop;

// The road of real money: a lot or a trigger offer is captured at the server; the store takes the payment; the server gets the receipt
// and gives the goods; only then the purchase is confirmed at the store. Wherever that is cut short, the receipt is sent again as soon as
// the server answers, in this run or a later one, while the buyer's game is signed in.
public sealed partial class PurchaseController
{
    [Inject] readonly IAPController store = null!;
    [Inject] readonly UIConfig ui = null!;
    [Inject] readonly EquipmentRewardController receivedEquipment = null!;
    [Inject] readonly AnalyticsContext analytics = null!;
    [Inject] readonly PurchaseProductAnalyticsController reports = null!;
    [Inject] readonly PersistenceController persistence = null!;
    [Inject] readonly LateGoodsController lateGoods = null!;

    /// <summary>The purchases whose receipts are being sent.</summary>
    readonly HashSet<string> underWay = [];

    /// <summary>Purchases that the server holds no goods for in this game, so another one has bought them.</summary>
    readonly HashSet<string> notCaptured = [];

    PersistenceValueSubscriber<string> toldOf = null!;

    IEnumerable<Purchase> OfOtherGames =>
        (store.ProductsWithReceipt ?? []).Where(purchase => !store.IsOwn(purchase) || notCaptured.Contains(purchase.Transaction));

    // For analytics: the store purchase that was begun last.
    public string LastBuyedProductId { get; set; } = "";
    public string LastBuyedPackName { get; set; } = "";

    public ProductDescriptor? GetProductByDescriptorId(int id) => settings.Products.Find(row => row.Id == id);
    public ProductDescriptor? GetProductByProductId(string productId) => settings.Products.Find(row => row.ProductId == productId);
    public StoreProduct? GetProductMetadata(InappOfferDescriptor offer) => store.GetProductMetadata(offer);
    public StoreProduct? GetProductMetadata(int productDescriptorId) => store.GetProductMetadata(productDescriptorId);

    /// <summary>0 for a product that the settings don't have.</summary>
    public double GetPriceInDollar(int productDescriptorId) => GetProductByDescriptorId(productDescriptorId)?.RealPriceInDollar ?? 0;

    /// <summary>The price as the store writes it; in dollars until the store has started.</summary>
    public string GetPriceText(int productDescriptorId) =>
        GetProductMetadata(productDescriptorId)?.PriceText ?? string.Create(CultureInfo.InvariantCulture, $"{GetPriceInDollar(productDescriptorId)} $");

    /// <summary>Tells the player once that a payment waits for another game to be played here again.</summary>
    public void TellOfOtherGame()
    {
        var waiting = string.Join(' ', OfOtherGames.Select(purchase => purchase.Transaction));
        if (waiting != "" && waiting != toldOf.Current)
            Tell(ScriptLocalization.Store_OtherGameTitle, ScriptLocalization.Store_OtherGame);
        toldOf.Current = waiting;
    }

    /// <param name="onFail">Hears of the server's failures; those of the store only open the popup.</param>
    public void BuyRegularOffer(RegularOfferDescriptor offer, Action? onSuccess = null, Action<ErrorCode>? onFail = null)
    {
        if (!CheckConnected(onFail))
            return;

        var pack = Announce(ProductToBuyType.Crystals, "bank_gems", offer.Id, 0, offer.ProductDescriptorId);
        var goods = string.Format(ScriptLocalization.Store_Crystals, bank.GetLoot(offer.BundleGroup)?.Sum(loot => loot.Amount));
        Pay(offer.Id, offer.ProductDescriptorId, goods, onFail: null, purchase =>
            Validate(purchase, new RegularOfferGooglePurchaseRequest { OfferDescriptorId = offer.Id }, onFail, () => Credited(purchase, pack, onSuccess)));
    }

    public void BuySpecialOffer(SpecialOfferLotDescriptor lot, int specialOfferId, Action? onSuccess, Action<ErrorCode>? onFail)
    {
        var pack = Announce(ProductToBuyType.SpecialOffer, "special_lot", lot.Id, lot.ProfitPercent, lot.ProductDescriptorId);
        Send(new SpecialOfferLotCaptureRequest { SpecialOfferLotId = lot.Id, SpecialOfferId = specialOfferId }, onFail, _ =>
            Pay(lot.Id, lot.ProductDescriptorId, ScriptLocalization.Get($"SpecialLot_{lot.Id}"), onFail, purchase =>
                Validate(purchase, new SpecialOfferLotGooglePurchaseRequest { SpecialOfferLotId = lot.Id, SpecialOfferId = specialOfferId }, onFail, () =>
                {
                    // Read before the caller closes the popup in which the lot was bought.
                    var opening = SpecialOfferOpening();
                    Credited(purchase, pack, onSuccess);
                    reports.PL_SendSpecialOfferPurchase(opening, lot, bank);
                })));
    }

    public void BuyTriggerOffer(TriggerOfferDescriptor offer, Action? onSuccess, Action<ErrorCode>? onFail)
    {
        var pack = Announce(ProductToBuyType.TriggerOffer, "trigger_lot", offer.Id, offer.ProfitPercent, offer.ProductDescriptorId);
        Send(new TriggerOfferCaptureRequest { OfferDescriptorId = offer.Id }, onFail, _ =>
            Pay(offer.Id, offer.ProductDescriptorId, TriggeredOfferController.TitleOf(offer), onFail, purchase =>
                Validate(purchase, new TriggerOfferGooglePurchaseRequest { OfferDescriptorId = offer.Id }, onFail, () => Credited(purchase, pack, onSuccess))));
    }

    protected override void OnPreinitialize() => toldOf = new(Lifetime, persistence[nameof(PurchaseController)]["ToldOfOtherGame"], "");

    protected override void OnInitialize()
    {
        store.ExecuteOnReady(Lifetime, ProcessingUnconfirmedProducts);
        rpc.OnNetworkStateChanged.Subscribe(Lifetime, _ => ProcessingUnconfirmedProducts());
    }

    static string PackPrice(double dollars) => dollars.ToString("#.##", CultureInfo.InvariantCulture);

    /// <summary>The receipt is invalid, or has brought its goods already. After any other refusal, the goods may still reach the game of the buyer.</summary>
    static bool IsSettled(ErrorCode refusal) =>
        refusal is ErrorCode.InappPurchaseValidationError or ErrorCode.InappPurchaseAlreadyConsumed or ErrorCode.InappPurchaseDuplicateTransaction;

    void ProcessingUnconfirmedProducts()
    {
        if (!rpc.Connected)
            return;

        foreach (var purchase in (store.ProductsWithReceipt ?? []).Where(purchase => store.IsOwn(purchase) && underWay.Add(purchase.Transaction)).ToArray())
            Deliver(purchase);
    }

    /// <summary>A refused purchase stays under way, so it is tried again only after the next start.</summary>
    void Deliver(Purchase purchase)
    {
        var request = AddReceipt(new FallbackGooglePurchaseRequest { ProductId = purchase.Product.Id }, purchase);
        rpc.RequestUntilAnswered(request).Subscribe(result =>
        {
            if (result.IsSuccess || IsSettled(result.Error))
                store.ConfirmPendingPurchase(purchase);
            else if (result.Error is ErrorCode.TriggerOfferIsNotCaptured or ErrorCode.SpecialOfferLotIsNotCaptured)
                notCaptured.Add(purchase.Transaction);

            // The store has signed the receipt, but with a key that is lost.
            if (result.Error == ErrorCode.InappPurchaseValidationError)
                LossNotice.Show(FileLoss.Everything);

            if (result.Result is not { } answer)
                return;

            var dollars = GetProductByProductId(purchase.Product.Id)?.RealPriceInDollar ?? 0;
            analytics.LogPayment(purchase, (double)purchase.Product.Price, $"RESTORE_{PackPrice(dollars)}");
            lateGoods.Add(answer.InventoryDelta);
        });
    }

    /// <summary>Gives the name under which analytics knows the pack.</summary>
    string Announce(ProductToBuyType type, string prefix, int offerId, int percent, int productDescriptorId)
    {
        LastBuyedProductId = store.GetProductId(productDescriptorId) ?? "";
        LastBuyedPackName = $"{prefix}_{offerId}_{percent}_{PackPrice(GetPriceInDollar(productDescriptorId))}";
        reports.AttemptToBuyProduct(type, LastBuyedPackName, LastBuyedProductId);
        return LastBuyedPackName;
    }

    void Pay(int offerId, int productDescriptorId, string goods, Action<ErrorCode>? onFail, Action<Purchase> onPaid) => store.Purchase(
        offerId, productDescriptorId, onPaid,
        onProcessing: step =>
            reports.PL_SendBankPurchase(step == PurchaseProcessingResult.Pending ? ResultBankPurchaseType.Pending : ResultBankPurchaseType.Complete),
        onFail: reason =>
        {
            onFail?.Invoke(reason.ToErrorCode());
            Log.Write(LogType.Error, $"Purchase fail reason: {reason}");
            reports.PL_SendBankPurchase(ResultBankPurchaseType.Error, reason);

            // A player who has changed his mind needs no news of it.
            if (reason == PurchaseFailureReason.UserCancelled)
                return;

            var isOfOtherGame = reason == PurchaseFailureReason.ExistingPurchasePending
                && OfOtherGames.Any(purchase => purchase.Product.Id == store.GetProductId(productDescriptorId));
            Tell(ScriptLocalization.Error_Title, isOfOtherGame ? ScriptLocalization.Store_OtherGame : ScriptLocalization.Get($"Errors/{reason.ToErrorCode()}"));
        },
        goods);

    void Validate<T>(Purchase purchase, IRequest<T> request, Action<ErrorCode>? onFail, Action onCredited) where T : InventoryUpdatedResponse
    {
        underWay.Add(purchase.Transaction);
        rpc.Rpc.Request(AddReceipt(request, purchase)).Subscribe(result =>
        {
            if (result.Result is { } answer)
            {
                receivedEquipment.SetEquipmentData(answer.InventoryDelta);
                store.ConfirmPendingPurchase(purchase);
                onCredited();
                return;
            }

            if (IsSettled(result.Error))
            {
                errors.ShowError(result.Error);
                store.ConfirmPendingPurchase(purchase);
            }
            else
            {
                Tell(ScriptLocalization.Store_PendingTitle, ScriptLocalization.Store_Pending);
                Deliver(purchase);
            }

            onFail?.Invoke(result.Error);
        });
    }

    static IRequest<T> AddReceipt<T>(IRequest<T> request, Purchase purchase)
    {
        var proof = (InappPurchaseRequest)request;
        proof.Receipt = purchase.Receipt;
        proof.TransactionId = purchase.Transaction;
        proof.OriginalAmount = (double)purchase.Product.Price;
        proof.OriginalCurrency = purchase.Product.Currency;
        return request;
    }

    void Credited(Purchase purchase, string pack, Action? onSuccess)
    {
        onSuccess?.Invoke();
        analytics.LogPayment(purchase, (double)purchase.Product.Price, pack);
        reports.PL_SendBankPurchase(ResultBankPurchaseType.ProductCredited);
    }

    void Tell(string title, string text) => ui.InfoPopup.Open(new InfoPopupData { Title = title, Content = text, DisabelCloseBtn = true });

    int SpecialOfferOpening() =>
        ui.MainMenu.View?.BankPage.IsOpened == true || ui.BankWindow.View != null ? SpecialOfferOpenings.Bank
        : ui.SpecialOfferPopup.View?.Opening ?? SpecialOfferOpenings.None;
}
