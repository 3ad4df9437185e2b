namespace Game.Net;

[Flags]
public enum RequestFlags
{
    Default = 0,
    Once = 1,
    HeaderQueue = 2,

    /// <summary>The player has paid for the answer: an error of the server counts as a broken connection, and the call is tried again.</summary>
    Paid = 4,

    /// <summary>The caller repeats the call until there is a yes or a no, and only that is told.</summary>
    Repeated = 8,
}

public static class RequestFlagsEx
{
    /// <summary>The call goes ahead of all that wait.</summary>
    public static bool IsFirst(this RequestFlags flags) => (flags & RequestFlags.HeaderQueue) != 0;

    public static bool IsPaid(this RequestFlags flags) => (flags & RequestFlags.Paid) != 0;

    public static bool IsRepeated(this RequestFlags flags) => (flags & RequestFlags.Repeated) != 0;

    public static bool IsOnce(this RequestFlags flags) => (flags & RequestFlags.Once) != 0;
}
