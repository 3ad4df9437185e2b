namespace Game.Utils.InstanceManagement;

public static class PoolEx
{
    /// <summary>Makes sure that at least this many copies of a template wait in its pool.</summary>
    public static void FillPool(this IPrefabInstanceFactory factory, MonoPoolItem template, int count)
    {
        foreach (var copy in Enumerable.Range(0, count).Select(_ => factory.Instantiate(template)).ToList())
            copy.Dispose();
    }
}
