using Platform;

namespace Game.Worlds.Components;

/// <summary>Plays the sounds of a battle. One that comes again at once is left out, so that twenty hits in a second are no wall of noise.</summary>
public static class BattleSounds
{
    /// <summary>Real seconds between two sounds of one kind; a little less than three ticks.</summary>
    const float ShortestGap = 0.09f;

    static readonly Dictionary<AudioId, float> lastPlayed = [];
    static Lifetime? muted;

    public static void MuteFor(Lifetime lifetime) => muted = lifetime;

    public static void Play(AudioId id)
    {
        if (id == AudioId.None || muted is { IsTerminated: false }) return;
        if (lastPlayed.TryGetValue(id, out var last) && MathF.Abs(Clock.RealNow - last) < ShortestGap) return;
        lastPlayed[id] = Clock.RealNow;
        Game.Audio.PlayOneShot(id);
    }
}
