using Platform;

namespace Game;

/// <summary>Tells how far something is, from 0 to 1.</summary>
public interface IProgressProvider
{
    string Name { get; }
    float Progress { get; }
}

public sealed class ProgressProvider(string name) : IProgressProvider
{
    public string Name => name;
    public float Progress { get; set; }
}

/// <summary>Runs from 0 to 1 in some real time.</summary>
public sealed class ProgressProviderByTime(string name, TimeSpan time) : IProgressProvider
{
    readonly int start = Clock.Ticks;
    readonly int milliseconds = (int)time.TotalMilliseconds;

    public string Name => name;
    public float Progress => milliseconds <= 0 ? 1 : Math.Clamp(unchecked(Clock.Ticks - start) / (float)milliseconds, 0, 1);
}

public sealed class ProgressProviderFunc(string name, Func<float> progress) : IProgressProvider
{
    public string Name => name;
    public float Progress => progress();
}
