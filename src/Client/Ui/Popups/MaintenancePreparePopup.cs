using Game.UI.Base.Components;
using Platform;

namespace Game.UI.Views;

/// <summary>Tells that the server will soon be worked on, and when.</summary>
public sealed class MaintenancePreparePopup : UIView
{
    [Inject] readonly ServerMaintenanceController maintenance = null!;

    public string TitleText => ScriptLocalization.server_maintenance;
    public string TimerText => maintenance.TimerString;

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => TitleText, emblem: "emblem/notice").Body;
        body.AddPaper(() => ScriptLocalization.MaintenancePrepare_Text);
        body.AddTimerPill(() => $"{ScriptLocalization.MaintenancePrepare_Timer} {TimerText}");
        body.AddButtonRow().AddButton(EButtonColor.Gold, () => ScriptLocalization.OK, CloseSelf);
    }

    protected override void OnOpen() => maintenance.OnMaintenance.Subscribe(Lifetime, isAnnounced =>
    {
        if (!isAnnounced)
            CloseSelf();
    });
}

/// <summary>The countdown that the top bars carry while the server has announced a break. A tap tells more.</summary>
public sealed class MaintenanceTimerComponent : APropertyBindableBehaviour
{
    [Inject] readonly ServerMaintenanceController maintenance = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public string TimerText => maintenance.TimerString;
    public bool IsVisible { get; private set => Change(ref field, value); }

    public void Init(Lifetime lifetime)
    {
        maintenance.OnMaintenance.Subscribe(lifetime, SetTimerVisible);
        MakeBindReady();
        SetTimerVisible(maintenance.IsMaintenanceEnable);
    }

    public void SetTimerVisible(bool visible) => IsVisible = visible;
    public void OnTimerClick() => uiConfig.MaintenancePreparePopup.Open();

    protected override void Build(UiRect root)
    {
        var button = root.DefaultSize(250, 88).AddButton(EButtonColor.Red, () => TimerText, OnTimerClick, "glyph/clock", Theme.Number).Fill();
        button.ShowIf(() => IsVisible).Caption().EverySecond();

        // The top bar has only a narrow line for the button, so a larger area takes its taps.
        ((UiRect)button.Transform).AddPart("Reach").Anchor(Alignment.Bottom, 0, 0, 210, 84).Object.Add<Blank>();
    }
}
