using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<MissionRewardsPopup, MissionRewardsPopupData> MissionRewardsPopup { get; } = new(
        "Prefabs/Popups/MissionRewardsPopup/MissionRewardsPopup", roots.Popups);
    public UIInfo<DungeonPopup, DungeonPopupData> DungeonPopup { get; } = new("Prefabs/Popups/DungeonPopup", roots.Popups);
    public UIInfo<OpenNextMissionPopup> OpenNextMissionPopup { get; } = new("Prefabs/Popups/OpenNextMissionPopup", roots.Popups);
    public UIInfo<OpenNextStageWindow, OpenNextStageWindowData> OpenNextStageWindow { get; } = new("Prefabs/Windows/OpenNextStageWindow", roots.Windows);
    public UIInfo<ComicsPopup, ComicsPopupData> ComicsPopup { get; } = new("Prefabs/Windows/ComicsWindow", roots.Windows);
}
