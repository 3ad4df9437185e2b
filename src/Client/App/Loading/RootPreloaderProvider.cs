using Game.UI.Views;

namespace Game;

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
        if (!slots.ContainsKey(typeof(T)))
            throw new KeyNotFoundException($"{typeof(T).Name} has no place in the progress of the first screens.");
        slots[typeof(T)] = provider;
    }
}
