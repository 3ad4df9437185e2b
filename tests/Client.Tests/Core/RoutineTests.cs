/*
 * Exercises coroutines on the engine's frames, coroutines stepped by hand, work sent to other
 * threads, and the text form of objects. The first test drives routines with Frames; the next two
 * own a CoroutineProcessor and move it with Tick, so time passes there only when the test says so.
 * The thread test must keep running frames while it waits, because results come back to the main
 * thread through a dispatcher.
 */
using System.Collections;
using Game;
using Game.Core;
using Game.Utils.Coroutines;
using Platform;
using Utils.Threading;

namespace Client.Tests.Core;

public class RoutineTests : Trial
{
    [Fact]
    public void A_routine_stops_with_its_lifetime_unless_that_had_ended_before()
    {
        var stage = new SceneObject("stage").Add<SignalComponent>();
        var provider = new CoroutineProvider(stage);
        var scope = Lifetime.Eternal.DefineNested();
        var (brief, bound) = (provider.StartCoroutine(Steps(1), scope.Lifetime)!, provider.StartCoroutine(Steps(100), scope.Lifetime)!);
        Frames(3);
        Assert.Equal((true, false), (brief.IsDone, bound.IsDone));

        scope.Terminate();
        // Starting under a lifetime that has already ended is allowed: the routine runs on, and
        // after 3 frames of its 100 steps it isn't done.
        var late = provider.StartCoroutine(Steps(100), scope.Lifetime)!;
        Frames(3);
        Assert.Equal((true, false), (bound.IsDone, late.IsDone));

        stage.Object.Active = false;
        Assert.Null(provider.StartCoroutine(Steps(1), Lifetime.Eternal));

        static IEnumerator<Wait> Steps(int frames)
        {
            for (var i = 0; i < frames; i++)
                yield return Wait.Frame;
        }
    }

    [Fact]
    public void Routines_run_by_hand_wait_for_time_and_for_each_other()
    {
        var processor = new CoroutineProcessor { TimeScale = 2 };
        var said = "";
        var both = new Game.Utils.Coroutines.Parallel(processor);
        both.Add(Say("a", 1));
        both.Add(Say("b", 3));
        processor.StartCoroutine(Outer());
        for (var i = 0; i < 6; i++)
        {
            processor.Tick(0.5f);
            said += i;
        }

        // A tick of 0.5 at scale 2 passes one second. a, waiting 1 second, speaks in the tick
        // before 2 is written; b, waiting 3, two ticks later; Outer finds both finished in the
        // tick after that.
        Assert.Equal("01a2" + "3b4" + "end5", said);

        IEnumerator Outer()
        {
            while (both.MoveNext())
                yield return null;
            said += "end";
        }

        IEnumerator Say(string text, float seconds)
        {
            yield return new WaitYieldCoroutine(seconds);
            said += text;
        }
    }

    [Fact]
    public void A_routine_that_another_one_stops_goes_no_further()
    {
        var processor = new CoroutineProcessor();
        var (steps, victim) = (0, (Game.Utils.Coroutines.Coroutine?)null);
        processor.StartCoroutine(Stop());
        victim = processor.StartCoroutine(Count());
        processor.Tick(1);
        processor.Tick(1);
        Assert.Equal(1, steps);

        IEnumerator Stop()
        {
            // Lets a turn pass, so victim has been assigned before it is used.
            yield return null;
            processor.StopCoroutine(victim!);
        }

        IEnumerator Count()
        {
            while (true)
            {
                steps++;
                yield return null;
            }
        }
    }

    [Fact]
    public void Work_on_other_threads_comes_back_to_the_main_one()
    {
        var executor = new ThreadPoolExecutor(new SceneObject("dispatcher").Add<EngineDispatcher>());
        var main = Environment.CurrentManagedThreadId;
        var (answer, failure) = (0, "");
        // -1 marks work that ran on the main thread; otherwise the answer is the id of the thread
        // that runs this handler, which must be main.
        executor.QueueUserWorkItem(() => Environment.CurrentManagedThreadId).Then(worker => answer = worker == main ? -1 : Environment.CurrentManagedThreadId);
        executor.QueueUserWorkItem(() => throw new InvalidOperationException("no")).Then(null, error => failure = error.Message);
        // Gives up after 30,000 rounds of about a millisecond or more, so a lost result fails the
        // assertion instead of hanging the run.
        for (var i = 0; i < 30_000 && (answer == 0 || failure == ""); i++)
        {
            Thread.Sleep(1);
            Frames(1);
        }

        Assert.Equal((main, "no"), (answer, failure));
    }

    [Fact]
    public void Objects_can_be_written_down()
    {
        Assert.Equal("""{"Name":"x","Sizes":[1,2],"Next":null}""",
            ObjectUtils.Inspect(new { Name = "x", Sizes = new[] { 1, 2 }, Next = (object?)null }, asJson: true));
        Assert.Equal("MAX_INSPECT_INDENT:0, value:5", ObjectUtils.Inspect(5, maxDepth: 0));
        Assert.Contains("#Name: String x", ObjectUtils.Inspect(new { Name = "x" }));
    }
}
