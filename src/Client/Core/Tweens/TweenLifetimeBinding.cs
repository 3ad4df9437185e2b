using Platform;

namespace Game.Core;

public static class TweenLifetimeBinding
{
    /// <summary>
    /// Ends the motion with a lifetime, with <paramref name="complete"/> at its end value. If the lifetime has ended already, the
    /// motion stays as it is and the result is null, which the methods for further settings accept.
    /// </summary>
    public static T? ToLifetime<T>(this T? motion, Lifetime lifetime, bool complete = false) where T : Motion
    {
        if (motion is not { IsActive: true })
            return motion;
        if (lifetime.IsTerminated)
            return null;

        var binding = lifetime.DefineNested();
        binding.Lifetime.AddAction(() => motion.Kill(complete));
        return motion.Killed(binding.Terminate);
    }
}
