using Platform;

namespace Game;

/// <summary>The one request for an asset of the built-in resources that all who ask for it share, and the signal on which they wait.</summary>
sealed class ResourceLoad<TAsset, TResult>(string path) where TAsset : class
{
    Operation<TAsset>? request;

    /// <summary>Never ends, yet does not hang on the eternal lifetime, which would keep it beyond every restart.</summary>
    public Signal<TResult> OnResult { get; } = new(new Lifetime.Definition(path).Lifetime);

    public float Progress => request?.Progress ?? 0;

    /// <summary>Calls back with the asset, or with none. Does nothing while a request is on its way.</summary>
    public void Start(Action<TAsset?> loaded)
    {
        if (request != null)
            return;

        request = Resources.BuiltIn.LoadLater<TAsset>(path);
        request.Finished += () =>
        {
            var asset = request.Result;
            request = null;
            loaded(asset);
        };
    }

    /// <summary>Gives the request up without calling back; false when there is none.</summary>
    public bool Stop()
    {
        if (request == null)
            return false;

        request.Stop();
        request = null;
        return true;
    }
}
