namespace Game.Net;

public enum PacketLogIO
{
    Response = 0, Call = 1, Notify = 2,
}

public sealed class PacketLog(long id, string key, object? value, Func<object?>? content, DateTime time, PacketLogIO io)
{
    public long Id { get; } = id;
    public string Key { get; } = key;
    public object? Value { get; } = value;

    /// <summary>Read when somebody looks: the records of a thousand answers are large, and hardly ever wanted.</summary>
    public object? Content => content?.Invoke();

    public DateTime Time { get; } = time;
    public PacketLogIO Io { get; } = io;
}

/// <summary>The last calls and answers, for debugging. Secrets are masked before they get here.</summary>
public sealed class NetLogs(int limit)
{
    readonly Lock gate = new();
    readonly Queue<PacketLog> logs = [];
    int limit = limit;

    public PacketLog[] Collection
    {
        get
        {
            lock (gate)
                return [.. logs];
        }
    }

    /// <summary>A lower limit takes effect with the next entry.</summary>
    public int Limit
    {
        get
        {
            lock (gate)
                return limit;
        }

        set
        {
            lock (gate)
                limit = value;
        }
    }

    public void Push(long id, string key, object? value, Func<object?>? content, PacketLogIO io)
    {
        lock (gate)
        {
            logs.Enqueue(new PacketLog(id, key, value, content, DateTime.Now, io));
            while (logs.Count > limit)
                logs.Dequeue();
        }
    }

    public void Clear()
    {
        lock (gate)
            logs.Clear();
    }
}
