using System.Numerics;
using Game;
using Game.Controllers.States;
using Game.Core;
using Game.UI;
using Game.UI.Presets;
using Platform;

namespace Client.Tests.App;

public class ShellTests : ProgramTrial
{
    readonly List<string> said = [];

    public ShellTests() => Start();

    static PreloaderController Loading => Program.Resolve<PreloaderController>()!;

    [Fact]
    public void The_loading_screen_stays_up_while_anybody_asks_for_it_and_a_moment_longer()
    {
        Loading.OnPreloaderChanged.Subscribe(Program.Lifetime, shown => said.Add(shown ? "shown" : "hidden"));
        var (a, b, c) = (Program.Lifetime.DefineNested(), Program.Lifetime.DefineNested(), Program.Lifetime.DefineNested());
        var half = new ProgressProvider("half") { Progress = 0.5f };
        Loading.Open(a.Lifetime, half);
        Loading.Open(a.Lifetime, half);
        Loading.Open(b.Lifetime, () => said.Add("ready"), new ProgressProvider("not counted"));
        Loading.ExecuteOnPreloaderStateChange(false, Program.Lifetime, () => said.Add("closed"));
        Assert.Equal((0.5f, "half,not counted,"), (Loading.Progress, Loading.GetNames()));
        Pass(1);
        Assert.Equal(["shown", "ready"], said);

        a.Terminate();
        b.Terminate();
        Pass(0.1);
        Loading.Open(c.Lifetime, half);
        Pass(1);
        Assert.Equal(["shown", "ready"], said);

        c.Terminate();
        Pass(0.2);
        Assert.Equal(2, said.Count);
        Pass(0.1);
        Assert.Equal(["shown", "ready", "hidden", "closed"], said);
    }

