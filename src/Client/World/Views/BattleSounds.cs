using Platform;

namespace Game.Worlds.Components;

/// <summary>Plays the sounds of a battle. One that comes again at once is left out, so that twenty hits in a second are no wall of noise.</summary>
public static class BattleSounds
{
    /// <summary>Real seconds between two sounds of one kind; a little less than three ticks.</summary>
    const float ShortestGap = 0.09f;

    /// <summary>How far to its side a sound comes from that is made at the wall. All to one side would be a pain with headphones.</summary>
    const float Width = 0.45f;

    static readonly Dictionary<AudioId, float> lastPlayed = [];
    static Lifetime? muted;

    public static void MuteFor(Lifetime lifetime) => muted = lifetime;

    /// <param name="x">Where in the room it is made: what is on the left comes a little from the left.</param>
    public static void Play(AudioId id, float x = WorldRoots.CentreX, float volume = 1)
    {
        if (id == AudioId.None || muted is { IsTerminated: false }) return;
        if (lastPlayed.TryGetValue(id, out var last) && MathF.Abs(Clock.RealNow - last) < ShortestGap) return;
        lastPlayed[id] = Clock.RealNow;
        Game.Audio.PlayOneShot(id, volume, pan: Width * Math.Clamp(x / WorldRoots.CentreX - 1, -1, 1));
    }
}
