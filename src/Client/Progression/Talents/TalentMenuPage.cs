using Platform;

namespace Game.UI.Views;

public sealed class TalentMenuPage : AMenuPageView
{
    public override MenuPageType PageType => MenuPageType.Talents;

    protected override void Build(UiRect root) => root.AddPage(EButtonColor.Blue).AddLockedState("menu/talents", () => ScriptLocalization.ComingSoon);
}
