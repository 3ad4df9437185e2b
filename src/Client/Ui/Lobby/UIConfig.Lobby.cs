/*
 * Ties the main menu and its HUD to their prefabs and the roots they hang under.
 */
using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<MainMenu, MainMenuData> MainMenu { get; } = new("Prefabs/Menu/MainMenu", roots.Menu);
    public UIInfo<MainMenuHud> MainMenuHud { get; } = new("Prefabs/HUDs/MenuHUD", roots.HUDs);
}
