using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<WorldHud> WorldHud { get; } = new("Prefabs/HUDs/WorldHud", roots.HUDs);
    public UIInfo<WorldHudSpeed> WorldHudSpeed { get; } = new("Prefabs/HUDs/WorldHudSpeed", roots.HUDs);
    public UIInfo<DamageStatisticsHUD> DamageStatisticsHud { get; } = new("Prefabs/HUDs/DamageStatisticsHUD", roots.HUDs);
    public UIInfo<PauseWindow> PauseWindow { get; } = new("Prefabs/Windows/PauseWindow", roots.MenuWindows);
    public UIInfo<LevelUpWindow, LevelUpWindowData> LevelUpWindow { get; } = new("Prefabs/Windows/LevelUpWindow", roots.Windows);
    public UIInfo<AngelWindow, AngelWindowData> AngelWindow { get; } = new("Prefabs/Windows/AngelWindow", roots.Windows);
    public UIInfo<WheelInLocationWindow, WheelInLocationWindowData> WheelInLocationWindow { get; } = new(
        "Prefabs/Windows/WheelInLocationWindow", roots.Windows);
    public UIInfo<RevivePopup, RevivePopupData> RevivePopup { get; } = new("Prefabs/Popups/RevivePopup", roots.MenuWindows);
    public UIInfo<SessionResultWindow, SessionResultWindowData> SessionResultWindow { get; } = new("Prefabs/Windows/SessionResultWindow", roots.Windows);
}
