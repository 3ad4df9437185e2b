using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<EquipmentPreviewWindow, EquipmentPreviewWindowData> EquipmentPrevWindow { get; } = new("Prefabs/Windows/EquipmentPreviewWindow", roots.MenuWindows);
    public UIInfo<EquipmentRewardWindow, EquipmentRewardData> EquipmentRewardWindow { get; } = new("Prefabs/Windows/EquipmentRewardWindow", roots.TopWindows);
}
