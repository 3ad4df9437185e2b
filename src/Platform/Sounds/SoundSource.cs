namespace Platform;

/// <summary>Plays sounds in real time; the time scale changes nothing. Disabling it ends them.</summary>
public sealed class SoundSource : Component
{
    const float Loudest = 2.5f;

    float startTime;
    bool startsWhenActive;

    public SoundClip? Clip { get; set; }
    public float Volume { get; set; } = 1;
    public bool Loop { get; set; }
    public bool PlayOnWake { get; set; }
    public SoundGroup? Group { get; set; }

    /// <summary>Where its own clip is; set before playing, it is where that begins.</summary>
    public float Time
    {
        get => Sounds.Of(this)?.Time ?? startTime;
        set
        {
            startTime = value;
            if (Sounds.Of(this) is { } voice)
                voice.Time = value;
        }
    }

    /// <summary>Its own clip can be heard.</summary>
    public bool IsPlaying => Sounds.Of(this) is { IsPaused: false };

    /// <summary>Plays its own clip from <see cref="Time"/>. On an inactive object this waits until it is active.</summary>
    public void Play()
    {
        startsWhenActive = !ActiveAndEnabled;
        if (startsWhenActive)
            return;

        Sounds.End(this, oneShotsToo: false);
        if (Clip.Live() is { } clip)
            Sounds.Add(new Voice(this, clip, 1, startTime, isOneShot: false));
        startTime = 0;
    }

    public void Pause() => Sounds.Pause(this, true);

    public void Resume() => Sounds.Pause(this, false);

    /// <summary>Ends everything that it plays.</summary>
    public void Stop()
    {
        Sounds.End(this, oneShotsToo: true);
        startTime = 0;
        startsWhenActive = false;
    }

    /// <summary>Plays a take of a sound beside all others, up to two and a half times as loud.</summary>
    /// <param name="pan">From -1, all from the left, to 1.</param>
    public void PlayOnce(SoundClip? clip, float volume = 1, float pan = 0)
    {
        if (clip.Live() is { } sound && ActiveAndEnabled)
            Sounds.Add(new Voice(this, sound.Take(), Math.Clamp(volume, 0, Loudest), 0, isOneShot: true, pan));
    }

    internal override void RunningChanged()
    {
        if (!Running)
            Sounds.End(this, oneShotsToo: true);
        else if (PlayOnWake || startsWhenActive)
            Play();
    }
}
