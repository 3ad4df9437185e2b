using Game.UI.Views;
using Platform;
using Settings.Game;

namespace Game.UI;

/// <summary>Offers to make up missing gold with crystals, and the way to the bank when those are short too.</summary>
public sealed class GoldExchange : Controller
{
    [Inject] readonly UserGoldController gold = null!;
    [Inject] readonly UserCrystalController crystals = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    /// <param name="buy">Sends the purchase with the exchange in it.</param>
    /// <param name="bankData">Tells the bank what the player came for.</param>
    public void Offer(int price, Action buy, BankWindowData? bankData = null)
    {
        var missing = price - gold.Gold.Current;
        var chapter = campaign.CampaignProgress.TryGetNextMission(out var next, out _) ? (int)next : 0;
        var cost = settings.GetCrystalAmountToExchange(missing, chapter);
        uiConfig.BuyMoreCoinsPopup.Open(new BuyConfirmPopupData
        {
            Title = ScriptLocalization.ShopMoreGold_Title,
            Description = string.Format(ScriptLocalization.ShopMoreGold_Desc, missing),
            Icon = Sprite.Of("currency/gold-bag"),
            CrystalCount = cost,
            Buy = () =>
            {
                if (crystals.Crystal.Current >= cost)
                    buy();
                else
                    OfferBank(cost - crystals.Crystal.Current, bankData);
            },
        });
    }

    void OfferBank(int missingCrystals, BankWindowData? bankData) => uiConfig.BuyMoreCoinsPopup.Open(new BuyConfirmPopupData
    {
        Title = ScriptLocalization.ShopMoreCrystals_Title,
        Description = string.Format(ScriptLocalization.ShopMoreCrystals_Desc, missingCrystals),
        Icon = Sprite.Of("currency/crystal-pile"),
        Buy = () => uiConfig.GoToBank(TypeBankTab.Crystal, bankData),
    });
}
