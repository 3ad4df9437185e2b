namespace AsyncBundles;

/// <summary>One <see cref="AsyncBundle"/> for each address, made with all that it depends on when it is first asked for.</summary>
public sealed class AsyncBundleManager(Lifetime lifetime, ICoroutineProvider routines, AsyncBundleLoaderManager loaders)
{
    readonly Dictionary<string, AsyncBundle> map = [];

    public IEnumerable<AsyncBundle> Bundles => map.Values;

    public AsyncBundle Get(Bundle entry)
    {
        if (map.TryGetValue(entry.Uri, out var known))
            return known;

        // Listed before its dependencies are, so that a cycle among them ends here.
        List<AsyncBundle> dependencies = [];
        var bundle = map[entry.Uri] = new AsyncBundle(lifetime, routines, loaders, entry, dependencies);
        foreach (var other in entry.DependencyBundles ?? [])
            if (other.Uri != entry.Uri)
                dependencies.Add(Get(other));
        return bundle;
    }

    /// <summary>Offered to authors: the bundle at an address. If this call creates the bundle, it has no dependencies.</summary>
    public AsyncBundle Get(string address, string hash) => Get(new Bundle { Uri = address, Hash = hash });
}
