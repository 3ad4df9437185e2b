namespace Platform.Tests;

public class FrameTests : Trial
{
    class Counter : Component, IFixedStep
    {
        public int Steps;
        public void FixedStep() => Steps++;
    }

    [Fact]
    public void Uneven_frames_of_60_seconds_give_3600_fixed_steps()
    {
        var counter = new SceneObject("counter").Add<Counter>();
        var random = new Random(1);
        var total = 0.0;
        while (total < 60.01)
        {
            var next = Math.Min(random.NextDouble() * 0.05, 60.01 - total);
            total += next;
            FrameLoop.Step(next);
        }

        Assert.Equal(3600, counter.Steps);
    }

    [Fact]
    public void Game_time_stands_still_at_scale_0_and_never_leaps()
    {
        var counter = new SceneObject("counter").Add<Counter>();
        Clock.Scale = 0;
        Frames(10);
        Assert.Equal((0, 0f), (counter.Steps, Clock.Now));
        Assert.Equal(10 / 60f, Clock.RealNow, 4);

        Clock.Scale = 1;
        List<bool> pauses = [];
        FrameLoop.Paused += pauses.Add;
        var (frame, utc) = (Clock.Frame, Clock.Utc);
        Host.Minimise();
        FrameLoop.Step(300);
        Assert.Equal(frame, Clock.Frame);
        Host.Restore();
        FrameLoop.Step(0);
        Assert.Equal(0, counter.Steps);
        FrameLoop.Step(300);

        Assert.Equal([true, false], pauses);
        Assert.Equal((20, 1f), (counter.Steps, Clock.RealFrameTime));
        Assert.Equal(600, (Clock.Utc - utc).TotalSeconds, 3);
        Assert.Equal(300 + 10 / 60f, Clock.RealNow, 3);
    }

    sealed class ClosedConsole : StringWriter
    {
        public override void WriteLine(string? value) => throw new IOException("The console is gone.");
    }

    [Fact]
    public void The_game_goes_on_when_its_console_is_closed()
    {
        List<string> heard = [];
        Log.Written += (text, _, _) => heard.Add(text);
        var console = Console.Out;
        Console.SetOut(new ClosedConsole());
        Log.Write(LogType.Log, "still here");
        Console.SetOut(console);
        Assert.Equal(["still here"], heard);
    }

    [Fact]
    public void Posted_actions_keep_their_order_and_what_they_post_waits_a_frame()
    {
        List<int> order = [];
        FrameLoop.Post(() =>
        {
            order.Add(1);
            FrameLoop.Post(() => order.Add(3));
        });
        FrameLoop.Post(() => order.Add(2));
        Frames(1);
        Assert.Equal([1, 2], order);
        Frames(1);
        Assert.Equal([1, 2, 3], order);
    }

    [Fact]
    public void What_is_awaited_goes_on_in_a_frame_of_the_main_thread()
    {
        var (main, steps) = (Environment.CurrentManagedThreadId, new List<string>());
        async Task Work()
        {
            var sum = await Task.Run(() =>
            {
                SynchronizationContext? context = null;
                FrameLoop.Post(() => context = SynchronizationContext.Current);
                while (Volatile.Read(ref context) == null)
                    Thread.Yield();
                context!.Send(_ => steps.Add($"sent {Environment.CurrentManagedThreadId == main}"), null);
                return 3;
            });
            steps.Add($"awaited {sum} {Environment.CurrentManagedThreadId == main}");
        }

        var work = Work();
        while (!work.IsCompleted)
        {
            Thread.Yield();
            Frames(1);
        }

        Assert.Equal(["sent True", "awaited 3 True"], steps);
    }

    sealed class Caller : SynchronizationContext
    {
        public int AwaitedCalls;
        public override void OperationStarted() => AwaitedCalls++;
    }

