using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<ConsoleSettingsWindow> ConsoleSettingsWindow { get; } = new("Prefabs/Windows/ConsoleSettingsWindow", roots.Popups);
    public UIInfo<ConsoleWindow> ConsoleWindow { get; } = new("Prefabs/Windows/ConsoleWindow", roots.Popups);
    public UIInfo<TimeReportWindow> TimeReportWindow { get; } = new("Prefabs/Windows/TimeReportWindow", roots.Popups);
}