    [Fact]
    public void A_screen_that_is_asked_for_while_it_fades_comes_back()
    {
        var (a, b) = (Program.Lifetime.DefineNested(), Program.Lifetime.DefineNested());
        Loading.Open(a.Lifetime, new ProgressProvider("a"));
        Pass(1);
        a.Terminate();
        Pass(0.35);
        Loading.Open(b.Lifetime, new ProgressProvider("b"));
        Pass(5);
        Assert.Equal(1, Scene.Find("Preloader (copy)")!.Get<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public void A_state_is_entered_and_left_with_all_that_lies_inside_it()
    {
        var states = Program.Resolve<IStateManager>()!;
        states.SubscribeOnEnter(Program.Lifetime, GameState.PlayBase, () => said.Add("in"));
        states.SubscribeOnExit(Program.Lifetime, GameState.PlayBase, () => said.Add("out"));
        states.SetState(GameState.Play);
        states.SetState(GameState.PlayMenuHud);
        states.SetState(GameState.PlayBase);
        states.SetState(GameState.Play);
        Assert.Equal((GameState.PlayBase, GameState.PlayMenuHud), (states.State, states.Prev));
        Assert.True(states.State!.ValueEquals(GameState.PlayBase));

        states.SetState(GameState.Menu, usePreloader: true);
        Assert.Equal(["in"], said);
        Pass(1);
        Assert.Equal(["in", "out"], said);
        Assert.True(GameState.Play == 2 && GameState.Play == GameState.Game && GameState.PlayBase != GameState.Play && GameState.Undefined != GameState.Game);
    }

    [Fact]
    public void Toasts_follow_one_another_without_repeating()
    {
        var toasts = Program.Resolve<ToastController>()!;
        foreach (var text in new[] { "a", "b", "b", "c" }) toasts.Show(text);
        for (var i = 0; i < 100; i++)
        {
            Pass(0.25);
            if (Program.UserContext!.Resolve<UIConfig>()!.ToastNotification.View?.Data?.Message is { } text && said.LastOrDefault() != text) said.Add(text);
        }

        Assert.Equal(["a", "b", "c"], said);
    }

    [Fact]
    public void A_lost_connection_is_told_once_in_a_run_and_its_button_starts_anew()
    {
        var (popups, run) = (Program.Resolve<ServicePopupController>()!, Program.Lifetime);
        popups.ShowNoInternetPopup();
        popups.ShowServerNotReachablePopup();
        Pass(1.9);
        Assert.False(popups.IsVisible);
        Pass(0.2);
        Assert.True(popups.IsVisible);
        Assert.False(popups.Show(new("", "", "")));

        Host.Tap(Scene.Find("ServicePopup (copy)")!.Get<Button>(Find.Children)!);
        Assert.False(popups.IsVisible);
        Pass(3);
        Assert.True(run.IsTerminated && Program.IsReady);
    }

    [Fact]
    public void A_dialog_may_ask_for_the_next_one()
    {
        var dialogs = Program.Resolve<NativePopupsController>()!;
        var second = new NativePopupData("second", "");
        second.AddAction("Fine", () => said.Add("fine"));
        var first = new NativePopupData("first", "");
        first.AddAction("More", () => dialogs.ShowNativePopup(second));
        dialogs.ShowNativePopup(first);
        Frames(2);
        Host.Answer("More");
        Frames(2);
        Assert.Equal("second", Dialogs.Current?.Title);
        Host.Answer("Fine");
        Frames(2);
        Assert.Equal(["fine"], said);
    }

    [Fact]
    public void The_first_finger_moves_the_stick_until_the_window_loses_the_focus()
    {
        var touches = Program.Resolve<GlobalTouchController>()!;
        touches.OnDown.Subscribe(Program.Lifetime, touch => said.Add($"down {touch.Id}"));
        touches.OnUp.Subscribe(Program.Lifetime, touch => said.Add($"up {touch.Id} {touch.Phase}"));
        var entry = Program.UserContext!.Resolve<UIConfig>()!.InputJoystickView;
        entry.Open();
        Frames(3);
        var stick = entry.View!.GetJoystick;

        Host.ReportPointer(0, new Vector2(200, 200), true);
        Host.ReportPointer(1, new Vector2(300, 200), true);
        Frames(1);
        Assert.Equal(InputPhase.Start, stick.InputEvent.Phase);
        Assert.Equal(0, stick.InputEvent.Input.Length(), 2);
        Host.ReportPointer(0, new Vector2(200, 400), true);
        Frames(1);
        Assert.Equal((0f, 1f), (MathF.Round(stick.InputEvent.Input.X, 3), MathF.Round(stick.InputEvent.Input.Y, 3)));
        Assert.True(stick.InputEvent.Direction.Y > 2);

        Host.Focus(false);
        Host.Focus(true);
        Frames(2);
        Assert.Equal(["down 0", "up 0 Canceled"], said);
        Assert.Equal(InputPhase.End, stick.InputEvent.Phase);
    }

    [Fact]
    public void Templates_keep_released_copies()
    {
        var prefabs = Program.Resolve<PrefabResourceManager>()!.GetPrefab("AdsPreloader");
        var copy = prefabs.Instantiate();
        prefabs.Release(copy);
        Assert.Equal("pool contains this gameObject: AdsPreloader", Assert.Throws<ArgumentException>(() => prefabs.Release(copy)).Message);
        Assert.Same(copy, prefabs.Instantiate());
        Assert.Contains("prefab path: Nothing", Assert.Throws<InvalidOperationException>(() => Program.Resolve<PrefabResourceManager>()!.GetPrefab("Nothing").Instantiate()).Message);

        var batch = new ResourceBatchLoader(Program.Lifetime, Program.Resolve<ResourceManager>()!, () => said.Add("all"));
        batch.Add<string>("Missing", text => said.Add(text ?? "none"));
        batch.Load();
        Pass(0.1);
        Assert.Equal(["none", "all"], said);
        Assert.Throws<InvalidCastException>(() => Program.Resolve<ResourceManager>()!.Get<Sprite>("Missing"));
    }

    [Fact]
    public void A_portrait_shows_the_picture_of_the_chosen_avatar()
    {
        var picture = new Sprite(new Texture(1, 1, new byte[4]));
        var injector = new Injector(Program.Resolve<IInjector>());
        injector.ToValue(new AvatarsPreset { Images = { new(picture, AvatarType.AvatarDragon1), new(picture, AvatarType.AvatarFacebook) } });
        Assert.Same(picture, Portrait(AvatarType.AvatarDragon1).Sprite);
        Assert.False(Portrait(AvatarType.AvatarGenie1).IsReady);
        Assert.False(Portrait(AvatarType.AvatarFacebook).IsReady);
        Assert.Null(new AsyncAvatar(Program.Lifetime, null, injector).Sprite);

        AsyncAvatar Portrait(AvatarType type) => new(Program.Lifetime, new AvatarDto { CurrentAvatar = type }, injector);
    }

    [Fact]
    public void The_announced_maintenance_is_counted_down()
    {
        var server = Program.Resolve<ServerMaintenanceController>()!;
        server.OnMaintenance.Subscribe(Program.Lifetime, on => said.Add($"{on}"));
        server.SetMaintenanceTimer(3700);
        Assert.Equal("01:40", server.TimerString);
        FrameLoop.Step(3701);
        Assert.Equal(("00:00", "00:00"), (server.TimerString, server.TimerString));
        Assert.Equal(["True", "False"], said);
    }
}
