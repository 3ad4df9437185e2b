using System.Diagnostics;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Platform.Tests;

/// <summary>A fresh frame loop without a window. An exception in the log that the test did not expect fails it.</summary>
public abstract class Trial : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("trial-").FullName;
    readonly List<string> errors = [];

    protected Trial() => Restart();

    protected Host Host { get; private set; } = null!;

    protected virtual Options Options => new() { DataFolder = folder, Utc = new DateTime(2026, 3, 1, 12, 0, 0, DateTimeKind.Utc) };

    protected string Folder => folder;

    protected void Restart(Options? options = null)
    {
        Host = new Host();
        FrameLoop.Start(options ?? Options, Host);
        Log.Written += (text, trace, type) =>
        {
            if (type is LogType.Exception or LogType.Error)
                errors.Add(text + "\n" + trace);
        };
    }

    protected static void Frames(int count, double seconds = 1 / 60.0)
    {
        for (var i = 0; i < count; i++)
            FrameLoop.Step(seconds);
    }

    /// <summary>Runs frames until what another thread works on is done.</summary>
    protected static void Until(Operation operation)
    {
        var began = Stopwatch.StartNew();
        while (!operation.IsDone && began.Elapsed < TimeSpan.FromMinutes(1))
        {
            Thread.Sleep(1);
            Frames(1);
        }

        Assert.True(operation.IsDone);
    }

    /// <summary>The error that was just logged and that holds this text; it no longer fails the test.</summary>
    protected string ExpectError(string part)
    {
        var at = errors.FindIndex(e => e.Contains(part));
        Assert.True(at >= 0, $"No error with \"{part}\" was logged, but: {string.Join("\n", errors)}");
        var error = errors[at];
        errors.RemoveAt(at);
        return error;
    }

    public void Dispose()
    {
        if (FrameLoop.IsRunning)
            FrameLoop.Quit();
        Directory.Delete(folder, recursive: true);
        Assert.True(errors.Count == 0, string.Join("\n", errors));
        GC.SuppressFinalize(this);
    }
}
