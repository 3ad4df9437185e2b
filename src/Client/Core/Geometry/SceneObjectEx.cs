using System.Numerics;
using Platform;

namespace Game.Utils.ExtensionMethods;

public static class SceneObjectEx
{
    public static void SetLayer(this SceneObject target, string name, bool recursively) => target.SetLayer(Scene.LayerOf(name), recursively);

    public static void SetLayer(this SceneObject target, int layer, bool recursively)
    {
        target.Layer = layer;
        if (!recursively)
            return;

        foreach (var child in target.Transform.Children)
            child.Object.SetLayer(layer, recursively: true);
    }
}

/// <summary>Puts one object below another; the child keeps its local place, rotation and size.</summary>
public static class SceneObjectExtension
{
    public static void AddChild(this SceneObject parent, SceneObject child) => parent.Transform.AddChild(child.Transform);
    public static void AddChild(this SceneObject parent, Transform child) => parent.Transform.AddChild(child);
    public static void AddChild(this Transform parent, Transform child) => child.SetParent(parent, keepWorld: false);

    /// <summary>A new, empty object below the parent.</summary>
    public static Transform AddChild(this Transform parent, string name, Vector3 localPosition = default)
    {
        var child = new SceneObject(name).Transform;
        parent.AddChild(child);
        child.LocalPosition = localPosition;
        return child;
    }
}

public static class EngineObjectExtensions
{
    /// <summary>The thing as a <typeparamref name="T"/>, or none when it is missing, destroyed or of another kind.</summary>
    public static T? Checked<T>(this object? target) where T : class => target.Live() as T;
}
