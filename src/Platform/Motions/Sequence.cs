namespace Platform;

/// <summary>
/// Motions, pauses and calls one after another or side by side. What is put in belongs to the sequence from then on;
/// a part that would loop for ever runs once. The sequence ends, without completing, when it comes to a part whose target was destroyed.
/// </summary>
public sealed class Sequence : Motion
{
    readonly List<(double Start, Motion Part)> parts = [];
    double length, lastStart, shown;
    int shownPass;

    internal Sequence() : base(null, 0, static _ => static _ => { }) => Curve = Shapes[(int)Ease.Linear];

    internal override double Seconds => length;
    internal override bool IsCutOff => !IsActive && parts.Exists(static entry => entry.Part.IsCutOff);

    /// <summary>Begins the motion when everything before it has ended.</summary>
    public Sequence Then(Motion? motion) => Put(motion, length);

    /// <summary>Begins the motion together with the one put in last.</summary>
    public Sequence With(Motion? motion) => Put(motion, lastStart);

    public Sequence Pause(float seconds)
    {
        (lastStart, length) = (length, length + seconds);
        return this;
    }

    public Sequence Call(Action action)
    {
        var call = new Motion(null, 0, static _ => static _ => { });
        call.Listen(onComplete: action);
        return Then(call);
    }

    Sequence Put(Motion? motion, double start)
    {
        if (motion is not { IsActive: true })
            return this;

        if (motion.Passes < 0)
            motion.Passes = 1;
        motion.IsPart = true;
        parts.Add((start, motion));
        (lastStart, length) = (start, Math.Max(length, start + motion.Length));
        return this;
    }

    protected override void Show(int pass, float share)
    {
        if (pass != shownPass)
        {
            // The rest of the last pass first, so that nothing in it is left out.
            ShowAt(TurnsBack && shownPass % 2 == 1 ? 0 : length);
            if (IsActive && (!TurnsBack || pass % 2 == 0))
                RewindParts();
        }

        shownPass = pass;
        ShowAt(Curve(share) * length);
    }

    void ShowAt(double moment)
    {
        if (moment >= shown)
            ShowForward(moment);
        else
            ShowBackward(moment);
        shown = moment;
    }

    void ShowForward(double moment)
    {
        for (var i = 0; i < parts.Count; i++)
        {
            var (start, part) = parts[i];
            if (start > moment || start + part.Length < shown)
                continue;

            if (part.IsCutOff)
                End();
            part.Reach(Math.Min(moment - start, part.Length));
        }
    }

    void ShowBackward(double moment)
    {
        for (var i = parts.Count - 1; i >= 0; i--)
        {
            var (start, part) = parts[i];
            if (start <= shown && start + part.Length >= moment)
                part.Reach(Math.Max(0, moment - start));
        }
    }

    void RewindParts()
    {
        for (var i = parts.Count - 1; i >= 0; i--)
            parts[i].Part.Rewind();
        shown = 0;
    }

    internal override void Rewind()
    {
        RewindParts();
        shownPass = 0;
        base.Rewind();
    }

    internal override void End()
    {
        foreach (var (_, part) in parts)
            part.End();
        base.End();
    }
}
