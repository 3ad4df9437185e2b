namespace Platform;

/// <summary>
/// Steps spread over frames, started with <see cref="Component.StartRoutine"/>. Ends when its component is destroyed or the object becomes
/// inactive; disabling the component alone does not end it.
/// </summary>
public sealed class Routine : Operation
{
    static readonly List<Routine> running = [];
    static int pass;

    readonly Component owner;
    readonly int activity;
    readonly IEnumerator<Wait> steps;
    Wait wait;
    double due;
    int waitingSinceFrame, waitingSincePass;

    internal Routine(Component owner, IEnumerator<Wait> steps) => (this.owner, this.steps, activity) = (owner, steps, owner.Object.Activity);

    internal override bool IsStopped => base.IsStopped || owner.Gone || owner.Object.Activity != activity;

    /// <summary>It is on the list before its first step, in which it may already stop itself.</summary>
    internal void Begin()
    {
        running.Add(this);
        Step();
    }

    internal static void StopAll(Component owner)
    {
        foreach (var routine in running)
            if (routine.owner == owner)
                routine.Stop();
    }

    internal static void Reset() => running.Clear();

    internal static void RunFrame() => Run(endOfFrame: false);

    internal static void RunEndOfFrame() => Run(endOfFrame: true);

    static void Run(bool endOfFrame)
    {
        pass++;
        var (count, kept) = (running.Count, 0);
        for (var i = 0; i < count; i++)
        {
            var routine = running[i];
            if (!routine.IsDone && routine.IsDue(endOfFrame))
                routine.Step();
            if (!routine.IsDone)
                running[kept++] = routine;
        }

        running.RemoveRange(kept, count - kept);
    }

    bool IsDue(bool endOfFrame)
    {
        if (wait.What == Wait.Kind.EndOfFrame)
            return endOfFrame && waitingSincePass != pass;
        if (endOfFrame || waitingSinceFrame == Clock.Frame)
            return false;

        return wait.What switch
        {
            Wait.Kind.Seconds => Clock.ExactNow >= due,
            Wait.Kind.RealSeconds => Clock.ExactRealNow >= due,
            Wait.Kind.While => !StillHolds((Func<bool>)wait.Condition!),
            Wait.Kind.Operation => ((Operation)wait.Condition!).IsDone,
            _ => true,
        };
    }

    bool StillHolds(Func<bool> test)
    {
        try
        {
            return test();
        }
        catch (Exception e)
        {
            Log.Exception(e, owner);
            Finish(e.Message);
            return true;
        }
    }

    /// <summary>Runs to the next wait, or to the end.</summary>
    void Step()
    {
        try
        {
            if (!steps.MoveNext())
                Finish();
        }
        catch (Exception e)
        {
            Log.Exception(e, owner);
            Finish(e.Message);
        }

        if (IsDone)
            return;

        // A moment is compared with a little tolerance, as waits are given in float and time is summed in double.
        const double tolerance = 1e-5;
        wait = steps.Current;
        due = (wait.What == Wait.Kind.RealSeconds ? Clock.ExactRealNow : Clock.ExactNow) + wait.Length - tolerance;
        waitingSinceFrame = Clock.Frame;
        waitingSincePass = pass;
    }
}
