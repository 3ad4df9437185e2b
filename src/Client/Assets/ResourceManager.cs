namespace Game;

/// <summary>Data and other assets by path, each loaded once. A path serves one kind of asset.</summary>
public class ResourceManager : IDisposable
{
    readonly Dictionary<string, ResourceResult> map = [];

    public ResourceResult<T> Get<T>(string path) where T : class
    {
        if (!map.TryGetValue(path, out var result))
            map.Add(path, result = new ResourceResult<T>(path));
        return (ResourceResult<T>)result;
    }

    public virtual void Dispose()
    {
        foreach (var result in map.Values)
            result.Dispose();
        GC.SuppressFinalize(this);
    }

    public abstract class ResourceResult : IDisposable
    {
        public virtual float Progress => 0;
        public virtual void Dispose() => GC.SuppressFinalize(this);
    }

    public sealed class ResourceResult<T>(string path) : ResourceResult where T : class
    {
        readonly ResourceLoad<T, ResourceResult<T>> load = new(path);

        /// <summary>The asset; none when there is none of this kind.</summary>
        public T? Result { get; private set; }

        public override float Progress => IsCompleted ? 1 : load.Progress;
        public bool IsCompleted { get; private set; }
        public bool IsError { get; private set; }

        /// <summary>Calls back when the asset is there; see <see cref="PrefabResourceManager.ResourceResult.LoadAsync"/>.</summary>
        public ResourceResult<T> LoadAsync(Lifetime lifetime, Action<ResourceResult<T>> callback)
        {
            load.OnResult.Subscribe(lifetime, callback);
            if (IsCompleted)
                load.OnResult.Fire(this);
            else
                load.Start(Complete);
            return this;
        }

        /// <summary>Forgets the asset; the next request loads it again.</summary>
        public void Collect()
        {
            Result = null;
            IsCompleted = IsError = false;
        }

        public override void Dispose()
        {
            load.Stop();
            Collect();
            base.Dispose();
        }

        void Complete(T? asset)
        {
            Result = asset;
            IsCompleted = true;
            IsError = asset == null;
            load.OnResult.Fire(this);
        }
    }
}
