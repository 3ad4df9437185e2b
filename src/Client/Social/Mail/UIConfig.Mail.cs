using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<MailWindow, MailWindowData> MailWindow { get; } = new("Prefabs/Windows/MailWindow", roots.MenuWindows);
    public UIInfo<NewsPopup, NewsPopupData> NewsPopup { get; } = new("Prefabs/Popups/News/NewsPopup", roots.MenuWindows);
}
