namespace Desktop.Gpu;

/// <summary>
/// Keeps smooth targets for the sizes that are drawn in: that of the window, and those of the pictures that cameras draw into. They are slow to make
/// and large, so those of about the same size share one.
/// </summary>
sealed class SmoothTargets : IDisposable
{
    /// <summary>While the window is being resized every frame asks for another one.</summary>
    const int MostKept = 6;

    const int Step = 64;

    readonly Dictionary<(int Width, int Height), SmoothTarget> kept = [];

    /// <summary>One that is at least as large; null where the machine can't make one.</summary>
    public SmoothTarget? Find(int width, int height)
    {
        if (!Gl.HasSamples)
            return null;

        (width, height) = ((width + Step - 1) / Step * Step, (height + Step - 1) / Step * Step);
        if (!kept.TryGetValue((width, height), out var target))
        {
            if (kept.Count == MostKept)
                Dispose();
            kept[(width, height)] = target = new SmoothTarget(width, height);
        }
        return target.IsUsable ? target : null;
    }

    public void Dispose()
    {
        foreach (var target in kept.Values)
            target.Dispose();
        kept.Clear();
    }
}
