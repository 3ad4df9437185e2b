using Platform;

namespace AsyncBundles;

/// <summary>One way of getting one bundle. The queue runs its steps.</summary>
public abstract class BundleSource(string path)
{
    Operation? step;

    public string Path => path;

    /// <summary>None until it has come, and when none came.</summary>
    public ContentBundle? Bundle { get; private set; }

    public virtual float Progress => step?.Progress ?? 0;

    /// <summary>The source that is tried when this one gives no bundle.</summary>
    public BundleSource? Next { get; init; }

    public abstract IEnumerable<Wait> Load();

    public void Unload(bool loadedObjects)
    {
        if (step is { IsDone: false })
        {
            AsyncBundleLoaderManager.Log($"{GetType().Name}.StopLoad {path}");
            step.Stop();
        }

        Bundle?.Unload(loadedObjects);
        Bundle = null;
    }

    protected Wait Await(Operation operation) => Wait.For(step = operation);

    /// <summary>The bundle is taken the moment that it opens, so that an unloading before the next step does not miss it.</summary>
    protected Wait Open(Operation<ContentBundle> opening)
    {
        opening.Finished += () => Bundle = opening.Result;
        return Await(opening);
    }
}

/// <summary>A file on this machine; a relative path begins among the program's own content.</summary>
public sealed class AsyncStreamingAssetBundleLoader(string path) : BundleSource(path)
{
    public override IEnumerable<Wait> Load()
    {
        var file = System.IO.Path.Combine(Folders.Streaming, Path);
        if (!File.Exists(file))
            yield break;

        yield return Open(ContentBundle.Open(file));
        if (Bundle == null)
            AsyncBundleLoaderManager.LogError($"bundle not load from: {file}");
    }
}

/// <summary>The bytes of a built-in resource.</summary>
public sealed class AsyncResourceBundleLoader(string path) : BundleSource(path)
{
    bool hasBytes;

    public override float Progress => hasBytes ? base.Progress : base.Progress / 2;

    public override IEnumerable<Wait> Load()
    {
        var resource = Resources.BuiltIn.LoadLater<byte[]>(Path);
        yield return Await(resource);
        if (resource.Result is not { } bytes)
            yield break;

        hasBytes = true;
        yield return Open(ContentBundle.Open(bytes));
        if (Bundle == null)
            Log.Write(LogType.Error, $"bundle not load from: {Path}");
    }
}
