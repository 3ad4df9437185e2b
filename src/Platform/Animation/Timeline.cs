namespace Platform;

/// <summary>A sound at its place on a timeline.</summary>
public sealed record TimelineSound(float Start, float End, SoundClip Sound);

/// <summary>The sounds of a timeline that one source plays.</summary>
public sealed class SoundTrack(SoundSource? source, params TimelineSound[] clips)
{
    public SoundSource? Source { get; } = source;
    public TimelineSound[] Clips { get; } = clips;
}

/// <summary>A scene that runs by itself from beginning to end: what a clip shows, and sounds.</summary>
public sealed class Timeline : Component, IAnimated
{
    float soundsUntil;

    /// <summary>Ran to its end or was stopped.</summary>
    public event Action? Stopped;

    public float Duration { get; set; }
    public float Time { get; set; }
    public bool PlayOnWake { get; set; }

    /// <summary>Whether it runs on real time instead of the game's.</summary>
    public bool RealTime { get; set; }

    /// <summary>The clip that plays on the timeline's own object.</summary>
    public Clip? Clip { get; set; }

    public SoundTrack[] Sounds { get; set; } = [];

    public bool IsPlaying { get; private set; }

    /// <summary>Goes on from <see cref="Time"/>, or from the beginning when it was at its end.</summary>
    public void Play()
    {
        if (Time >= Duration)
            Time = 0;
        IsPlaying = true;
        soundsUntil = Time;
    }

    /// <summary>Ends the timeline with its sounds.</summary>
    public void Stop()
    {
        if (!IsPlaying)
            return;

        IsPlaying = false;
        EndSounds(float.PositiveInfinity);
        Guard.Raise(Stopped);
    }

    protected override void OnEnabled()
    {
        if (PlayOnWake)
            Play();
    }

    protected override void OnDisabled() => Stop();

    void IAnimated.Animate()
    {
        if (!IsPlaying)
            return;

        EndSounds(Time);
        StartSounds();
        Time = Math.Min(Duration, Time + (RealTime ? Clock.RealFrameTime : Clock.FrameTime));
        Clip?.Pose(Object, Time);
        if (Time >= Duration)
            Stop();
    }

    /// <summary>Starts the sounds that begin between the last frame and this one.</summary>
    void StartSounds()
    {
        foreach (var track in Sounds)
            foreach (var sound in track.Clips)
                if (track.Source.Live() is { } source && sound.Start >= soundsUntil && sound.Start <= Time)
                {
                    source.Clip = sound.Sound;
                    source.Time = 0;
                    source.Play();
                }

        soundsUntil = MathF.BitIncrement(Time);
    }

    /// <summary>Ends the sounds whose place on the timeline ends between the last frame and this moment.</summary>
    void EndSounds(float until)
    {
        foreach (var track in Sounds)
            foreach (var sound in track.Clips)
                if (track.Source.Live() is { } source && source.Clip == sound.Sound && sound.End >= soundsUntil && sound.End <= until)
                    source.Stop();
    }
}
