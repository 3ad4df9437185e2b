namespace Platform;

/// <summary>What a routine yields: when it wants to go on.</summary>
public readonly struct Wait
{
    internal enum Kind { Frame, EndOfFrame, Seconds, RealSeconds, While, Operation }

    internal readonly Kind What;
    internal readonly float Length;
    internal readonly object? Condition;

    Wait(Kind what, float length = 0, object? condition = null) => (What, Length, Condition) = (what, length, condition);

    /// <summary>Waits until the next frame.</summary>
    public static Wait Frame => new(Kind.Frame);

    /// <summary>Waits until everything of this frame but drawing is done.</summary>
    public static Wait EndOfFrame => new(Kind.EndOfFrame);

    /// <summary>Waits until the first frame at or past the moment, in game time; the next one at the earliest.</summary>
    public static Wait Seconds(float seconds) => new(Kind.Seconds, seconds);

    public static Wait RealSeconds(float seconds) => new(Kind.RealSeconds, seconds);

    /// <summary>Waits as long as the test holds.</summary>
    public static Wait While(Func<bool> test) => new(Kind.While, 0, test);

    public static Wait For(Operation operation) => new(Kind.Operation, 0, operation);
}
