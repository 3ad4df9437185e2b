using Platform;

namespace Game.Core;

public static class TweenLifetimeBinding
{
    /// <summary>
    /// Ends the motion with a lifetime, with <paramref name="complete"/> at its end value. On a lifetime that has ended it gives
    /// none and leaves the motion alone; further settings accept that none.
    /// </summary>
    public static T? ToLifetime<T>(this T? motion, Lifetime lifetime, bool complete = false) where T : Motion
    {
        if (motion is not { IsActive: true }) return motion;
        if (lifetime.IsTerminated) return null;

        var binding = lifetime.DefineNested();
        binding.Lifetime.AddAction(() => motion.Kill(complete));
        return motion.Killed(binding.Terminate);
    }
}

public static class TweenTimers
{
    /// <summary>Calls back after some seconds of game time; killing the motion cancels it.</summary>
    public static Motion StartTimer(float delay, Action? callBack) => Motions.Value(0f, 1f, delay, _ => { }).Completed(() =>
    {
        if (callBack != null) callBack();
        else Log.Write(LogType.Error, "NullReferenceException: TweenTimers.StartTimer: try to invoke null callBack");
    });
}