    [Fact]
    public void Who_runs_the_frames_need_not_wait_for_what_they_begin()
    {
        var caller = new Caller();
        SynchronizationContext.SetSynchronizationContext(caller);
        FrameLoop.Post(WaitForEver);
        Frames(1);
        Assert.Equal(0, caller.AwaitedCalls);

        static async void WaitForEver() => await new Promise<int>();
    }

    class Runner : Component
    {
        public readonly List<string> Said = [];

        public IEnumerator<Wait> Talk()
        {
            Said.Add("first");
            yield return Wait.Frame;
            Said.Add("next frame");
            yield return Wait.EndOfFrame;
            Said.Add("end of it");
            yield return Wait.Seconds(0.5f);
            Said.Add("half a second later");
        }

        public IEnumerator<Wait> Stumble()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException("stumbled");
        }
    }

    [Fact]
    public void A_routine_goes_on_when_its_waits_are_over()
    {
        var runner = new SceneObject("runner").Add<Runner>();
        var routine = runner.StartRoutine(runner.Talk())!;
        Assert.Equal(["first"], runner.Said);
        Frames(1);
        Assert.Equal(["first", "next frame", "end of it"], runner.Said);
        Frames(29);
        Assert.False(routine.IsDone);
        Frames(1);
        Assert.True(routine.IsDone);
        Assert.Equal("half a second later", runner.Said[^1]);

        var failing = runner.StartRoutine(runner.Stumble())!;
        Frames(1);
        ExpectError("stumbled");
        Assert.True(failing.IsDone);
    }

    [Fact]
    public void A_routine_falls_silent_when_its_object_does()
    {
        var runner = new SceneObject("runner").Add<Runner>();
        var called = false;
        var routine = runner.StartRoutine(runner.Talk())!;
        routine.Finished += () => called = true;
        runner.Enabled = false;
        Frames(1);
        Assert.Equal(3, runner.Said.Count);

        runner.Object.Active = false;
        runner.Object.Active = true;
        Frames(60);
        Assert.Equal(3, runner.Said.Count);
        Assert.True(routine.IsDone);
        Assert.False(called);

        runner.Object.Active = false;
        Assert.Null(runner.StartRoutine(runner.Talk()));
        Assert.Equal(3, runner.Said.Count);
    }

    [Fact]
    public void A_routine_may_stop_itself_in_its_first_step_and_what_is_stopped_never_calls_back()
    {
        var runner = new SceneObject("runner").Add<Runner>();
        var routine = runner.StartRoutine(Quitting())!;
        var promise = new Promise<int>();
        promise.Stop();
        promise.Keep(1);
        routine.Finished += () => runner.Said.Add("finished");
        _ = Awaiting();
        Frames(2);
        Assert.Empty(runner.Said);

        IEnumerator<Wait> Quitting()
        {
            runner.StopRoutines();
            yield return Wait.Frame;
            runner.Said.Add("went on");
        }

        async Task Awaiting() => runner.Said.Add($"awaited {await promise}");
    }

    sealed class Phases(List<string> said) : Component, IFixedStep, IUpdate, ILateUpdate
    {
        public void FixedStep() => said.Add("fixed");
        public void Update() => said.Add("update");
        public void LateUpdate() => said.Add("late");
        protected override void OnStart() => said.Add("start");

        public IEnumerator<Wait> Steps()
        {
            yield return Wait.Frame;
            said.Add("routine");
            yield return Wait.EndOfFrame;
            said.Add("end");
        }
    }

    [Fact]
    public void A_frame_goes_through_its_phases_in_order_and_makes_no_garbage()
    {
        List<string> said = new(1000);
        var phases = new SceneObject("phases").Add(new Phases(said));
        phases.StartRoutine(phases.Steps());
        Motions.Value(0f, 1f, 1000, _ => said.Add("motion"));
        phases.Object.Add(new Animator { Plan = AnimatorPlan.Of([Clip.Make("Idle", 1, (_, _) => said.Add("animation"))]) });
        FrameLoop.Post(() => said.Add("posted"));
        Frames(1);
        Assert.Equal("posted start fixed update motion routine animation late end", string.Join(" ", said));

        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(20);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
