using Platform;

namespace Game.UI.Views;

public sealed class SettingsHudButton : HudButton
{
    [Inject] readonly UIConfig uiConfig = null!;

    public override void OnButtonClick() => uiConfig.SettingsWindow.OpenOnce();

    protected override void Build(UiRect root) => AddTile(root, "menu/settings", () => ScriptLocalization.SettingsWindow_Title);
}
