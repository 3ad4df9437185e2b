using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

static class NoAdsPopup
{
    /// <summary>Says that there is no video to show; the player can only agree.</summary>
    public static UIHistoryItem? OpenNoAdsPopup(this UIConfig uiConfig, Action? onAccept = null) => uiConfig.InfoPopup.Open(new InfoPopupData
    {
        Title = ScriptLocalization.warning,
        Content = ScriptLocalization.no_ads_available,
        DisabelCloseBtn = true,
        DisableBackButtonClick = true,
        AcceptEvent = onAccept,
    });
}
