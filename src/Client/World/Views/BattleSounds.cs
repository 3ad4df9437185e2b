using Platform;

namespace Game.Worlds.Components;

/// <summary>
/// The sounds of one battle. One that comes again at once, and no louder, is left out, so that twenty hits in a second are no wall of noise.
/// </summary>
public sealed class BattleSounds
{
    /// <summary>Real seconds between two sounds of one kind; a little less than three ticks.</summary>
    const float ShortestGap = 0.09f;

    /// <summary>How far to one side a sound at the wall is heard. A sound in only one ear would be a pain with headphones.</summary>
    const float Width = 0.45f;

    readonly Dictionary<AudioId, (float At, float Volume)> lastPlayed = [];
    Lifetime? muted;

    /// <summary>The sounds of the present world. Its views come from pools that outlast it, so they ask here.</summary>
    static BattleSounds? Current => Game.Context.UserContext?.Resolve<WorldController>()?.Sounds;

    /// <param name="x">Where in the room it is made: what is on the left comes a little from the left.</param>
    /// <param name="volume">1 for the sound's own.</param>
    public static void Play(AudioId id, float x = WorldRoots.CentreX, float volume = 1) => Current?.PlayUnlessJustHeard(id, x, volume);

    public void MuteFor(Lifetime lifetime) => muted = lifetime;

    void PlayUnlessJustHeard(AudioId id, float x, float volume)
    {
        if (id == AudioId.None || muted is { IsTerminated: false })
            return;
        if (lastPlayed.TryGetValue(id, out var last) && Clock.RealNow - last.At < ShortestGap && volume <= last.Volume)
            return;

        lastPlayed[id] = (Clock.RealNow, volume);
        Game.Audio.PlayOneShot(id, volume, pan: Width * Math.Clamp(x / WorldRoots.CentreX - 1, -1, 1));
    }
}
