using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<WelcomeBackPopup> WelcomeBackPopup { get; } = new("Prefabs/Popups/WelcomeBackPopup", roots.Popups);
}
