using System.Numerics;
using Platform;

namespace Game.Utils.InstanceManagement;

/// <summary>Makes scene objects from templates. The caller names the template by one of its components, and gets that component of the copy.</summary>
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
