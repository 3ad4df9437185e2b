using Platform;

namespace Game;

/// <summary>
/// Where the sounds of <see cref="AudioController"/> come out. It sits on the root object and so outlasts a restart. Music has two sources, which
/// take turns so that one song can fade into the next.
/// </summary>
public sealed class AudioComponent : Component
{
    const float CrossFadeSeconds = 1;

    // Under a ducking sound the music sinks to this share of its volume, within this share of the sound's length, and comes back as fast.
    const float DuckedVolume = 0.5f, DuckingShare = 0.45f;

    /// <summary>The game time until which a clip may not start again, by its name.</summary>
    readonly Dictionary<string, float> oneShotNoReplayClips = [];

    SoundSource music = null!, previousMusic = null!, oneShot = null!, effectLoop = null!;
    Routine? crossFade;
    float songVolume;
    Motion? ducking;

    /// <summary>Fades from the present music to the beginning of this song. If this song plays already, it goes on.</summary>
    public void PlayAudioLoop(SoundClip? clip, SoundGroup group, float volume)
    {
        if (music.IsPlaying && music.Clip == clip && songVolume == volume)
            return;

        songVolume = volume;
        (music, previousMusic) = (previousMusic, music);
        music.Group = previousMusic.Group = group;
        music.Clip = clip;
        music.Volume = 0;
        music.Play();

        crossFade?.Stop();
        crossFade = StartRoutine(CrossFade(volume));
    }

    /// <summary>Tells whether there is music to pause or resume.</summary>
    public bool PauseBackgroundMusic(bool pause)
    {
        foreach (var source in (ReadOnlySpan<SoundSource>)[music, previousMusic])
        {
            if (pause)
                source.Pause();
            else
                source.Resume();
        }

        return music.Clip != null;
    }

    public void ChangeMusicVolume(float volume) => music.Volume = previousMusic.Volume = volume;

    public void PlayAudioOneShot(SoundClip? clip, SoundGroup group, bool canReplay, float volume, bool fadeMusic = false, float pan = 0)
    {
        if (clip == null)
            return;

        if (!canReplay)
        {
            if (oneShotNoReplayClips.GetValueOrDefault(clip.Name) > Clock.Now)
                return;
            oneShotNoReplayClips[clip.Name] = Clock.Now + clip.Length;
        }

        oneShot.Group = group;
        oneShot.PlayOnce(clip, volume, pan);
        if (fadeMusic)
            DuckMusic(clip.Length * DuckingShare);
    }

    public void PlayAudioVFXLoop(SoundClip? clip, SoundGroup group, bool loop, float volume)
    {
        effectLoop.Clip = clip;
        effectLoop.Group = group;
        effectLoop.Loop = loop;
        effectLoop.Volume = volume;
        effectLoop.Play();
    }

    public void StopPlayOneShot() => oneShot.Stop();
    public void StopPlayVFXLoop() => effectLoop.Stop();

    protected override void OnWake()
    {
        music = Object.Add(new SoundSource { Loop = true });
        previousMusic = Object.Add(new SoundSource { Loop = true });
        oneShot = Object.Add<SoundSource>();
        effectLoop = Object.Add<SoundSource>();
    }

    IEnumerator<Wait> CrossFade(float volume)
    {
        var (start, previousVolume) = (Clock.RealNow, previousMusic.Volume);
        for (var share = 0f; share < 1;)
        {
            yield return Wait.Frame;
            share = Math.Min(1, (Clock.RealNow - start) / CrossFadeSeconds);
            music.Volume = volume * share;
            previousMusic.Volume = previousVolume * (1 - share);
        }

        previousMusic.Stop();
    }

    /// <summary>Works on the group, so that a cross-fade, or a second ducking, can't leave the music at a wrong volume.</summary>
    void DuckMusic(float seconds)
    {
        if (music.Group is not { } group)
            return;

        ducking?.Kill();
        ducking = Motions.Value(1f, DuckedVolume, seconds, volume => group.Volume = volume)
            .Loops(2, backAndForth: true).On(MotionClock.Real).Killed(() => group.Volume = 1);
    }
}
