using System.Numerics;
using Platform;

namespace Game.Utils.InstanceManagement;

/// <summary>Makes scene objects from templates. A template is given as the component that the copy is wanted as.</summary>
public interface IPrefabInstanceFactory
{
    T Instantiate<T>(T template) where T : Component;
    T Instantiate<T>(T template, Transform parent, bool worldPositionStays) where T : Component;
    T Instantiate<T>(T template, Transform parent, Vector3 position) where T : Component;
    T Instantiate<T>(T template, Vector3 position, Quaternion quaternion, Transform projectiles) where T : Component;
    T Instantiate<T>(T template, Transform parent) where T : Component;

    /// <summary>Takes all copies back when the lifetime ends.</summary>
    void TrackLifeTime(Lifetime lifetime);

    void Clear();

    /// <summary>At the end of the tracked lifetime, lets go of all copies instead of keeping them for the next time.</summary>
    void QueueDestroy();
}

/// <summary>Makes a new object each time and keeps none.</summary>
public sealed class PrefabInstanceFactory : Controller, IPrefabInstanceFactory
{
    public T Instantiate<T>(T template) where T : Component => Scene.Create(template);
    public T Instantiate<T>(T template, Transform parent, bool worldPositionStays) where T : Component => Scene.Create(template, parent, worldPositionStays);
    public T Instantiate<T>(T template, Transform parent, Vector3 position) where T : Component => Scene.Create(template, position, Quaternion.Identity, parent);

    public T Instantiate<T>(T template, Vector3 position, Quaternion quaternion, Transform projectiles) where T : Component =>
        Scene.Create(template, position, quaternion, projectiles);

    public T Instantiate<T>(T template, Transform parent) where T : Component => Scene.Create(template, parent);
    public void TrackLifeTime(Lifetime lifetime) { }
    public void Clear() { }
    public void QueueDestroy() { }
}
