using System.Numerics;
using Platform;

namespace Game.Utils.InstanceManagement;

/// <summary>Offered to authors: makes a new object each time and keeps none, in place of the pooled factory.</summary>
public sealed class PrefabInstanceFactory : Controller, IPrefabInstanceFactory
{
    public T Instantiate<T>(T template) where T : Component => Scene.Create(template);
    public T Instantiate<T>(T template, Transform parent, bool worldPositionStays) where T : Component => Scene.Create(template, parent, worldPositionStays);
    public T Instantiate<T>(T template, Transform parent, Vector3 position) where T : Component =>
        Scene.Create(template, position, Quaternion.Identity, parent);

    public T Instantiate<T>(T template, Vector3 position, Quaternion quaternion, Transform projectiles) where T : Component =>
        Scene.Create(template, position, quaternion, projectiles);

    public T Instantiate<T>(T template, Transform parent) where T : Component => Scene.Create(template, parent);
    public void TrackLifeTime(Lifetime lifetime) { }
    public void Clear() { }
    public void QueueDestroy() { }
}
