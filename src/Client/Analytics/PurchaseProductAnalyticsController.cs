/*
 * Reports the bank's openings and purchases together with what led to them. A feature records its
 * reason with SetPurchaseTriggerType; PL_SendBankOpen reports it when the bank opens,
 * AttemptToBuyProduct decides whether it also explains the purchase and fixes window, product and
 * isAuto, and PL_SendBankPurchase sends these with each result. So a purchase has to be announced
 * before its results are reported. The special offer events stand apart: they use none of this
 * remembered state and describe the contents of the lots in a compact text.
 */
using Game.Net;
using Game.Sessions;
using Game.Shop;
using Game.UI;
using Platform;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Types.Dtos;

namespace Game.Analytics;

// The names of these values are what the events say.
public enum PurchaseTriggerType
{
    shop = 0,
    revive = 1,
    open_chest = 2,
    buy_coins = 3,
    buy_energy = 4,
    clan_create = 5,
    buy_coins_to_updgrade_talents = 6,
    buy_coins_to_upgrade_equip = 7,
    bank_buy_coins = 8,
}

/// <summary>The first six are the tabs of the bank.</summary>
public enum ActiveWindowType { offers = 0, chest = 1, ad_tab = 2, crystals = 3, gold = 4, energy = 5, others_window = 6 }

/// <summary>
/// Not sent itself: it decides which window is reported and whether a recorded reason applies.
/// </summary>
public enum ProductToBuyType { SpecialOffer = 0, TriggerOffer = 1, Crystals = 2 }

/// <summary>
/// The name of the value is sent as Result, so renaming a member changes the events.
/// </summary>
public enum ResultBankPurchaseType { Pending = 0, Complete = 1, ProductCredited = 2, Error = 3 }

/// <summary>Where the player saw the special offer, as the events number it.</summary>
public static class SpecialOfferOpenings
{
    public const int None = -1, PopupByItself = 0, Bank = 1, PopupByPlayer = 2;
}

/// <summary>Remembers why the player went to the bank and where a purchase began, and reports the bank's openings and purchases with that.</summary>
public sealed class PurchaseProductAnalyticsController : Controller
{
    const string DefaultTriggerId = "shop";

    [Inject] readonly AnalyticsContext analytics = null!;
    [Inject] readonly UIConfig ui = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserTalentController talents = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly SessionReviveController revives = null!;
    [Inject] readonly PurchaseController purchases = null!;
    [Inject] readonly LootBagDtoToLootDescriptorConverter toLoot = null!;

    (PurchaseTriggerType Type, string Id) trigger = (PurchaseTriggerType.shop, DefaultTriggerId);

    /// <summary>The trigger was recorded, and no purchase has used it yet.</summary>
    bool hasReason;

    // The purchase that was announced last.
    string storeProductId = "", productId = "";
    ActiveWindowType window;
    bool isAuto;

    /// <summary>True from the moment that a feature sends the player to the bank until the opening is reported.</summary>
    public bool BankOpenAutomatically { get; set; }

    /// <summary>
    /// Inferred from the missing main menu view. Whenever this is true, openings and purchases are
    /// put down to a revival.
    /// </summary>
    bool IsInBattle => ui.MainMenu.View == null;

    /// <summary>Call it before sending the player to the bank.</summary>
    public void SetPurchaseTriggerType(PurchaseTriggerType type, string triggerId)
    {
        trigger = (type, triggerId);
        // Two flags, because they are used up separately: BankOpenAutomatically by the report of
        // the opening, hasReason by the next announced purchase.
        hasReason = BankOpenAutomatically = true;
    }

