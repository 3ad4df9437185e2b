using Platform;

namespace Utils;

/// <summary>Offered to authors: keeps the copies of one template. The borrower of a copy switches it on and off, and releases it.</summary>
public sealed class PrefabPoolFactory<T>(T prefab, Action<SceneObject>? onInstantiate = null, Action<SceneObject>? onRelease = null) : IDisposable
    where T : Component
{
    readonly List<SceneObject> instances = [];
    readonly Stack<SceneObject> pool = new();
    T? prefab = prefab;

    /// <summary>How many are lent out.</summary>
    public int Instances => instances.Count;

    public T? Prefab => prefab;

    public T? GetPrefab() => prefab;

    public T Instantiate(Transform? transform = null)
    {
        T instance;
        if (pool.TryPop(out var free))
        {
            if (transform != null)
                free.Transform.SetParent(transform, keepWorld: false);
            instance = free.Get<T>()!;
        }
        else
        {
            instance = Scene.Create(prefab!, transform);
        }

        instances.Add(instance.Object);
        onInstantiate?.Invoke(instance.Object);
        return instance;
    }

    public bool IsInstantiated(SceneObject instance) => instances.Contains(instance);
    public bool IsInstantiated(T instance) => IsInstantiated(instance.Object);
    public bool IsReleased(SceneObject instance) => pool.Contains(instance);
    public bool IsReleased(T instance) => IsReleased(instance.Object);
    public void Release(T instance) => Release(instance.Object);

    public void Release(SceneObject? instance)
    {
        if (instance.Live() is not { } live)
            throw new NullReferenceException($"value can't bee null:{prefab}");
        if (pool.Contains(live))
            throw new ArgumentException($"pool contains this gameObject: {prefab}");
        if (!instances.Remove(live))
            throw new ArgumentException($"gameObject not in instance list: {prefab}, value in pool: {false}");

        pool.Push(live);
        onRelease?.Invoke(live);
    }

    /// <summary>Destroys the free copies.</summary>
    public void Collect()
    {
        foreach (var free in pool)
            Scene.Destroy(free);
        pool.Clear();
    }

    public void Dispose()
    {
        foreach (var instance in instances)
            Scene.Destroy(instance);
        instances.Clear();
        Collect();
        prefab = null;
    }
}

/// <summary>Offered to authors: keeps the copies of one template. The borrower of a copy switches it on and off, and releases it.</summary>
public sealed class PrefabPoolFactory(SceneObject prefab) : IDisposable
{
    readonly PrefabPoolFactory<Transform> copies = new(prefab.Transform);

    /// <inheritdoc cref="PrefabPoolFactory{T}.Instances"/>
    public int Instances => copies.Instances;

    public SceneObject? GetPrefab() => copies.Prefab?.Object;
    public T Instantiate<T>(Transform? transform = null) where T : Component => copies.Instantiate(transform).Object.Get<T>()!;
    public bool IsInstantiated(SceneObject instance) => copies.IsInstantiated(instance);
    public bool IsReleased(SceneObject instance) => copies.IsReleased(instance);
    public void Release(Component instance) => copies.Release(instance.Object);
    public void Release(SceneObject? instance) => copies.Release(instance);

    /// <inheritdoc cref="PrefabPoolFactory{T}.Collect"/>
    public void Collect() => copies.Collect();

    public void Dispose() => copies.Dispose();
}
