using System.Diagnostics;

namespace Files;

/// <summary>
/// On Windows, a virus scanner, the search or a backup opens a file for a moment, mostly one that was just written. A program that moves,
/// replaces, deletes or writes it meanwhile is refused.
/// </summary>
static class FileRetry
{
    /// <summary>Windows' answers: access denied, a sharing violation, a mapped file, and what becomes of these when a file is replaced.</summary>
    static readonly int[] refusals = [5, 32, 1224, 1175, 1176, 1177];

    static readonly TimeSpan longest = TimeSpan.FromSeconds(1), pause = TimeSpan.FromMilliseconds(50);

    /// <summary>Repeats a call that another program hinders, for a second at most.</summary>
    public static T Run<T>(Func<T> use)
    {
        for (var waiting = Stopwatch.StartNew(); ; Thread.Sleep(pause))
            try
            {
                return use();
            }
            catch (Exception exception) when (IsRefusal(exception) && waiting.Elapsed < longest)
            {
                // The next time the file may be free.
            }
    }

    public static void Run(Action use) => Run(() =>
    {
        use();
        return true;
    });

    static bool IsRefusal(Exception exception) =>
        OperatingSystem.IsWindows() && exception is IOException or UnauthorizedAccessException && refusals.Contains(exception.HResult & 0xFFFF);
}
