namespace Server.Storage;

/// <summary>
/// Brings the database's log to the disk right behind each transaction. A power cut takes what happened in the few hundredths of a second that this
/// lasts; if calls waited for it themselves, each would cost several milliseconds.
/// </summary>
sealed class LogFlusher(string database) : IDisposable
{
    /// <summary>None on a disk that SQLite can keep no log on; there each transaction waits by itself.</summary>
    readonly FileStream? log = File.Exists($"{database}-wal")
        ? new($"{database}-wal", FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete)
        : null;

    int isWaiting;

    /// <summary>Returns at once.</summary>
    public void Flush()
    {
        if (log != null && Interlocked.Exchange(ref isWaiting, 1) == 0)
            ThreadPool.QueueUserWorkItem(_ => Run(log));
    }

    public void Dispose() => log?.Dispose();

    void Run(FileStream log)
    {
        // Before it begins: what is written from now on needs another run.
        Volatile.Write(ref isWaiting, 0);
        try
        {
            RandomAccess.FlushToDisk(log.SafeFileHandle);
        }
        catch (Exception exception) when (exception is IOException or ObjectDisposedException)
        {
            // The next transaction meets the same trouble and tells of it, or the server has ended and its data is closed.
        }
    }
}
