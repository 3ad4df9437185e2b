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
        this.lifetime = lifetime;
        this.resourceManager = resourceManager;
        keep = new KeepReference(lifetime);
        keep.AddAction(resources.Clear);
        keep.AddAction(completed);
        loaderKeep = Keep();
    }

    /// <summary>The mean progress of all resources; 1 when there are none.</summary>
    public float Progress => resources.Count == 0 ? 1 : resources.Average(resource => resource.Progress);

    /// <summary>Calls back with the asset, or with none.</summary>
    public void Add<T>(string path, Action<T?> callback) where T : class
    {
        var hold = Keep();
        var result = resourceManager.Get<T>(path);
        resources.Add(result);
        result.LoadAsync(hold.Lifetime, loaded =>
        {
            if (hold.IsTerminated)
                return;

            callback(loaded.Result);
            hold.Terminate();
        });
    }

    /// <summary>Lets the batch wait for other work, which ends it with the action that it is given.</summary>
    public void Add(Action<Action> work) => work(Keep().Terminate);

    /// <summary>Lets the batch wait until the returned definition is terminated.</summary>
    public Lifetime.Definition Keep()
    {
        var hold = Lifetime.Intersection(lifetime);
        keep.Keep(hold.Lifetime);
        return hold;
    }

    /// <summary>Everything has been added.</summary>
    public void Load() => loaderKeep.Terminate();
}
