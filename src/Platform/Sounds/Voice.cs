namespace Platform;

/// <summary>One sound that can be heard now.</summary>
public sealed class Voice
{
    internal Voice(SoundSource source, SoundClip clip, float volume, float time, bool isOneShot, float pan = 0)
    {
        Source = source;
        Clip = clip;
        OwnVolume = volume;
        Time = time;
        IsOneShot = isOneShot;
        Pan = pan;
    }

    public SoundSource Source { get; }
    public SoundClip Clip { get; }

    /// <summary>How far it has played, in seconds.</summary>
    public float Time { get; internal set; }

    public bool IsPaused { get; internal set; }

    /// <summary>Started by <see cref="SoundSource.PlayOnce"/>: it never loops, and others may sound beside it.</summary>
    public bool IsOneShot { get; }

    public bool Loops => !IsOneShot && Source.Loop;

    /// <summary>From -1, all from the left, to 1.</summary>
    public float Pan { get; }

    /// <summary>The volume with those of the source and the group.</summary>
    public float Volume => OwnVolume * Source.Volume * (Source.Group?.Volume ?? 1);

    /// <summary>The loudspeaker gets it at the end of the frame that began it; only then does its time run.</summary>
    internal int BeganInFrame { get; } = Clock.Frame;

    float OwnVolume { get; }
}
