using Platform;

namespace Game;

/// <summary>Offered to templates: sounds that the events of an animation call for by number.</summary>
public sealed class AudioEvent : Component
{
    public SoundClip?[] AudioClips { get; init; } = [];

    public void AudioEventPlay(int index)
    {
        if (index < 0 || index >= AudioClips.Length)
            Log.Write(LogType.Warning, $"Can't find audio with index {index}!");
        else if (AudioClips[index] is not { } clip)
            Log.Write(LogType.Warning, $"Audio with index {index} is NULL!");
        else if (Game.Audio.Sound.Current)
            Game.Audio.GetAudioComponent().PlayAudioOneShot(clip, SoundGroup.Of("World"), canReplay: true, volume: 1);
    }
}
