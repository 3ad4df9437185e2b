using Platform;

namespace Game.Worlds.Components;

/// <summary>The sounds of one battle. One that comes again at once is left out, so that twenty hits in a second are no wall of noise.</summary>
public sealed class BattleSounds
{
    /// <summary>Real seconds between two sounds of one kind; a little less than three ticks.</summary>
    const float ShortestGap = 0.09f;

    readonly Dictionary<AudioId, float> lastPlayed = [];
    Lifetime? muted;

    /// <summary>The sounds of the present world. Views come from pools that outlast it, so they look them up at each call.</summary>
    static BattleSounds? Current => Game.Context.UserContext?.Resolve<WorldController>()?.Sounds;

    public static void Play(AudioId id) => Current?.PlayUnlessJustHeard(id);

    public void MuteFor(Lifetime lifetime) => muted = lifetime;

    void PlayUnlessJustHeard(AudioId id)
    {
        if (id == AudioId.None || muted is { IsTerminated: false }) return;
        if (lastPlayed.TryGetValue(id, out var last) && Clock.RealNow - last < ShortestGap) return;
        lastPlayed[id] = Clock.RealNow;
        Game.Audio.PlayOneShot(id);
    }
}
