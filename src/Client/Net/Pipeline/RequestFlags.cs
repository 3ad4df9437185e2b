namespace Game.Net;

[Flags]
public enum RequestFlags
{
    Default = 0,
    Once = 1,
    HeaderQueue = 2,

    /// <summary>The player has paid for the answer: an error of the server counts as a broken connection, and the call is tried again.</summary>
    Paid = 4,
}

public static class RequestFlagsEx
{
    /// <summary>The call goes ahead of all that wait.</summary>
    public static bool IsFirst(this RequestFlags flags) => (flags & RequestFlags.HeaderQueue) != 0;

    public static bool IsPaid(this RequestFlags flags) => (flags & RequestFlags.Paid) != 0;

    public static bool IsOnce(this RequestFlags flags) => (flags & RequestFlags.Once) != 0;
}
