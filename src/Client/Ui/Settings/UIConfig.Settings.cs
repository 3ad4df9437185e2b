using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<SettingsWindow> SettingsWindow { get; } = new("Prefabs/Windows/SettingsWindow", roots.MenuWindows);
    public UIInfo<LanguagePopup, LanguagePopupData> LanguagePopup { get; } = new("Prefabs/Popups/LanguagePopup", roots.Popups);
    public UIInfo<QualityPopup, QualityPopupData> QualityPopup { get; } = new("Prefabs/Popups/QualityPopup", roots.Popups);
    public UIInfo<NotificationPopup, NotificationPopupData> NotificationPopup { get; } = new("Prefabs/Popups/NotificationPopUp", roots.Popups);
}
