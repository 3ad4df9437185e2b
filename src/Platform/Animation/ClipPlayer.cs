namespace Platform;

/// <summary>Plays clips one after another by their names, in the scene or on a canvas.</summary>
public sealed class ClipPlayer : Component, IAnimated
{
    readonly Queue<(Clip Clip, bool Loop)> queue = [];
    readonly Playhead head;

    public ClipPlayer() => head = new Playhead(this, said => Guard.Raise(Event, said.Method));

    public List<Clip> Clips { get; init; } = [];

    /// <summary>Whether it runs on real time instead of the game's.</summary>
    public bool RealTime { get; set; }

    public float Speed { get; set; } = 1;

    /// <summary>The name of an event of the clip that plays.</summary>
    public event Action<string>? Event;

    public void Play(string clip, bool loop = false)
    {
        queue.Clear();
        if (Known(clip) is { } found)
            head.Start(found, loop);
    }

    /// <summary>Plays the clip after those before it; one that loops ends with its pass.</summary>
    public void Queue(string clip, bool loop = false)
    {
        if (Known(clip) is { } found)
            queue.Enqueue((found, loop));
    }

    /// <summary>Stays in the pose that it has.</summary>
    public void Stop()
    {
        queue.Clear();
        head.Start(null, loops: false);
    }

    /// <summary>Whether this clip plays; without a name, any.</summary>
    public bool IsPlaying(string? clip = null) => head.Clip != null && (clip == null || head.Clip.Name == clip);

    void IAnimated.Animate()
    {
        var seconds = (RealTime ? Clock.RealFrameTime : Clock.FrameTime) * Speed;
        var before = head.Time;
        if (head.Clip == null && !Next())
            return;

        var isOver = head.Advance(seconds);
        if (isOver && !Next())
            head.Start(null, loops: false);
        else if (!isOver && head.Loops && head.Time < before)
            Next();
    }

    bool Next()
    {
        if (!queue.TryDequeue(out var next))
            return false;

        head.Start(next.Clip, next.Loop);
        return true;
    }

    Clip? Known(string name)
    {
        var clip = Clips.Find(c => c.Name == name);
        if (clip == null)
            Log.Write(LogType.Warning, $"There is no clip \"{name}\".", this);
        return clip;
    }
}
