using Platform;

namespace Game;

/// <summary>Object templates by path. Each is loaded once and keeps its released copies for the next caller.</summary>
public class PrefabResourceManager : IDisposable
{
    readonly Dictionary<string, ResourceResult> map = [];

    /// <summary>The template of a path; nothing is loaded yet.</summary>
    public ResourceResult GetPrefab(string path)
    {
        if (!map.TryGetValue(path, out var result))
            map.Add(path, result = InstantiateResourceResult(path));
        return result;
    }

    /// <summary>Destroys all released copies.</summary>
    public void Collect()
    {
        foreach (var result in map.Values)
            result.Collect();
    }

    public virtual void Dispose()
    {
        foreach (var result in map.Values)
            result.Dispose();
        GC.SuppressFinalize(this);
    }

    public virtual ResourceResult InstantiateResourceResult(string path) => new(path);

    /// <summary>One template with its copies: those that live and those that were released.</summary>
    public class ResourceResult(string path) : IDisposable
    {
        readonly List<SceneObject> instances = [];
        readonly Stack<SceneObject> pool = new();
        readonly ResourceLoad<SceneObject, ResourceResult> load = new(path);
        bool disposed;

        /// <summary>The number of living copies.</summary>
        public int Instances => instances.Count;

        public SceneObject? Prefab { get; private set; }
        public string PrefabName => path;
        public float Progress => IsCompleted ? 1 : load.Progress;
        public bool IsCompleted { get; private set; }
        public bool IsError { get; private set; }

        public ResourceResult Load()
        {
            if (Prefab.Live() != null)
                return this;

            Prefab = Resources.BuiltIn.Load<SceneObject>(path);
            IsError = Prefab == null;
            IsCompleted |= !IsError;
            return this;
        }

        /// <summary>
        /// Calls back when the template is there, at once when it is already. In that case all earlier callbacks whose
        /// lifetime goes on are called again: end the lifetime after the first call.
        /// </summary>
        public virtual ResourceResult LoadAsync(Lifetime lifetime, Action<ResourceResult> callback)
        {
            if (Listen(lifetime, callback))
                return this;

            IsError = false;
            disposed = false;
            load.Start(HandleComplete);
            return this;
        }

        /// <summary>A released copy as it was left, or a new one.</summary>
        public SceneObject Instantiate(Transform? parent = null)
        {
            var instance = Reuse(parent) ?? Create(parent);
            instances.Add(instance);
            return instance;
        }

        public T Instantiate<T>(Transform? parent = null) where T : class => Instantiate(parent).Get<T>()!;

        public void Release(Component? instance) => Release(instance?.Object);

        public void Release(SceneObject? instance)
        {
            if (disposed)
                return;
            if (instance == null)
                throw new NullReferenceException("value can't bee null:" + path);
            if (pool.Contains(instance))
                throw new ArgumentException("pool contains this gameObject: " + path);
            if (!instances.Remove(instance))
                throw new ArgumentException($"gameObject not in instance list: {path}, value in pool: {false}");

            pool.Push(instance);
        }

        public void Collect()
        {
            foreach (var free in pool)
                Scene.Destroy(free);
            pool.Clear();
        }

        /// <summary>Destroys all copies and gives up loading. The template stays.</summary>
        public virtual void Dispose()
        {
            disposed = true;
            if (load.Stop())
                Log.Write(LogType.Log, "ResourceResult.LoadAsyncProcess set null to prefab");
            foreach (var instance in instances)
                Scene.Destroy(instance);
            instances.Clear();
            Collect();
            GC.SuppressFinalize(this);
        }

        public bool IsInstantiated(SceneObject instance) => instances.Contains(instance);
        public bool IsReleased(SceneObject instance) => pool.Contains(instance);
        public override string ToString() => $"[Resource Name {path}, Prefab {Prefab}, Completed {IsCompleted}, Error {IsError}]";

        /// <summary>Subscribes a callback. True when the template is there already and all subscribers have been called.</summary>
        protected bool Listen(Lifetime lifetime, Action<ResourceResult> callback)
        {
            load.OnResult.Subscribe(lifetime, callback);
            if (!IsCompleted)
                return false;

            load.OnResult.Fire(this);
            return true;
        }

        /// <summary>The load is over, with or without a template; it is not tried again.</summary>
        protected void HandleComplete(SceneObject? template)
        {
            Prefab = template;
            IsCompleted = true;
            IsError = template == null;
            Log.Write(LogType.Log, $"ResourceResult.HandleComplete {template}");
            load.OnResult.Fire(this);
        }

        /// <summary>The load has failed; the next request tries again.</summary>
        protected void HandleFailure()
        {
            IsError = true;
            load.OnResult.Fire(this);
        }

        /// <summary>A released copy may have been destroyed since, with the object below which it was left.</summary>
        SceneObject? Reuse(Transform? parent)
        {
            while (pool.TryPop(out var released))
            {
                if (released.Live() == null)
                    continue;

                if (parent != null)
                    released.Transform.SetParent(parent, keepWorld: false);
                return released;
            }

            return null;
        }

        SceneObject Create(Transform? parent) => Load().Prefab is { } template
            ? Scene.Create(template, parent)
            : throw new InvalidOperationException($"The Object you want to instantiate is null., prefab path: {path}");
    }
}
