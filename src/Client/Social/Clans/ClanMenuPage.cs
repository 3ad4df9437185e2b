using Platform;

namespace Game.UI.Views;

public sealed class ClanMenuPage : AMenuPageView
{
    public override MenuPageType PageType => MenuPageType.Clan;

    protected override void Build(UiRect root) => root.AddPage(EButtonColor.Red).AddLockedState("menu/clan", () => ScriptLocalization.ComingSoon);
}