    /// <summary>A reason explains the next purchase of crystals, and further ones of the same product.</summary>
    public void AttemptToBuyProduct(ProductToBuyType productType, string packName, string buyedProductId)
    {
        // With the reason buy_energy, buying crystal pack A keeps it and uses up hasReason; A
        // again still keeps it, because the product is the same; pack B then falls back to shop. A
        // special offer bought right after the reason was recorded falls back too, unless the
        // reason is a revival.
        var keepsTrigger = hasReason
            ? productType == ProductToBuyType.Crystals || trigger.Type == PurchaseTriggerType.revive
            : storeProductId == "" || storeProductId == buyedProductId;
        if (!keepsTrigger)
            trigger = (PurchaseTriggerType.shop, DefaultTriggerId);
        // Has to follow the comparison above, which needs the product of the previous attempt.
        storeProductId = buyedProductId;
        hasReason = false;

        var specialPopup = ui.SpecialOfferPopup.View;
        var triggerWindow = ui.TriggeredOfferWindow.View ?? ui.TriggeredOfferPopup.View;
        // An offer counts as bought in another window only while its own popup or window is open;
        // otherwise it was bought on the bank's offers tab.
        window = productType switch
        {
            ProductToBuyType.Crystals => ActiveWindowType.crystals,
            ProductToBuyType.SpecialOffer when specialPopup != null => ActiveWindowType.others_window,
            ProductToBuyType.TriggerOffer when triggerWindow != null => ActiveWindowType.others_window,
            _ => ActiveWindowType.offers,
        };
        productId = $"{window}_{packName}";
        // The special offer popup is asked first, and the triggered window only when the popup is
        // absent or has no data. With neither, the purchase isn't automatic outside battle.
        isAuto = IsInBattle || (specialPopup?.Data?.AutoOpen ?? triggerWindow?.Data?.AutoOpen ?? false);
        // Comes last because it replaces the trigger chosen above. It also sets hasReason again,
        // so the next attempt keeps the revival trigger.
        if (IsInBattle)
            SetPurchaseTriggerType(PurchaseTriggerType.revive, GetTriggerIdForRevive());
    }

    public void PL_SendBankPurchase(ResultBankPurchaseType result, PurchaseFailureReason resultExt = PurchaseFailureReason.Unknown)
    {
        // The id holds the price, the room and the run count, so it is rebuilt at each result
        // instead of reusing the one from the announcement.
        if (trigger.Type == PurchaseTriggerType.revive)
            trigger.Id = GetTriggerIdForRevive();

        // IsAuto, product and window are those fixed by AttemptToBuyProduct, even if the popups
        // have closed since. ResultExt says Unknown unless the caller gives a failure reason.
        var data = BankEvent(isAuto, trigger);
        data["ProductId"] = productId;
        data["Result"] = result.ToString();
        data["ResultExt"] = resultExt.ToString();
        analytics.PL_LogEventBankPurchase(WithWindow(data, window));
    }

    public void PL_SendBankOpen(int pageIndex)
    {
        // Battle outranks a recorded reason, and a recorded reason outranks the plain shop.
        var cause = IsInBattle ? (PurchaseTriggerType.revive, GetTriggerIdForRevive())
            : BankOpenAutomatically ? trigger
            : (PurchaseTriggerType.shop, DefaultTriggerId);
        // Some causes name the window themselves, whatever page is open. For the rest the page
        // index is cast, so the tabs must keep the order of ActiveWindowType: page 4 is gold.
        var shown = cause.Item1 switch
        {
            PurchaseTriggerType.revive => ActiveWindowType.offers,
            PurchaseTriggerType.open_chest or PurchaseTriggerType.buy_coins or PurchaseTriggerType.buy_energy => ActiveWindowType.crystals,
            _ => (ActiveWindowType)pageIndex,
        };
        analytics.PL_LogEventBankOpen(WithWindow(BankEvent(IsInBattle || BankOpenAutomatically, cause), shown));
        // Cleared only after the event has read it. The trigger and hasReason stay, so a purchase
        // made during this visit can still use the reason.
        BankOpenAutomatically = false;
    }

    /// <summary>The prices follow the controller's order of the lots and the contents the server's, so they need not belong together.</summary>
    public void PL_SendSpecialOfferOpen(int openingStatus, BankOffersController offers)
    {
        if (offers.SpecialData?.SpecialOfferLots is not { } contents || !analytics.IsInited)
            return;

        string[] places = ["First", "Second", "Third"];
        Dictionary<string, object?> data = new() { ["OpeningStatus"] = openingStatus };
        // Three prices and three texts are sent however many lots there are; a missing lot has the
        // price 0.
        foreach (var (index, place) in places.Index())
            data[$"{place}OfferPrice"] = PriceOf(offers.SpecialOffersDescriptors.ElementAtOrDefault(index));
        foreach (var (index, place) in places.Index())
            data[$"{place}OfferString"] = GetSpecialOffersStringForAnalytic(contents.ElementAtOrDefault(index));
        SendSpecialOfferEvent("SpecialOfferOpen", data);
    }

