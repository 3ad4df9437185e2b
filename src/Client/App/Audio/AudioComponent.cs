using Platform;

namespace Game;

/// <summary>Where the sounds of <see cref="AudioController"/> come out. It sits on the root object and so outlasts a restart.</summary>
public sealed class AudioComponent : Component
{
    /// <summary>The game time until which a clip may not start again, by its name.</summary>
    readonly Dictionary<string, float> oneShotNoReplayClips = [];

    public SoundSource AudioSourceOneShot { get; init; } = null!;

    public void PlayAudioOneShot(SoundClip? clip, SoundGroup group, bool canReplay, float volume)
    {
        if (clip == null) return;

        if (!canReplay)
        {
            if (oneShotNoReplayClips.GetValueOrDefault(clip.Name) > Clock.Now) return;
            oneShotNoReplayClips[clip.Name] = Clock.Now + clip.Length;
        }

        AudioSourceOneShot.Group = group;
        AudioSourceOneShot.PlayOnce(clip, volume);
    }
}
