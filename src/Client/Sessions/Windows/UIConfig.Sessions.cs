using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<LevelUpWindow, LevelUpWindowData> LevelUpWindow { get; } = new("Prefabs/Windows/LevelUpWindow", roots.Windows);
    public UIInfo<AngelWindow, AngelWindowData> AngelWindow { get; } = new("Prefabs/Windows/AngelWindow", roots.Windows);
    public UIInfo<WheelInLocationWindow, WheelInLocationWindowData> WheelInLocationWindow { get; } = new("Prefabs/Windows/WheelInLocationWindow", roots.Windows);
    public UIInfo<RevivePopup, RevivePopupData> RevivePopup { get; } = new("Prefabs/Popups/RevivePopup", roots.MenuWindows);
}
