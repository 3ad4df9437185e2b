namespace Desktop.Gpu;

/// <summary>Keeps a smooth target for each size that is drawn in: that of the window, and those of the pictures that cameras draw into.</summary>
sealed class SmoothTargets : IDisposable
{
    /// <summary>While the window is being resized every frame asks for another one.</summary>
    const int MostKept = 6;

    readonly Dictionary<(int Width, int Height), SmoothTarget> kept = [];

    /// <summary>Null where the machine can't make one.</summary>
    public SmoothTarget? Find(int width, int height)
    {
        if (!Gl.HasSamples)
            return null;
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