    public void PL_SendSpecialOfferPurchase(int openingStatus, SpecialOfferLotDescriptor purchasedOffer, BankOffersController offers)
    {
        if (!analytics.IsInited)
            return;

        // Lots bought earlier become null instead of being filtered out, so the others keep their
        // places. With lots 1, 2 and 3, buying 2 when 1 is already bought gives a second price of
        // 0 and lot 3 as the third.
        var others = offers.SpecialOffersDescriptors.Where(lot => lot.Id != purchasedOffer.Id).OrderBy(lot => lot.Id)
            .Select(lot => offers.CheckIfPurchasedSpecialLot(lot) ? null : lot).ToList();
        var (second, third) = (others.ElementAtOrDefault(0), others.ElementAtOrDefault(1));
        SendSpecialOfferEvent("SpecialOfferPurchase", new()
        {
            ["OpeningStatus"] = openingStatus,
            ["Price"] = PriceOf(purchasedOffer),
            ["SecondOfferPrice"] = PriceOf(second),
            ["ThirdOfferPrice"] = PriceOf(third),
            ["OfferString"] = Contents(purchasedOffer),
            ["SecondOfferString"] = Contents(second),
            ["ThirdOfferString"] = Contents(third),
        });

        string Contents(SpecialOfferLotDescriptor? lot) => GetSpecialOffersStringForAnalytic(lot == null ? null : offers.FindLotData(lot));
    }

    /// <summary>Coins, gems, then rarity and number of weapons, armours, spirits and elementals, then keys: C-500_G-0_W4-2_A0-0_S0-0_E0-0_K3-2.</summary>
    public string GetSpecialOffersStringForAnalytic(SpecialOfferLotDataDto? lot)
    {
        // A lookup returns an empty group for an absent type, so the sums below come to 0 without
        // a check.
        var rows = toLoot.Convert(lot?.LootBag).ToLookup(row => row.Type);
        if (rows.Count == 0)
            return "";

        LootItemType[] keyKinds = [LootItemType.UncommonKey, LootItemType.RareKey, LootItemType.LegendaryKey];
        // Only the first kind present is reported: 1 uncommon and 2 legendary keys give K1-1. With
        // none of the three, the index is -1 and the text K0-0.
        var keyKind = Array.FindIndex(keyKinds, kind => Sum(kind) > 0);
        // Rarity is the enum's number plus one, leaving 0 for no item, and comes from the last row
        // of that kind. Rows of amounts 0 and 2 count as 3 items, since each row counts at least
        // once.
        return $"C-{Sum(LootItemType.Gold)}_G-{Sum(LootItemType.Crystal)}_W{Items(LootItemType.EquipmentWeapon)}_A{Items(LootItemType.EquipmentArmor)}"
            + $"_S{Items(LootItemType.EquipmentTotem)}_E{Items(LootItemType.EquipmentPet)}_K{keyKind + 1}-{(keyKind < 0 ? 0 : Sum(keyKinds[keyKind]))}";

        int Sum(LootItemType type) => rows[type].Sum(row => row.Amount);

        // Items of one kind and rarity share a row, so they are counted by its amount.
        string Items(LootItemType type) => $"{(int?)rows[type].LastOrDefault()?.Rarity + 1 ?? 0}-{rows[type].Sum(row => Math.Max(row.Amount, 1))}";
    }

    static Dictionary<string, object?> BankEvent(bool isAutomatic, (PurchaseTriggerType Type, string Id) cause) =>
        new() { ["IsAuto"] = isAutomatic ? 1 : 0, ["TriggerSourceId"] = cause.Type.ToString(), ["TriggerId"] = cause.Id };

    /// <summary>
    /// Copies the event before adding the player's state, so the caller's dictionary is left
    /// unchanged.
    /// </summary>
    Dictionary<string, object?> WithWindow(Dictionary<string, object?> data, ActiveWindowType shown) => new(data)
    {
        ["ActiveWindow"] = shown.ToString(),
        ["AccountLevel"] = user.AccountLevel.Current,
        ["TalentsLevelid"] = AnalyticsHelper.GetTalentsStr(talents),
        ["UserPower"] = user.Power.Current,
    };

    void SendSpecialOfferEvent(string name, Dictionary<string, object?> data) => analytics.LogBackEndEvent(name, new(data)
    {
        ["WorldOpenedId"] = (int)campaign.MaxChapterId,
        ["AccountLevel"] = user.AccountLevel.Current,
        ["UserPower"] = user.Power.Current,
    });

    double PriceOf(SpecialOfferLotDescriptor? lot) => lot == null ? 0 : purchases.GetPriceInDollar(lot.ProductDescriptorId);

    /// <summary>
    /// Gives for example Price30_W2_M5_R7_N3. The price is 0 while there is no revive data.
    /// </summary>
    string GetTriggerIdForRevive()
    {
        var runs = AnalyticsPrefs.GetRunCountInWorld(session.ChapterMission.Chapter, session.ChapterMission.Mission);
        var price = revives.CurrentReviveData?.CrystalCost ?? 0;
        return $"Price{price}_W{(int)campaign.CurrentChapterId}_M{(int)campaign.CurrentMissionId}_R{session.LevelNumber}_N{runs}";
    }
}
