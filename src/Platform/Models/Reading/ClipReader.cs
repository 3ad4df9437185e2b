using System.Numerics;

namespace Platform.Models;

/// <summary>Reads one clip: its heading, then its tracks and events. It takes the place of a clip of the same name.</summary>
sealed class ClipReader
{
    readonly ModelDraft draft;
    readonly int number;

    public ClipReader(ModelDraft draft, ScriptLine heading)
    {
        this.draft = draft;
        var name = heading.Word("the clip's name");
        var clip = heading.Options.TryGetValue("like", out var other)
            ? draft.Clips.Find(known => known.Name == other) ?? throw heading.Error($"there is no clip '{other}' above")
            : new ModelClip(name, heading.Float("the clip's length")) { IsLoop = heading.Take("loop") };
        clip = clip with
        {
            Name = name,
            Stays = heading.Take("stay") || clip.Stays,
            IsOverlay = heading.Take("over") || clip.IsOverlay,
            SpeedFrom = heading.Options.GetValueOrDefault("speed") ?? clip.SpeedFrom,
        };
        heading.End("like", "speed");
        if (clip.Length <= 0)
            throw heading.Error("a clip lasts longer than 0 seconds");
        if (!draft.Clips.Exists(known => known.Name == name))
            draft.Clips.Add(clip);
        number = draft.Clips.FindIndex(known => known.Name == name);
        Clip = clip;
    }

    ModelClip Clip
    {
        get => draft.Clips[number];
        set => draft.Clips[number] = value;
    }

    public void Read(ScriptLine line)
    {
        if (line.Take("at"))
            AddEvent(new ClipEvent(Moment(line), line.Word("the method"), line.HasMore ? line.Word("the argument") : null));
        else if (line.Take("mark"))
            AddEvent(new ClipEvent(Moment(line), "", line.Word("the mark")));
        else if (line.Take("mood"))
            Clip = Clip with { Faces = [.. Keys(line, (key, time) => (time, key.Choice<Moods>()))] };
        else
            ReadTrack(line);
        line.End();
    }

    void AddEvent(ClipEvent said) => Clip = Clip with { Events = [.. Clip.Events, said] };

    void ReadTrack(ScriptLine line)
    {
        var bones = draft.Skeleton.All(line, line.Word("the bone"));
        var channel = line.Choice<ModelChannel>();
        var keys = Keys(line, (key, time) => ReadKey(key, time, channel));
        if (Clip.IsLoop && keys[^1].Time < Clip.Length)
        {
            // The way from the last key to the first one crosses the seam, so it is there at both ends.
            var (first, last) = (keys[0], keys[^1]);
            keys = [last with { Time = last.Time - Clip.Length }, .. keys, first with { Time = first.Time + Clip.Length }];
        }
        Clip = Clip with { Tracks = [.. Clip.Tracks, .. bones.Select((bone, i) => new ModelTrack(bone, channel, isMirrored: i == 1, [.. keys]))] };
    }

    /// <summary>Reads what stands between the bars; each piece begins with its moment.</summary>
    List<T> Keys<T>(ScriptLine line, Func<ScriptLine, float, T> read)
    {
        var keys = new List<T>();
        var before = -1f;
        foreach (var key in (line.Rest ?? throw line.Error("keys stand behind a '|'")).Split('|').Select(line.Part))
        {
            var time = Moment(key);
            if (time <= before)
                throw line.Error("each key must come later than the one before");
            keys.Add(read(key, before = time));
            key.End();
        }
        return keys;
    }

    float Moment(ScriptLine line)
    {
        var time = line.Float("the moment");
        return time >= 0 && time <= Clip.Length ? time : throw line.Error("a moment lies outside the clip");
    }

    static ModelKey ReadKey(ScriptLine line, float time, ModelChannel channel)
    {
        var ease = line.HasNumber ? KeyEase.Smooth : line.Choice<KeyEase>();
        return new ModelKey(time, ease, (line.Floats(), channel) switch
        {
            ([var one], ModelChannel.Size or ModelChannel.Squash) => new Vector3(one),
            ([0], _) => Vector3.Zero,
            ([var x, var y, var z], not ModelChannel.Squash) => new Vector3(x, y, z),
            _ => throw line.Error(channel == ModelChannel.Squash ? "squash needs one number" : "a key needs three numbers, or a single 0"),
        });
    }
}
