namespace Platform;

/// <summary>Runs through a clip, shows its state and reports its events as long as its player exists.</summary>
sealed class Playhead(Component player, Action<ClipEvent> report)
{
    /// <summary>Events after this time have not come yet; below zero right after the start, so that those at time 0 come too.</summary>
    float reported;
    int starts;

    public Clip? Clip { get; private set; }
    public float Time { get; private set; }
    public bool Loops { get; private set; }

    public void Start(Clip? clip, bool loops)
    {
        Clip = clip;
        Loops = loops;
        Time = 0;
        reported = -1;
        starts++;
    }

    /// <summary>True when a clip that does not loop has come to its end in this step.</summary>
    public bool Advance(float seconds)
    {
        if (Clip is not { Gone: false } clip)
            return false;

        var (start, wasOver) = (starts, !Loops && reported >= clip.Length);
        var time = Time + seconds;
        while (Loops && clip.Length > 0 && time >= clip.Length)
        {
            Report(clip, clip.Length);
            if (start != starts)
                return false;

            time -= clip.Length;
            reported = -1;
        }

        Time = Math.Min(time, clip.Length);
        clip.Pose(player.Object, Time);
        Report(clip, Time);
        return start == starts && !Loops && !wasOver && Time >= clip.Length;
    }

    void Report(Clip clip, float until)
    {
        var (from, start) = (reported, starts);
        reported = until;
        for (var i = 0; i < clip.Events.Count && start == starts && !player.Gone; i++)
            if (clip.Events[i] is { Method: not "" } said && Math.Min(said.Time, clip.Length) > from && Math.Min(said.Time, clip.Length) <= until)
                report(said);
    }
}
