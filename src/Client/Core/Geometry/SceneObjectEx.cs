using Newtonsoft.Json;
using Platform;

namespace Game.Utils.ExtensionMethods;

public static class SceneObjectEx
{
    extension(SceneObject target)
    {
        public void SetLayer(string name, bool recursively) => target.SetLayer(Scene.LayerOf(name), recursively);

        public void SetLayer(int layer, bool recursively)
        {
            target.Layer = layer;
            if (!recursively) return;

            foreach (var child in target.Transform.Children) child.Object.SetLayer(layer, true);
        }

        /// <summary>Puts the object below this one; what it measures from its parent stays.</summary>
        public void AddChild(SceneObject child) => target.Transform.AddChild(child.Transform);

        /// <inheritdoc cref="AddChild(SceneObject)"/>
        public void AddChild(Transform child) => target.Transform.AddChild(child);
    }

    /// <inheritdoc cref="AddChild(SceneObject)"/>
    public static void AddChild(this Transform parent, Transform child) => child.SetParent(parent, false);

    /// <summary>The thing as a <typeparamref name="T"/>, or none when it is missing, destroyed or of another kind.</summary>
    public static T? Checked<T>(this object? target) where T : class => target.Live() as T;

    /// <summary>A copy of all that the object holds, made by writing and reading it as JSON.</summary>
    public static T? Clone<T>(this T instance) => JsonConvert.DeserializeObject<T>(JsonConvert.SerializeObject(instance));
}
