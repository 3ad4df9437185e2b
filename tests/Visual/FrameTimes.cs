using System.Diagnostics;
using Desktop;
using Platform;

namespace Visual;

/// <summary>Prints how fast scenes are drawn; those with a camera in each quality.</summary>
static class FrameTimes
{
    const int Frames = 100, WarmUp = 10;

    public static void Print(List<VisualScene> scenes, Window window)
    {
        foreach (var scene in scenes)
            for (var quality = 0; quality <= 2; quality++)
            {
                Screen.Quality = quality;
                Print(scene, window);
                if (Camera.All.Count == 0)
                    break;
            }
    }

    static void Print(VisualScene scene, Window window)
    {
        var start = Stopwatch.GetTimestamp();
        Scene.Load(scene.Name);
        Step();
        var first = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        for (var i = 0; i < WarmUp; i++)
            Step();

        var work = Environment.CpuUsage.TotalTime;
        var times = Enumerable.Range(0, Frames).Select(_ => Step()).Order().ToArray();
        work = Environment.CpuUsage.TotalTime - work;
        Console.WriteLine(
            $"{scene.Name,-20} quality {Screen.Quality}   first frame {first,5:f0} ms   then {1000 / times.Average(),5:f0} a second   median"
            + $" {times[Frames / 2],5:f1} ms   best {times[0],5:f1} ms   work of all cores {work.TotalMilliseconds / Frames,5:f1} ms   {window.Calls} calls");
    }

    /// <summary>Runs a frame and gives its milliseconds.</summary>
    static double Step()
    {
        var start = Stopwatch.GetTimestamp();
        FrameLoop.Step(1 / 60.0);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
