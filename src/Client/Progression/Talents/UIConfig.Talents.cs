using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<UpgradeTalentWindow, UpgradeTalentWindowData> UpgradeTalentWindow { get; } = new("Prefabs/Windows/UpgradeTalentWindow", roots.Windows);
}
