namespace Platform;

/// <summary>What a routine yields: when it wants to go on.</summary>
public readonly struct Wait
{
    internal enum Kind { Frame, EndOfFrame, Seconds, RealSeconds, While, Operation }

    internal readonly Kind What;
    internal readonly float Length;
    internal readonly object? Condition;

    Wait(Kind what, float length = 0, object? condition = null) => (What, Length, Condition) = (what, length, condition);

    /// <summary>Until the next frame.</summary>
    public static Wait Frame => new(Kind.Frame);

    /// <summary>Until everything of this frame but drawing is done.</summary>
    public static Wait EndOfFrame => new(Kind.EndOfFrame);

    /// <summary>Until the first frame at or past the moment, in game time; the next one at the earliest.</summary>
    public static Wait Seconds(float seconds) => new(Kind.Seconds, seconds);

    public static Wait RealSeconds(float seconds) => new(Kind.RealSeconds, seconds);

    /// <summary>As long as the test holds.</summary>
    public static Wait While(Func<bool> test) => new(Kind.While, 0, test);

    public static Wait For(Operation operation) => new(Kind.Operation, 0, operation);
}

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

    public override bool IsDone => base.IsDone || IsOrphan;

    bool IsOrphan => owner.Gone || owner.Object.Activity != activity;

    internal void Begin()
    {
        if (Step()) running.Add(this);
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
            if (!routine.GoesOn(endOfFrame)) continue;

            running[kept++] = routine;
        }

        running.RemoveRange(kept, count - kept);
    }

    bool GoesOn(bool endOfFrame)
    {
        if (IsDone)
        {
            Stop();
            return false;
        }

        return !IsDue(endOfFrame) || Step();
    }

    bool IsDue(bool endOfFrame)
    {
        if (wait.What == Wait.Kind.EndOfFrame) return endOfFrame && waitingSincePass != pass;
        if (endOfFrame || waitingSinceFrame == Clock.Frame) return false;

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
            Stop();
            return true;
        }
    }

    /// <summary>Runs to the next wait. False when the routine has ended.</summary>
    bool Step()
    {
        try
        {
            if (!steps.MoveNext())
            {
                Finish();
                return false;
            }
        }
        catch (Exception e)
        {
            Log.Exception(e, owner);
            Finish(e.Message);
            return false;
        }

        if (IsDone)
        {
            Stop();
            return false;
        }

        // A moment is compared with a little tolerance, as waits are given in float and time is summed in double.
        const double tolerance = 1e-5;
        wait = steps.Current;
        due = (wait.What == Wait.Kind.RealSeconds ? Clock.ExactRealNow : Clock.ExactNow) + wait.Length - tolerance;
        (waitingSinceFrame, waitingSincePass) = (Clock.Frame, pass);
        return true;
    }
}
