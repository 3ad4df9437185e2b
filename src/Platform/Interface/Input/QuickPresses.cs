namespace Platform;

/// <summary>Presses that follow each other as quickly as those of a double click, up to the last one.</summary>
public struct QuickPresses
{
    float last;

    public int Count { get; private set; }

    /// <summary>
    /// The last press is so recent that an impatient player is still pressing. The time that this frame took is no pause: presses that came meanwhile are
    /// reported only now.
    /// </summary>
    internal readonly bool MayGoOn => Count > 0 && Clock.RealNow - Clock.RealFrameTime - last < Interface.PressingSeconds;

    /// <summary>Whether the last one came from a player who was pressing already.</summary>
    public bool GoesOn { get; private set; }

    /// <summary>When the first of them came, in real time.</summary>
    public float First { get; private set; }

    /// <param name="isElsewhere">Whether the press is at another place, which begins the count anew.</param>
    internal void Add(bool isElsewhere = false)
    {
        var now = Clock.RealNow;
        GoesOn = MayGoOn;
        if (Count == 0 || isElsewhere || now - last >= Interface.DoubleClickSeconds)
        {
            Count = 0;
            First = now;
        }

        Count++;
        last = now;
    }
}
