namespace Platform.Models;

/// <summary>A movement of a figure, from a few keys for each bone.</summary>
public sealed record ModelClip(string Name, float Length)
{
    public bool IsLoop { get; init; }

    /// <summary>Whether the figure keeps the last pose until it is told something else.</summary>
    public bool Stays { get; init; }

    /// <summary>The animator's parameter that says how fast it plays, if any.</summary>
    public string? SpeedFrom { get; init; }

    public ModelTrack[] Tracks { get; init; } = [];
    public ClipEvent[] Events { get; init; } = [];

    /// <summary>The moments at which the face changes; before the first it is calm.</summary>
    public (float Time, Moods Mood)[] Faces { get; init; } = [];

    /// <summary>Writes the pose at a moment and tells the mood; bones that the clip doesn't name rest.</summary>
    public Moods Sample(float time, Span<BonePose> pose)
    {
        pose.Fill(BonePose.Rest);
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
