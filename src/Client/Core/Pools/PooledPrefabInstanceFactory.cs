using System.Numerics;
using Platform;

namespace Game.Utils.InstanceManagement;

/// <summary>
/// Keeps a pool for each template. Free copies wait below one inactive object. The pools stay from one battle to the next.
/// On the way to the menu they are removed, and assets that nothing else uses are unloaded.
/// </summary>
public class PooledPrefabInstanceFactory : Controller, IPrefabInstanceFactory
{
    [Inject] readonly Events events = null!;
    [Inject] readonly Game game = null!;

    readonly Dictionary<SceneObject, IMonoPool<IMonoPoolItem>> pools = [];
    SceneObject poolParent = null!;
    bool shouldDestroy;

    public virtual T Instantiate<T>(T template) where T : Component => (T)PoolOf(template).Pop();

    public virtual T Instantiate<T>(T template, Transform parent) where T : Component => Instantiate(template, parent, worldPositionStays: false);

    public virtual T Instantiate<T>(T template, Transform parent, bool worldPositionStays) where T : Component =>
        Instantiate(template, item => item.Transform.SetParent(parent, worldPositionStays));

    /// <summary>A copy that is used again keeps the rotation it had.</summary>
    public virtual T Instantiate<T>(T template, Transform parent, Vector3 position) where T : Component => Instantiate(template, item =>
    {
        item.Transform.SetParent(parent, keepWorld: false);
        item.Transform.Position = position;
    });

    public virtual T Instantiate<T>(T template, Vector3 position, Quaternion quaternion, Transform projectiles) where T : Component =>
        Instantiate(template, item =>
        {
            item.Transform.SetParent(projectiles, keepWorld: false);
            item.Transform.Position = position;
            item.Transform.Rotation = quaternion;
        });

    /// <summary>The action puts the copy into its place while it is still inactive.</summary>
    public T Instantiate<T>(T template, Action<T> prepareAction) where T : Component => (T)PoolOf(template).Pop(item => prepareAction((T)item));

    public virtual void TrackLifeTime(Lifetime lifetime)
    {
        shouldDestroy = false;
        lifetime.AddAction(OnWorldDeath);
    }

    public virtual void QueueDestroy() => shouldDestroy = true;

    public void Recall()
    {
        foreach (var pool in pools.Values)
            pool.Recall();
    }

    public virtual void Clear()
    {
        Recall();
        ClearPools();
        Scene.Destroy(poolParent);
        pools.Clear();
        game.StartCoroutine(UnloadUnused());
    }

    protected override void OnInitialize()
    {
        poolParent = NewPoolParent();
        // While the program ends, copies must not look for a pool whose object is gone.
        events.OnQuit.Subscribe(Lifetime, ClearPools);
        Lifetime.AddAction(Clear);
    }

    void OnWorldDeath()
    {
        if (!shouldDestroy)
        {
            Recall();
            return;
        }

        Clear();
        poolParent = NewPoolParent();
    }

    void ClearPools()
    {
        foreach (var pool in pools.Values)
            pool.Clear();
    }

    IMonoPool<IMonoPoolItem> PoolOf<T>(T template) where T : Component
    {
        if (!pools.TryGetValue(template.Object, out var pool))
            pools.Add(template.Object, pool = new MonoDisposablePool<IMonoPoolItem>(() => (IMonoPoolItem)(Component)Scene.Create(template), poolParent));

        return pool;
    }

    static SceneObject NewPoolParent() => new("Pool") { Active = false };

    static IEnumerator<Wait> UnloadUnused()
    {
        yield return Wait.Frame;
        yield return Wait.For(Resources.UnloadUnused());
    }
}
