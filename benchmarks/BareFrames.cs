/*
 * Measures the engine's frame loop alone. A started loop is filled with 500 groups of 40 scene
 * objects, in each of which the parent has a component that moves it and so carries its children
 * along. After 5,000 frames of warm-up, the time, the allocated bytes and the generation 0
 * collections of 20,000 more are taken as differences and divided by the frames. The loop is quit
 * before its data folder is deleted.
 */
using System.Diagnostics;
using System.Numerics;
using Platform;

namespace Benchmarks;

/// <summary>What a frame of the bare loop costs with 20,000 scene objects, of which 500 update and move.</summary>
static class BareFrames
{
    const int Groups = 500, GroupSize = 40, WarmUpFrames = 5000, Frames = 20_000;

    sealed class Mover : Component, IUpdate
    {
        public void Update() => Transform.LocalPosition += Vector3.UnitX * Clock.FrameTime;
    }

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("frames-");
        FrameLoop.Start(new Options { DataFolder = folder.FullName }, new Host());
        for (var i = 0; i < Groups; i++)
        {
            var group = new SceneObject("group");
            group.Add<Mover>();
            // Counts from 1 because the parent is one of the 40: 500 x (1 + 39) = 20,000.
            for (var child = 1; child < GroupSize; child++)
                new SceneObject("child").Transform.SetParent(group.Transform, keepWorld: false);
        }

        Step(WarmUpFrames);
        var (bytes, collections, started) = (GC.GetAllocatedBytesForCurrentThread(), GC.CollectionCount(0), Stopwatch.GetTimestamp());
        Step(Frames);
        var seconds = Stopwatch.GetElapsedTime(started).TotalSeconds;
        (bytes, collections) = (GC.GetAllocatedBytesForCurrentThread() - bytes, GC.CollectionCount(0) - collections);
        Console.WriteLine($"{Groups * GroupSize} objects, {Groups} update: {seconds / Frames * 1000:0.0000} ms and "
            + $"{bytes / (double)Frames:0.##} bytes a frame, {collections} collections");
        FrameLoop.Quit();
        folder.Delete(recursive: true);
    }

    static void Step(int frames)
    {
        for (var i = 0; i < frames; i++)
            FrameLoop.Step(1 / 60.0);
    }
}
