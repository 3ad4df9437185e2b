using Platform;

namespace Game.UI.Views;

public sealed class HeroMenuPage : AMenuPageView
{
    public override MenuPageType PageType => MenuPageType.Hero;

    protected override void Build(UiRect root) => root.AddPage(EButtonColor.Violet).AddLockedState("menu/hero", () => ScriptLocalization.ComingSoon);
}
