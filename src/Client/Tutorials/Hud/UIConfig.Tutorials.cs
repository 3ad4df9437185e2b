using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<TutorialBattleHud> TutorialBattleHud { get; } = new("Prefabs/HUDs/TutorialBattleHUD", roots.HUDs);
    public UIInfo<TutorialBubbleHud> TutorialBubbleHud { get; } = new("Prefabs/HUDs/TutorialBubbleHUD", roots.HUDs);
    public UIInfo<TutorialMaintenanceHUD> TutorialMaintenanceHUD { get; } = new("Prefabs/HUDs/TutorialMaintenanceHUD", roots.HUDs);
    public UIInfo<TutorialEditorHud> TutorialEditorHud { get; } = new("Prefabs/HUDs/TutorialEditorHUD", roots.HUDs);
}
