using System.Diagnostics;

namespace Platform;

/// <summary>All the time there is: the game reads no other clock, so that a test can set it.</summary>
public static class Clock
{
    public const float FixedStep = 1f / 60f;

    const double Beat = 1 / 60.0, Tolerance = 0.001, LongestFrame = 1 / 3.0, LongestRealFrame = 1;

    static Stopwatch? watch;
    static DateTime startedAt;
    static double stepped, now, realNow, carried;
    static long fixedSteps;

    /// <summary>How fast game time runs; at 0 it stands still, with fixed steps, scaled motions and waits.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Counts frames, from 1.</summary>
    public static int Frame { get; private set; } = 1;

    /// <summary>Game time that this frame adds, and all of it so far.</summary>
    public static float FrameTime { get; private set; }
    public static float Now => (float)now;

    /// <summary>
    /// Real time that this frame adds, for what plays: a second at most, so that it goes on where it stood when the machine has slept or the system has held
    /// the program up, as it does while a window is dragged.
    /// </summary>
    public static float RealFrameTime { get; private set; }

    /// <summary>Real time until this frame, without that while the window was minimised. It stays the same all through a frame.</summary>
    public static float RealNow => (float)realNow;

    /// <summary>Real time since the start, at the moment of the call. Nothing stops it.</summary>
    public static float SinceStart => (float)Elapsed;

    /// <summary>The device's time, at the moment of the call.</summary>
    public static DateTime Utc => watch != null ? DateTime.UtcNow : startedAt.AddSeconds(stepped);

    /// <summary>A running count of milliseconds, at the moment of the call; it wraps round.</summary>
    public static int Ticks => unchecked((int)(long)(Elapsed * 1000));

    /// <summary>The frame that input reported now belongs to: what tests report between two frames counts for the next one.</summary>
    internal static int InputFrame => FrameLoop.InFrame ? Frame : Frame + 1;

    internal static double Elapsed => stepped + (watch?.Elapsed.TotalSeconds ?? 0);
    internal static double ExactNow => now;
    internal static double ExactRealNow => realNow;

    internal static void Reset(DateTime? utc)
    {
        watch = null;
        startedAt = utc ?? DateTime.UtcNow;
        stepped = 0;
        now = 0;
        realNow = 0;
        carried = 0;
        fixedSteps = 0;
        Scale = 1;
        Frame = 1;
        FrameTime = 0;
        RealFrameTime = 0;
    }

    /// <summary>From here on real time counts, not the seconds that are given.</summary>
    internal static void FollowRealTime() => watch = Stopwatch.StartNew();

    internal static void Pass(double seconds) => stepped += seconds;

    /// <summary>
    /// A frame time close to a multiple of 1/60 s counts as that multiple and the rest is carried over: a 60 Hz display shows even steps.
    /// </summary>
    internal static void BeginFrame(double seconds)
    {
        seconds += carried;
        var even = Math.Round(seconds / Beat) * Beat;
        carried = Math.Abs(seconds - even) <= Tolerance ? seconds - even : 0;
        seconds -= carried;

        var scaled = Math.Min(seconds * Scale, LongestFrame);
        (realNow, now) = (realNow + seconds, now + scaled);
        RealFrameTime = (float)Math.Min(seconds, LongestRealFrame);
        FrameTime = (float)scaled;
        Frame++;
    }

    /// <summary>Whether another fixed step is due by now; if so it counts as done.</summary>
    internal static bool TakeFixedStep()
    {
        if ((fixedSteps + 1) * Beat > now + 1e-9)
            return false;

        fixedSteps++;
        return true;
    }
}
