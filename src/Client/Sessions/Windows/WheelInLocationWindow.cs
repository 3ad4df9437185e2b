using Game.Sessions;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Kalvo.Engine.Descriptions.Roulette;
using Platform;

namespace Game.UI.Views;

public sealed class WheelInLocationWindowData(RouletteDescription rouletteDescription, bool advertisingWheel) : UIData
{
    public RouletteDescription RouletteDescription = rouletteDescription;
    public bool AdvertisingWheel = advertisingWheel;
}

/// <summary>Draws a prize of the wheel for the session.</summary>
public sealed class WheelInLocationWindow : UIView<WheelInLocationWindowData>
{
    [Inject] readonly GameSessionController session = null!;

    public override void OnBackPress() { }

    protected override void Build(UiRect root) =>
        root.AddPopup(() => $"{Data?.RouletteDescription.Type}").Body.AddButtonRow().AddButton(EButtonColor.Gold, () => ScriptLocalization.OK, Spin);

    void Spin()
    {
        var wheel = Data!.RouletteDescription;
        session.SubmitAndDepositWheel(new(wheel.GetWinningDescription()!, wheel.Type));
        CloseSelf();
    }
}
