using System.Numerics;

namespace Platform;

public enum FingerPhase { Began, Moved, Stationary, Ended, Canceled }

/// <summary>A finger on the screen, or the mouse with its left button held.</summary>
public readonly record struct Finger(int Id, Vector2 Position, FingerPhase Phase);

public static class Fingers
{
    static readonly List<Finger> now = [];

    /// <summary>Fingers that were lifted in the frame in which they came down. They end in the next one, so that both is seen.</summary>
    static readonly List<int> brief = [];
    static int frame;

    /// <summary>The fingers of this frame, in the order in which they came down; one that was lifted shows once more, as ended.</summary>
    public static List<Finger> Now
    {
        get
        {
            Renew(Clock.Frame);
            return now;
        }
    }

    /// <summary>Whether more than one finger counts.</summary>
    public static bool MultiTouch { get; set; } = true;

    internal static void Report(int id, Vector2 position, bool isDown)
    {
        Renew(Clock.InputFrame);
        // One that has ended in this frame stays beside a new one with its number.
        var at = now.FindIndex(finger => finger.Id == id && finger.Phase != FingerPhase.Ended);
        if (at < 0)
        {
            if (isDown && (MultiTouch || now.Count == 0))
                now.Add(new Finger(id, position, FingerPhase.Began));
            return;
        }

        brief.Remove(id);
        if (!isDown && now[at].Phase == FingerPhase.Began)
            brief.Add(id);
        var phase = now[at].Phase == FingerPhase.Began ? FingerPhase.Began
            : !isDown ? FingerPhase.Ended
            : position != now[at].Position ? FingerPhase.Moved : now[at].Phase;
        now[at] = new Finger(id, position, phase);
    }

    internal static void Reset()
    {
        now.Clear();
        brief.Clear();
        MultiTouch = true;
        frame = 0;
    }

    /// <summary>In a new frame lifted fingers are gone and the others rest until they move.</summary>
    static void Renew(int current)
    {
        if (frame >= current)
            return;

        frame = current;
        now.RemoveAll(finger => finger.Phase is FingerPhase.Ended or FingerPhase.Canceled);
        for (var i = 0; i < now.Count; i++)
            now[i] = now[i] with { Phase = brief.Contains(now[i].Id) ? FingerPhase.Ended : FingerPhase.Stationary };
        brief.Clear();
    }
}
