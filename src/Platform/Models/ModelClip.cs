namespace Platform.Models;

/// <summary>A movement of a figure, from a few keys for each bone.</summary>
public sealed record ModelClip(string Name, float Length)
{
    public bool IsLoop { get; init; }

    /// <summary>Whether the figure keeps the last pose until it is told something else.</summary>
    public bool Stays { get; init; }

    /// <summary>Whether it adds to the clip that plays instead of ending it, as a flinch must: a hit stops neither a leap nor a warning.</summary>
    public bool IsOverlay { get; init; }

    /// <summary>The animator's parameter that says how fast it plays, if any.</summary>
    public string? SpeedFrom { get; init; }

    public ModelTrack[] Tracks { get; init; } = [];
    public ClipEvent[] Events { get; init; } = [];

    /// <summary>The moments at which the face changes; before the first it is calm.</summary>
    public (float Time, Moods Mood)[] Faces { get; init; } = [];

    /// <summary>Adds what the bones do at a moment to a pose, and tells the mood.</summary>
    public Moods Apply(float time, Span<BonePose> pose)
    {
        time = IsLoop ? time % Length : Math.Clamp(time, 0, Length);
        foreach (var track in Tracks)
            track.Apply(time, ref pose[track.Bone]);

        var mood = Moods.Calm;
        foreach (var face in Faces)
            if (face.Time <= time)
                mood = face.Mood;
        return mood;
    }
}
