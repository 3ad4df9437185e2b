using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<EquipmentRewardWindow, EquipmentRewardData> EquipmentRewardWindow { get; } = new("Prefabs/Windows/EquipmentRewardWindow", roots.TopWindows);
}
