using Platform;

namespace Game.UI.Views;

public sealed class BankMenuPage : AMenuPageView
{
    public override MenuPageType PageType => MenuPageType.Bank;

    public void ScrollToGold() { }
    public void ScrollToCrystal() { }
    public void ScrollToEnergy() { }

    protected override void Build(UiRect root) => root.AddPage(EButtonColor.Gold).AddLockedState("menu/bank", () => ScriptLocalization.ComingSoon);
}
