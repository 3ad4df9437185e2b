using Platform;

namespace PellucorSDK;

/// <summary>The cells of a list. One whose object is inactive is free; none is ever destroyed.</summary>
public class ObjectPool<T>(Func<UiRect, T> createObject) where T : Component
{
    readonly List<T> pooledObjects = [];

    public static bool IsFree(T pooled) => !pooled.Object.Active;
    public static void FreeObject(T pooled) => pooled.Object.Active = false;

    /// <summary>A free object or a new one, moved to the end of the parent.</summary>
    public T GetFreeOrCreateNew(UiRect parent)
    {
        var pooled = pooledObjects.Find(IsFree);
        if (pooled == null)
            pooledObjects.Add(pooled = createObject(parent));

        pooled.Transform.SetParent(parent, keepWorld: false);
        pooled.Transform.MoveLast();
        pooled.Object.Active = true;
        return pooled;
    }

    public void FreeAll() => pooledObjects.ForEach(FreeObject);
    public T? FindActiveObject(Predicate<T> matches) => pooledObjects.Find(pooled => !IsFree(pooled) && matches(pooled));
    public int GetActiveObjectsCount() => pooledObjects.Count(pooled => !IsFree(pooled));
    public IReadOnlyList<T> GetAll() => pooledObjects;
}
