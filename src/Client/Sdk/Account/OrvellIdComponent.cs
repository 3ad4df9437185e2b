using Platform;

namespace PellucorSDK;

/// <summary>The scene object on which the account service keeps what must be in the scene. It outlasts every change of scene.</summary>
public sealed class OrvellIdComponent : Component
{
    static OrvellIdComponent? instance;

    public static OrvellIdComponent Instance => instance = instance.Live() ?? Create();

    /// <summary>Finds a component, but never makes one.</summary>
    public static T? Find<T>() where T : Component => instance.Live()?.Object.Get<T>();

    public static T GetOrAdd<T>() where T : Component, new() => Find<T>() ?? Instance.Object.Add<T>();

    static OrvellIdComponent Create()
    {
        var holder = new SceneObject("OrvellId");
        holder.Survive();
        return holder.Add<OrvellIdComponent>();
    }
}
