using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>Ends the game as its window's cross does when the system or a terminal asks the program to end, at a logout for example.</summary>
sealed class EndSignals(Window window) : IDisposable
{
    /// <summary>The program is killed when its signal has been dealt with, so this is how long it may take to end by itself.</summary>
    const int LongestEnd = 10_000;

    readonly PosixSignalRegistration[] signals =
    [
        .. ((PosixSignal[])[PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP]).Select(signal => PosixSignalRegistration.Create(signal, _ =>
        {
            window.Close();
            Thread.Sleep(LongestEnd);
        })),
    ];

    public void Dispose()
    {
        foreach (var signal in signals)
            signal.Dispose();
    }
}
