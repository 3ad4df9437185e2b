using System.Diagnostics.CodeAnalysis;

namespace Platform;

/// <summary>How a motion runs. All take and give back null, so that a motion which was never made can be set up like any other.</summary>
public static class MotionSettings
{
    [return: NotNullIfNotNull(nameof(motion))]
    public static T? Delay<T>(this T? motion, float seconds) where T : Motion => Set(motion, m => m.DelaySeconds = seconds);

    [return: NotNullIfNotNull(nameof(motion))]
    public static T? Ease<T>(this T? motion, Ease ease) where T : Motion => Set(motion, m => m.Curve = Motion.Shapes[(int)ease]);

    [return: NotNullIfNotNull(nameof(motion))]
    public static T? Ease<T>(this T? motion, Curve curve) where T : Motion => Set(motion, m => m.Curve = curve.At);

    /// <summary>Runs so many times, -1 for ever; each time from the start or, when asked, there and back in turn.</summary>
    [return: NotNullIfNotNull(nameof(motion))]
    public static T? Loops<T>(this T? motion, int count, bool backAndForth = false) where T : Motion =>
        Set(motion, m => (m.Passes, m.TurnsBack) = (count, backAndForth));

    /// <summary>The end is meant as a difference from the start.</summary>
    [return: NotNullIfNotNull(nameof(motion))]
    public static T? Relative<T>(this T? motion) where T : Motion => Set(motion, m => m.IsRelative = true);

    [return: NotNullIfNotNull(nameof(motion))]
    public static T? On<T>(this T? motion, MotionClock clock) where T : Motion => Set(motion, m => m.RunsOn = clock);

    /// <summary>A rotation turns by the whole difference of the angles, not the short way.</summary>
    [return: NotNullIfNotNull(nameof(motion))]
    public static T? FullTurns<T>(this T? motion) where T : Motion => Set(motion, m => m.TurnsFully = true);

    /// <summary>Called when the delay is over.</summary>
    [return: NotNullIfNotNull(nameof(motion))]
    public static T? Started<T>(this T? motion, Action call) where T : Motion => Set(motion, m => m.Listen(onStart: call));

    /// <summary>Called after each step.</summary>
    [return: NotNullIfNotNull(nameof(motion))]
    public static T? Stepped<T>(this T? motion, Action call) where T : Motion => Set(motion, m => m.Listen(onStep: call));

    /// <summary>Called when it has come to its end.</summary>
    [return: NotNullIfNotNull(nameof(motion))]
    public static T? Completed<T>(this T? motion, Action call) where T : Motion => Set(motion, m => m.Listen(onComplete: call));

    /// <summary>Called once when it has ended, whatever the cause.</summary>
    [return: NotNullIfNotNull(nameof(motion))]
    public static T? Killed<T>(this T? motion, Action call) where T : Motion => Set(motion, m => m.Listen(onKill: call));

    static T? Set<T>(T? motion, Action<T> change) where T : Motion
    {
        if (motion != null)
            change(motion);
        return motion;
    }
}
