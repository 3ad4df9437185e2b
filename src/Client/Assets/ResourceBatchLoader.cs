namespace Game;

/// <summary>Loads several assets and tells once when all are there, or when its lifetime ends.</summary>
public sealed class ResourceBatchLoader
{
    readonly Lifetime lifetime;
    readonly ResourceManager resourceManager;
    readonly List<ResourceManager.ResourceResult> resources = [];
    readonly KeepReference keep;
    readonly Lifetime.Definition loaderKeep;

    public ResourceBatchLoader(Lifetime lifetime, ResourceManager resourceManager, Action completed)
    {
        (this.lifetime, this.resourceManager) = (lifetime, resourceManager);
        keep = new KeepReference(lifetime);
        keep.AddAction(resources.Clear);
        keep.AddAction(completed);
        loaderKeep = keep.Keep();
    }

    /// <summary>The mean of all; 1 when there is nothing to load.</summary>
    public float Progress => resources.Count == 0 ? 1 : resources.Average(resource => resource.Progress);

    /// <summary>Calls back with the asset, or with none.</summary>
    public void Add<T>(string path, Action<T?> callback) where T : class
    {
        var hold = keep.Keep();
        var result = resourceManager.Get<T>(path);
        resources.Add(result);
        result.LoadAsync(Lifetime.Intersection(lifetime, hold.Lifetime).Lifetime, loaded =>
        {
            if (hold.IsTerminated) return;

            callback(loaded.Result);
            hold.Terminate();
        });
    }

    /// <summary>Lets the batch wait for other work, which ends it with the action that it is given.</summary>
    public void Add(Action<Action> work) => work(keep.Keep().Terminate);

    public Lifetime.Definition Keep() => keep.Keep();

    /// <summary>Everything has been added.</summary>
    public void Load() => loaderKeep.Terminate();
}
