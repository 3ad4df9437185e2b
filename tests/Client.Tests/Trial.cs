using Platform;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Client.Tests;

/// <summary>A test with frames and a scene: each begins with a fresh loop and empty storage, and an unexpected exception in the log fails it.</summary>
public abstract class Trial : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("tolvane-test-").FullName;

    protected Trial() => StartLoop();

    protected Host Host { get; private set; } = null!;

    /// <summary>What the log said; a test that expects an exception takes it out.</summary>
    protected List<(LogType Type, string Text)> Logged { get; } = [];

    /// <param name="web">Answers in place of the network.</param>
    protected void StartLoop(Func<WebCall, WebAnswer?>? web = null)
    {
        FrameLoop.Start(new Options { DataFolder = folder, Utc = new DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc), Web = web }, Host = new Host());
        Log.Written += (text, _, type) => Logged.Add((type, text));
    }

    protected static void Frames(int count, double seconds = 1 / 60.0)
    {
        for (var i = 0; i < count; i++)
        {
            SpinWait.SpinUntil(() => !BackgroundWork.IsRunning);
            FrameLoop.Step(seconds);
        }
    }

    protected static void Pass(double seconds) => Frames((int)Math.Ceiling(seconds * 60));

    public virtual void Dispose()
    {
        FrameLoop.Quit();
        Directory.Delete(folder, true);
        Assert.DoesNotContain(Logged, entry => entry.Type == LogType.Exception);
        GC.SuppressFinalize(this);
    }
}
