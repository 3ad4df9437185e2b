using Game.Sessions;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Worlds;
using Platform;
using static Kalvo.Engine.Inputs.DebugActionInput;

namespace Game.UI.Views;

/// <summary>For developers: the speed of the game, a few cheats, and the place of the camera.</summary>
public sealed class WorldHudSpeed : UIView, IUIOverlay
{
    const float ReadOutSeconds = 1, FastestSpeed = 4, RowHeight = 88;

    [Inject] readonly TimerController timer = null!;
    [Inject] readonly CheatSettingModel cheats = null!;
    [Inject] readonly WorldController worldController = null!;
    [Inject] readonly GameWorldControlProxy world = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly FrameRateController frameRate = null!;
    [Inject] readonly ToastController toasts = null!;

    Lifetime.Definition? readOut, scale;

    public float Slider
    {
        get;
        set
        {
            if (field == value)
                return;

            Change(ref field, value);
            SliderChange();
        }
    } = 1;

    public string Text => $"{(int)(Slider * 1000) / 10f}%";
    public bool ShowText { get; private set => Change(ref field, value); }
    public bool IsShown => cheats.BattleCheatsEnabled;
    public bool ShowCameraPanel { get; private set; }

    ref float PositionY => ref world.CameraIsDefault ? ref world.FirstSetYpos : ref world.SecondSetYpos;
    ref float PositionZ => ref world.CameraIsDefault ? ref world.FirstSetZpos : ref world.SecondSetZpos;
    ref float RotationX => ref world.CameraIsDefault ? ref world.FirstSetXrot : ref world.SecondSetXrot;

    public void ResetSpeed() => Slider = 1;

    public void ShowCameraSettings()
    {
        ShowCameraPanel = !ShowCameraPanel;
        if (ShowCameraPanel)
            world.Pause();
        else
            world.Play();
        RebindAll();
    }

    public void SwitchMultiThread()
    {
        if (worldController.GetPlayer() is not { } control)
            return;

        control.IsMultiThread = !control.IsMultiThread;
        toasts.Show($"MULTI THREAD={control.IsMultiThread}");
    }

    public void SwitchFps()
    {
        frameRate.DefaultFrameRateLevel = (int)frameRate.DefaultFrameRateLevel switch
        {
            > 70 => FrameRateLevel.Framerate30,
            > 40 => FrameRateLevel.Framerate120,
            _ => FrameRateLevel.Framerate60,
        };
        toasts.Show($"FPS: {frameRate.DefaultFrameRateLevel}");
    }

    protected override void Build(UiRect root)
    {
        WindowType = WindowType.Overlay;
        var panel = root.AddColumn(14, Alignment.Bottom).Anchor(Alignment.Bottom, -52, -36, 900, 700).ShowIf(() => IsShown);
        var camera = panel.AddColumn(14).ShowIf(() => ShowCameraPanel);
        AddCameraSlider(camera, "Y", 5, 30, () => PositionY, value => PositionY = value);
        AddCameraSlider(camera, "Z", -20, 0, () => PositionZ, value => PositionZ = value);
        AddCameraSlider(camera, "Pitch", 20, 90, () => RotationX, value => RotationX = value);

        var speed = AddSliderRow(panel, () => ShowText ? Text : "Speed", 0, FastestSpeed);
        speed.BindTwoWay(() => Slider, value => Slider = value);
        AddButtons(panel, ("100%", ResetSpeed), ("Camera", ShowCameraSettings), ("Threads", SwitchMultiThread), ("FPS", SwitchFps));
        AddButtons(panel, ("Kill all", Cheat(DebugAction.DieAll)), ("Immortal", Cheat(DebugAction.ImmortalPlayer)),
            ("Heal", Cheat(DebugAction.RestorePlayerHealth)));
    }

    protected override void OnOpen()
    {
        cheats.OnBattleCheatsEnabledChanged.Subscribe(Lifetime, _ => RebindAll());
        session.OnChapterLoaded.Subscribe(Lifetime, _ => SliderChange());
    }

    static Slider AddSliderRow(UiRect column, Func<string> caption, float minimum, float maximum)
    {
        var row = column.AddPart("Row").PreferredSize(height: RowHeight);
        row.AddText(caption, Theme.Label, Alignment.Left, code: "").Anchor(Alignment.Left, 0, 0, 190, RowHeight);
        var slider = row.AddSlider().Fill(230, 22, 40, 22);
        slider.Maximum = maximum;
        slider.Minimum = minimum;
        return slider;
    }

    static void AddButtons(UiRect column, params (string Text, Action OnClick)[] buttons)
    {
        var row = column.AddRow(14).PreferredSize(height: RowHeight);
        foreach (var (text, onClick) in buttons)
            row.AddButton(EButtonColor.Gray, () => text, onClick, style: Theme.Label).PreferredSize(214, RowHeight);
    }

    void AddCameraSlider(UiRect column, string name, float minimum, float maximum, Func<float> value, Action<float> set) =>
        AddSliderRow(column, () => $"{name} {value():0.0}", minimum, maximum).BindTwoWay(value, moved =>
        {
            set(moved);
            RebindAll();
        });

    Action Cheat(DebugAction action) => () => world.GetInput()?.AddDebugAction(action);

    void SliderChange()
    {
        ShowText = true;
        readOut?.Terminate();
        readOut = Lifetime.DefineNested();
        timer.Delay(readOut.Lifetime, ReadOutSeconds, () => ShowText = false);

        scale?.Terminate();
        scale = Lifetime.DefineNested();
        timer.Scale(scale.Lifetime, Slider);
    }
}
