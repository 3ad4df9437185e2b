using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using Game;
using Game.Controllers.States;
using Game.Core;
using Game.UI.Base.Components;
using Game.UI.Views;
using Platform;

namespace Client.Tests.App;

public class StartTests : ClientTest
{
    readonly List<string> said = [];

    sealed class Hook(Action action) : Component
    {
        protected override void OnWake() => action();
    }

    /// <summary>Acts while the application's services start, as a loader would.</summary>
    static void WhileStarting(Action action) => Templates.Register("Preloader", _ => LoadingScreenTemplate.Build().Add(new Hook(action)).Object);

    [Fact]
    public void From_the_splash_to_the_menu_frame_by_frame()
    {
        Scene.Load("Splash");
        List<(string Sight, float Since)> sights = [];
        List<float> bar = [0];
        while (Clock.RealNow < 8)
        {
            Frames(1);
            var progress = All<MainPreloaderProgressComponent>().SingleOrDefault();
            if (progress != null)
                bar.Add(progress.ProgressBar.Value);

            var sight = (Seen<SplashScreen>("splash") + Seen<MainPreloaderProgressComponent>("loading") + Seen<MainMenu>("menu")).Trim();
            if (sights.Count == 0 || sights[^1].Sight != sight)
                sights.Add((sight, Clock.RealNow));
        }

        Assert.Equal(["splash", "loading", "loading menu", "menu"], sights.Select(one => one.Sight));
        Assert.InRange(sights[1].Since, 1.2f, 1.3f);

        // The menu holds the screen for 0.5 s; then come the delay of 0.25 s and the fade.
        Assert.InRange(sights[3].Since - sights[2].Since, 0.94f, 1.1f);
        Assert.All(bar.Zip(bar.Skip(1)), step => Assert.InRange(step.Second - step.First, 0, 0.5f / 60 + 0.0001f));
        Assert.Same(GameState.Menu, Service<IStateManager>().State);
        Assert.DoesNotContain(Logged, entry => entry.Type == LogType.Error);

        static string Seen<T>(string word) where T : class => All<T>().Count > 0 ? $" {word}" : "";
    }

    [Fact]
    public void The_first_screen_waits_for_the_last_loader_and_then_comes_in_one_call()
    {
        var (first, second) = (Lifetime.Eternal.DefineNested(), Lifetime.Eternal.DefineNested());
        WhileStarting(() =>
        {
            Program.CaptureReady(first.Lifetime);
            Program.CaptureReady(second.Lifetime);
            Program.OnReady.Subscribe(Program.Lifetime, () => said.Add($"ready {Program.IsReady}, player {Program.UserContext!.IsReady}"));
            Program.ExecuteOnReadyToDisplay(Program.Lifetime, () => said.Add($"display, interface {Ui.IsReady}"));
            Program.ExecuteOnReadyToDisplay(first.Lifetime, () => said.Add("too late"));
        });
        Start();
        first.Terminate();
        Pass(60);
        Assert.Equal((false, null, true), (Program.IsReady, Program.UserContext, Service<IPreloader>().IsOpen));

        second.Terminate();
        Assert.Equal(["ready True, player False", "display, interface True"], said);
        Assert.DoesNotContain(nameof(RootPreloaderProvider), Service<PreloaderController>().GetNames());
    }

    [Fact]
    public void A_restart_while_a_loader_works_opens_only_the_gate_of_the_new_run()
    {
        var runs = 0;
        WhileStarting(() =>
        {
            var run = ++runs;
            if (run == 1)
                Program.CaptureReady(Lifetime.Eternal);
            Program.OnReady.Subscribe(Program.Lifetime, () => said.Add($"run {run}"));
        });
        Start();
        Program.Restart();
        Pass(5);
        Assert.Equal(["run 2"], said);
        Assert.Single(All<MainMenu>());
    }

    [Fact]
    public void A_gate_that_opens_during_a_restart_does_not_make_the_next_run_ready()
    {
        List<Lifetime.Definition> loaders = [];
        WhileStarting(() =>
        {
            loaders.Add(Program.Lifetime.DefineNested());
            Program.CaptureReady(loaders[^1].Lifetime);
        });
        Start();
        Program.Restart();
        Pass(0.2);
        loaders[0].Terminate();
        Pass(5);
        Assert.Equal((2, false), (loaders.Count, Program.IsReady));
    }

    [Fact]
    public void A_toast_that_was_asked_for_before_the_first_screen_is_seen()
    {
        var loader = Lifetime.Eternal.DefineNested();
        WhileStarting(() => Program.CaptureReady(loader.Lifetime));
        Start();
        Service<ToastController>().Show("early");
        loader.Terminate();
        Pass(0.8);
        Assert.Single(All<MainPreloaderProgressComponent>());
        Assert.Equal("early", (Interface.Drawn[^1].Component as Label)?.Text);
    }

    [Fact]
    public void A_restart_takes_its_steps_in_real_time_and_completes_all_motions()
    {
        Start();
        var run = Program.Lifetime;
        Service<TimerController>().Scale(run, 0);
        Motions.Value(0f, 1f, 100, _ => { }).Completed(() => said.Add("completed"));
        Program.Restart();
        Assert.Equal((false, true, 1), (Program.IsReady, Program.IsReadyToDisplay, All<BlackScreenComponent>().Count));

        Pass(0.45);
        Assert.False(run.IsTerminated);
        Pass(0.1);
        Assert.True(run.IsTerminated && said is [] && Program.UserContext == null);
        Assert.Null(Program.StartCoroutine(Enumerable.Repeat(Wait.Frame, 1).GetEnumerator()));
        Pass(0.6);
        Assert.Equal(["completed"], said);
        Assert.Same(run, Program.Lifetime);
        Pass(0.3);
        Assert.False(Program.Lifetime.IsTerminated);
        Pass(1.2);
        Assert.Empty(All<BlackScreenComponent>());
    }

