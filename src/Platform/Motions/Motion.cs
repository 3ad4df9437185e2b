namespace Platform;

/// <summary>The time by which a motion runs: the game's, the real one, or the game's in fixed steps.</summary>
public enum MotionClock { Game, Real, Fixed }

/// <summary>
/// Brings a value from one state to another over time; made by <see cref="Motions"/>, set up by <see cref="MotionSettings"/>.
/// A motion is a function of its own time, so it can run back and forth and inside a <see cref="Sequence"/>.
/// </summary>
public class Motion
{
    readonly Func<Motion, Action<float>> begin;
    Action<float>? show;
    Action? started, stepped, completed, killed;
    bool hasBegun, hasCompleted;
    double time;

    /// <param name="begin">Reads the start when the delay is over and gives what shows the state at a share of the way.</param>
    internal Motion(object? target, float seconds, Func<Motion, Action<float>> begin)
    {
        Target = target;
        Seconds = Math.Max(0, seconds);
        this.begin = begin;
    }

    /// <summary>True until it has ended, on its own or by <see cref="Kill"/>.</summary>
    public bool IsActive { get; private set; } = true;

    /// <summary>Active and past its delay.</summary>
    public bool IsPlaying => IsActive && hasBegun;

    internal object? Target { get; }

    /// <summary>The length of one pass, without the delay.</summary>
    internal virtual double Seconds { get; }

    internal double DelaySeconds;
    internal int Passes = 1;
    internal bool TurnsBack, IsRelative, TurnsFully;
    internal MotionClock RunsOn;
    internal Func<float, float> Curve = Shapes[(int)Ease.OutQuad];

    /// <summary>Made in this frame; the first step comes in the next one.</summary>
    internal readonly int MadeInFrame = Clock.Frame;

    /// <summary>Whether a sequence moves the motion on.</summary>
    internal bool IsPart;

    internal static readonly Func<float, float>[] Shapes = [.. Enum.GetValues<Ease>().Select(ease => (Func<float, float>)(share => ease.At(share)))];

    /// <summary>The whole time, with the delay and all passes; without end when it loops for ever.</summary>
    internal double Length => Passes < 0 ? double.PositiveInfinity : DelaySeconds + Seconds * Passes;

    /// <summary>Ends it where it is, or, when asked to complete, at its end. One that loops for ever has no end to go to.</summary>
    public void Kill(bool complete = false)
    {
        if (!IsActive)
            return;

        if (complete && Passes >= 0 && !hasCompleted)
            Reach(Length);
        End();
    }

    internal void Listen(Action? onStart = null, Action? onStep = null, Action? onComplete = null, Action? onKill = null)
    {
        started += onStart;
        stepped += onStep;
        completed += onComplete;
        killed += onKill;
    }

    /// <summary>Moves it on by the time that has passed; false when it has ended.</summary>
    internal bool Advance(double seconds)
    {
        if (!IsActive)
            return false;

        time += seconds;
        if (!IsOrphan)
        {
            Reach(time);
            if (!hasCompleted)
                return IsActive;
        }

        End();
        return false;
    }

    bool IsOrphan => Target is PlatformObject { Gone: true };

    /// <summary>Its target was destroyed before it came to its end.</summary>
    internal virtual bool IsCutOff => IsOrphan && !hasCompleted;

    /// <summary>Shows the state at a moment of its time. Time may also go backwards, when a sequence does.</summary>
    internal void Reach(double moment)
    {
        // Times are summed in double from values given in float.
        const double tolerance = 1e-6;
        if (!IsActive || IsOrphan || (moment < DelaySeconds - tolerance && !hasBegun))
            return;

        try
        {
            if (!hasBegun)
            {
                hasBegun = true;
                show = begin(this);
                Guard.Raise(started);
                if (!IsActive || IsOrphan)
                    return;
            }

            var passed = Math.Max(0, moment - DelaySeconds);
            var isOver = Passes >= 0 && passed >= Seconds * Passes - tolerance;
            var pass = isOver ? Math.Max(0, Passes - 1) : Seconds > 0 ? (int)Math.Min(int.MaxValue, passed / Seconds) : 0;
            var share = isOver || Seconds == 0 ? 1 : (float)(passed / Seconds - pass);
            Show(pass, TurnsBack && pass % 2 == 1 ? 1 - share : share);
            if (!IsActive)
                return;

            Guard.Raise(stepped);
            if (isOver && !hasCompleted && IsActive)
            {
                hasCompleted = true;
                Guard.Raise(completed);
            }
        }
        catch (Exception e)
        {
            Log.Exception(e, Target as PlatformObject);
            End();
        }
    }

    protected virtual void Show(int pass, float share) => show!(Curve(share));

    /// <summary>Before the next pass of the sequence that it is part of: back to its start, ready to run again.</summary>
    internal virtual void Rewind()
    {
        if (hasBegun && !IsOrphan)
            Show(0, 0);
        hasCompleted = false;
    }

    internal virtual void End()
    {
        if (!IsActive)
            return;

        IsActive = false;
        Guard.Raise(killed);
    }
}
