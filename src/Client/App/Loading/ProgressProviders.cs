using Game.UI.Views;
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

    public string Name => name;
    public float Progress => Math.Clamp(unchecked(Clock.Ticks - start) / (float)(int)time.TotalMilliseconds, 0, 1);
}

public sealed class ProgressProviderFunc(string name, Func<float> progress) : IProgressProvider
{
    public string Name => name;
    public float Progress => progress();
}

public sealed class ProgressProviderList(string name, IReadOnlyCollection<IProgressProvider> providers) : IProgressProvider
{
    public string Name => name;
    public float Progress => providers.Count == 0 ? 0 : providers.Average(provider => provider.Progress);
}

/// <summary>The progress of the first screens. Each has a place here, which counts as done until the screen tells its own progress.</summary>
public sealed class RootPreloaderProvider : IProgressProvider
{
    readonly Dictionary<Type, IProgressProvider?> slots = [];

    public RootPreloaderProvider() => Map<MainMenu>();

    public string Name => nameof(RootPreloaderProvider);
    public float Progress => slots.Count == 0 ? 0 : slots.Values.Average(provider => provider?.Progress ?? 1);

    public void Map<T>() => slots.Add(typeof(T), null);

    public void Register<T>(IProgressProvider provider)
    {
        if (!slots.ContainsKey(typeof(T))) throw new KeyNotFoundException($"{typeof(T).Name} has no place in the progress of the first screens.");
        slots[typeof(T)] = provider;
    }
}