    [Fact]
    public void A_curtain_that_is_there_keeps_its_time()
    {
        Start();
        var loading = Program.Lifetime.DefineNested();
        Service<IPreloader>().Open(loading.Lifetime);
        SplashScreenComponent.Show(1);
        SplashScreenComponent.Show(10);
        BlackScreenComponent.Show(2);
        Pass(1.1);
        Assert.Equal((0, 1), (All<SplashScreenComponent>().Count, All<BlackScreenComponent>().Count));
        Assert.Single(Sounds.Voices, voice => voice.Clip.Name.EndsWith("Loading_screen"));
        loading.Terminate();
        Pass(0.5);
        Assert.DoesNotContain(Sounds.Voices, voice => voice.Clip.Name.EndsWith("Loading_screen"));
    }

    [Fact]
    public void Unloading_stops_motions_without_completing_them()
    {
        Start();
        var motion = Motions.Value(0f, 1f, 100, _ => { }).Completed(() => said.Add("completed"))!;
        Program.Unload();
        Frames(2);
        Assert.True(!motion.IsActive && said is [] && All<MainMenu>() is []);
    }

    [Fact]
    public void Two_restarts_in_a_row_leave_nothing_behind()
    {
        Start();
        var fresh = Census();
        for (var i = 0; i < 2; i++)
        {
            var ofTheRun = UseEverything();
            Program.Restart();
            Program.Restart();
            Pass(6);
            GC.Collect();

            Assert.Equal(fresh, Census());
            Assert.DoesNotContain(ofTheRun, thing => thing.IsAlive);
            Assert.True(Program.IsReady);
        }

        Assert.Equal(2, Logged.Count(entry => entry.Text == "Game.Game Restarting Begin"));
    }

    [Fact]
    public void A_part_that_fails_at_the_end_of_a_run_does_not_keep_the_next_one_back()
    {
        Start();
        Player.Expect("a part that fails");
        var hasEnded = false;
        Program.Lifetime.AddAction(() => hasEnded = true);
        Program.Lifetime.AddAction(() => throw new InvalidOperationException("a part that fails"));
        Program.Restart();
        Pass(6);
        Assert.True(hasEnded && Program.IsReady);
    }

    [Fact]
    public void A_window_that_has_closed_leaves_nothing_to_the_run()
    {
        Start();
        List<int> actions = [];
        for (var i = 0; i < 10; i++)
        {
            var profile = Views.UserProfileWindow.Open()!;
            Pass(0.5);
            profile.Close();
            Pass(0.5);
            actions.Add(ActionsOf(Program.Lifetime).Count);
        }

        // The number may differ a little, since some calls to the server are on their way.
        Assert.InRange(actions[^1] - actions[0], -3, 3);
    }

    /// <summary>Every controller holds the lifetime of its run, so that can only be collected when all of them are.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    WeakReference[] UseEverything()
    {
        Service<ServicePopupController>().ShowMaintenancePopup();
        Service<ServiceSpinnerController>().Show();
        Service<AdsPreloaderController>().ShowPreloader(100, null);
        Service<ToastController>().Show("one");
        Service<ToastController>().Show("two");
        Service<IPreloader>().Open(Program.Lifetime);
        Service<TimerController>().Scale(Program.Lifetime, 2);
        Service<ResourceManager>().Get<string>("Missing").LoadAsync(Program.Lifetime, _ => { });
        Windows.BlockInput(100);
        Views.InfoPopup.Open(new());
        Views.InputJoystickView.Open();
        Frames(3);
        return [new(Program.Lifetime), new(Program.Injector), new(Ui), new(Views.InfoPopup.View), new(Service<PrefabResourceManager>())];
    }

    /// <summary>What a lifetime will run at its end.</summary>
    static ICollection ActionsOf(Lifetime lifetime) =>
        typeof(Lifetime).GetFields(BindingFlags.Instance | BindingFlags.NonPublic).Select(field => field.GetValue(lifetime)).OfType<ICollection>().Single();

    static string Census()
    {
        // What a view holds depends on the server's answers, such as the offers of the hour.
        var components = All<Component>(Find.Children | Find.Inactive).Count(it => it is UIView || it.Object.Get<UIView>(Find.Parents | Find.Inactive) == null);
        var touches = Service<UIRoots>().EventSystem.enabled;
        return $"{string.Join(", ", Scene.Roots.Select(root => root.Name).Order())}; {components} components; "
            + $"{ActionsOf(Lifetime.Eternal).Count} eternal actions; time scale {Clock.Scale}; touches {touches}; several fingers {Fingers.MultiTouch}";
    }

    [Fact]
    public void Outside_a_debug_build_only_exceptions_are_logged()
    {
        Player.IsDebugBuild = false;
        Player.Start();
        Log.Write(LogType.Error, "unheard");
        Assert.DoesNotContain(Logged, entry => entry.Text == "unheard");
    }
}
