using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;
using Desktop;
using Platform;

namespace Benchmarks;

/// <summary>One frame, in milliseconds.</summary>
/// <param name="Work">The game's own work.</param>
/// <param name="Busy">For how much of that time the main thread had a core. Other programs on the machine hardly change it.</param>
/// <param name="Compiling">How much of it .NET took for code that ran for the first time.</param>
/// <param name="Collecting">How long the garbage collector held the game up.</param>
/// <param name="Drawing">0 when it was not drawn.</param>
/// <param name="AllCores">The processor time of work and drawing, in all threads.</param>
/// <param name="Garbage">The bytes that the game's own work left behind.</param>
readonly record struct Frame(double Work, double Busy, double Compiling, double Collecting, double Drawing, double AllCores, long Garbage)
{
    public double Whole => Work + Drawing;
}

/// <summary>Times each frame from its first phase to the end of its drawing, which leaves out what the scripted player does between two.</summary>
sealed class FrameTimer(Window? window) : Host
{
    long start, allocated;
    double busy;
    TimeSpan allCores, compiling, collecting;

    public List<Frame> Frames { get; } = [];

    /// <summary>Says in each frame, after the game's work, whether to draw it. Without a graphics card, drawing every frame would take minutes.</summary>
    public Func<bool> Draws { get; set; } = () => true;

    /// <summary>Medium, as on a machine without a graphics card.</summary>
    public override void Opened(Options options) => Screen.Quality = 1;

    public override void ReadInput()
    {
        allCores = Environment.CpuUsage.TotalTime;
        allocated = GC.GetAllocatedBytesForCurrentThread();
        busy = ThreadMilliseconds();
        compiling = JitInfo.GetCompilationTime(currentThread: true);
        collecting = GC.GetTotalPauseDuration();
        start = Stopwatch.GetTimestamp();
    }

    public override void Draw()
    {
        var frame = new Frame(
            Since(start), ThreadMilliseconds() - busy,
            (JitInfo.GetCompilationTime(currentThread: true) - compiling).TotalMilliseconds, (GC.GetTotalPauseDuration() - collecting).TotalMilliseconds,
            Drawing: 0, AllCores: 0, GC.GetAllocatedBytesForCurrentThread() - allocated);
        if (window != null && Draws())
        {
            var drawingStart = Stopwatch.GetTimestamp();
            window.Draw();
            frame = frame with { Drawing = Since(drawingStart) };
        }

        Frames.Add(frame with { AllCores = (Environment.CpuUsage.TotalTime - allCores).TotalMilliseconds });
    }

    public override void Render(Camera camera) => window?.Render(camera);

    public override void FreeMemory() => window?.FreeMemory();

    /// <summary>The frames that an action takes.</summary>
    public List<Frame> During(Action play)
    {
        Frames.Clear();
        play();
        return [.. Frames];
    }

    public static string Rate(List<Frame> frames) =>
        $"{1000 / frames.Average(frame => frame.Whole):0} frames a second, for {frames.Average(frame => frame.AllCores):0} ms of all cores;"
        + $" the slowest {frames.Max(frame => frame.Whole):0} ms";

    static double Since(long timestamp) => Stopwatch.GetElapsedTime(timestamp).TotalMilliseconds;

    /// <summary>Where the system does not tell a thread's own time, the clock stands in.</summary>
    static double ThreadMilliseconds()
    {
        const int threadClock = 3;
        return OperatingSystem.IsLinux() && clock_gettime(threadClock, out var time) == 0 ? time.Seconds * 1e3 + time.Nanoseconds / 1e6 : Since(0);
    }

    [DllImport("libc")]
    static extern int clock_gettime(int clock, out TimeSpec time);

    readonly record struct TimeSpec(long Seconds, long Nanoseconds);
}
