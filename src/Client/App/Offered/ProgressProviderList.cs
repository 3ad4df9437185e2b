namespace Game;

/// <summary>Offered to authors: the progress of several things as one.</summary>
public sealed class ProgressProviderList(string name, IReadOnlyCollection<IProgressProvider> providers) : IProgressProvider
{
    public string Name => name;
    public float Progress => providers.Count == 0 ? 0 : providers.Average(provider => provider.Progress);
}
