using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<StageRewardWindow, StageRewardWindowData> StageRewardWindow { get; } = new("Prefabs/Windows/StageRewardWindow", roots.MenuWindows);
    public UIInfo<CalendarRewardWindow> CalendarRewardWindow { get; } = new("Prefabs/Windows/CalendarRewardWindow", roots.MenuWindows);
    public UIInfo<QuestWindow, QuestWindowData> QuestWindow { get; } = new("Prefabs/Windows/QuestWindow", roots.MenuWindows);
    public UIInfo<PlayerLevelUpWindow, PlayerLevelUpWindowData> PlayerLevelUpWindow { get; } = new("Prefabs/Windows/PlayerLevelUpWindow", roots.Popups);
}
