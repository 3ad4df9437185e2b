using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<MainMenu> MainMenu { get; } = new("Prefabs/Menu/MainMenu", roots.Menu);
}
