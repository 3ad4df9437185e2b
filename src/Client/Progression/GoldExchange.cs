using Game.UI.Views;
using Game.Utils.ExtensionMethods;
using Platform;
using Settings.Game;

namespace Game.UI;

/// <summary>Offers to make up missing gold with crystals, and the way to the bank when those are short too.</summary>
public sealed class GoldExchange : Controller
{
    [Inject] readonly UserGoldController gold = null!;
    [Inject] readonly UserCrystalController crystals = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    /// <param name="buy">Sends the purchase with the exchange in it.</param>
    /// <param name="bankData">Tells the bank what the player came for.</param>
    public void Offer(int price, Action buy, BankWindowData? bankData = null)
    {
        var chapter = campaign.CampaignProgress.TryGetNextMission(out var next, out _) ? (int)next : 0;
        var question = new BuyConfirmPopupData { Title = ScriptLocalization.ShopMoreGold_Title, Icon = Sprite.Of("currency/gold-bag") };
        question.Update = () =>
        {
            // The server exchanges what is missing when it is asked, and an earlier purchase may still be on its way.
            var missing = Math.Max(1, price - gold.Gold.Current);
            question.Description = string.Format(ScriptLocalization.ShopMoreGold_Desc, missing.ToCommaString());
            question.CrystalCount = settings.GetCrystalAmountToExchange(missing, chapter);
        };
        question.CanBuy = () => !equipment.IsUpgrading;
        question.Buy = () =>
        {
            if (crystals.Crystal.Current >= question.CrystalCount)
                buy();
            else
                OfferBank(question.CrystalCount - crystals.Crystal.Current, bankData);
        };
        question.Update();
        uiConfig.BuyMoreCoinsPopup.Open(question);
    }

    void OfferBank(int missingCrystals, BankWindowData? bankData) => uiConfig.BuyMoreCoinsPopup.Open(new BuyConfirmPopupData
    {
        Title = ScriptLocalization.ShopMoreCrystals_Title,
        Description = string.Format(ScriptLocalization.ShopMoreCrystals_Desc, missingCrystals.ToCommaString()),
        Icon = Sprite.Of("currency/crystal-pile"),
        Buy = () => uiConfig.GoToBank(TypeBankTab.Crystal, bankData),
    });
}
