using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<EquipmentListWindow, EquipmentListWindowData> EquipmentListWindow { get; } =
        new("Prefabs/Windows/EquipmentListWindow/EquipmentListWindow", roots.MenuWindows);

    public UIInfo<EquipmentRecyclePopup, EquipmentRecyclePopupData> EquipmentRecyclePopup { get; } = new("Prefabs/Popups/EquipmentRecyclePopup", roots.Popups);
    public UIInfo<FuseWindow> FuseWindow { get; } = new("Prefabs/Windows/FuseWindow", roots.MenuWindows);
    public UIInfo<FusionWarningPopup, FusionWarningPopupData> FusionWarningPopup { get; } = new("Prefabs/Popups/FusionWarningPopup", roots.Popups);
    public UIInfo<FuseResultWindow, FuseResultWindowData> FuseResultWindow { get; } = new("Prefabs/Windows/FuseResultWindow", roots.Windows);
    public UIInfo<EquipmentPreviewWindow, EquipmentPreviewWindowData> EquipmentPrevWindow { get; } = new(
        "Prefabs/Windows/EquipmentPreviewWindow", roots.MenuWindows);
    public UIInfo<EquipmentRewardWindow, EquipmentRewardData> EquipmentRewardWindow { get; } = new("Prefabs/Windows/EquipmentRewardWindow", roots.TopWindows);
}
