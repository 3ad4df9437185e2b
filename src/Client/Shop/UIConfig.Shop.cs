using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<BankWindow, BankWindowData> BankWindow { get; } = new("Prefabs/Windows/BankWindow", roots.MenuWindows);
    public UIInfo<SpecialOfferPopup, SpecialOfferPopupData> SpecialOfferPopup { get; } = new("Prefabs/Popups/SpecialOfferPopup", roots.MenuWindows);
    public UIInfo<TriggeredOfferWindow, TriggeredOfferWindowData> TriggeredOfferWindow { get; } =
        new("Prefabs/Windows/TriggeredOfferWindow", roots.MenuWindows);
    public UIInfo<TriggeredOfferPopup, TriggeredOfferWindowData> TriggeredOfferPopup { get; } = new("Prefabs/Popups/TriggeredOfferPopup", roots.Popups);
    public UIInfo<BuyConfirmPopup, BuyConfirmPopupData> BuyMoreCoinsPopup { get; } = new("Prefabs/Popups/BuyConfirmPopup", roots.Popups);
    public UIInfo<BuyAvatarPopup, BuyAvatarPopupData> BuyAvatarPopup { get; } = new("Prefabs/Popups/AvatarsPopups/BuyAvatarPopup", roots.Popups);
    public UIInfo<BuyEnergyPopup> BuyEnergyPopup { get; } = new("Prefabs/Popups/BuyEnergyPopup", roots.Popups);
    public UIInfo<LateGoodsPopup, LateGoodsPopupData> LateGoodsPopup { get; } = new("Prefabs/Popups/LateGoodsPopup", roots.Popups);

    public UIInfo<ChestDropInfoPopup, ChestDropInfoPopupData> ChestDropInfoPopup { get; } =
        new("Prefabs/Popups/ChestDropInfoPopup/ChestDropInfoPopup", roots.Popups);

    /// <summary>One offer has a popup, several have a window.</summary>
    public IUIInfo<TriggeredOfferWindow, TriggeredOfferWindowData> TriggeredOfferView(int offerCount) =>
        offerCount < 2 ? TriggeredOfferPopup : TriggeredOfferWindow;

    /// <summary>Closes what covers the menu and shows a tab of the bank page. A battle has no menu, and gets the bank's window.</summary>
    /// <param name="cause">Why the player needs crystals, for the report of their purchase.</param>
    public void GoToBank(TypeBankTab tab, BankWindowData? cause = null)
    {
        if (MainMenu.View is not { BankPage: var bank })
        {
            BankWindow.Open(cause);
            return;
        }

        MainMenu.Controller.CloseAll(UICloseParams.PopupAndWindowAndTopWindow);
        if (cause != null)
            bank.GetCurrencyBankTab(tab)?.InitAnalyticData(cause);
        bank.ScrollTo(tab);
    }
}
