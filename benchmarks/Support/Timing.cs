using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Diagnosers;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;

namespace Benchmarks;

/// <summary>Times what can be repeated at will. Battles and servers, which change while they run, keep their own clocks.</summary>
static class Timing
{
    /// <summary>In this process, which spares building the whole game once more.</summary>
    public static void Of<T>() => BenchmarkRunner.Run<T>(
        ManualConfig.CreateMinimumViable().AddJob(Job.Default.WithToolchain(InProcessEmitToolchain.Instance)).AddDiagnoser(MemoryDiagnoser.Default));
}
