using System.Diagnostics;
using Platform.Models;

namespace Benchmarks;

/// <summary>From their texts to the meshes of all figures and props, on one core and in a program that has just started.</summary>
static class FigureBuild
{
    public static void Run()
    {
        var start = Stopwatch.GetTimestamp();
        var models = ModelBook.Standard.Names.Select(name => ModelBook.Standard.Find(name)!).ToList();
        Console.WriteLine($"{models.Count} models read and built for a battle: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:f0} ms");

        foreach (var pixels in (int[])[100, 400])
        {
            var times = models.Select(model => (model.Name, Time: Milliseconds(() => model.MeshFor(pixels)))).ToList();
            var slowest = times.MaxBy(one => one.Time);
            Console.WriteLine($"again for {pixels} pixels a cell: {times.Sum(one => one.Time):f0} ms; the slowest is {slowest.Name} with {slowest.Time:f0} ms");
        }
    }

    static double Milliseconds(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
