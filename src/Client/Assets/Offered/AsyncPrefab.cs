using Platform;

namespace AsyncBundles;

/// <summary>Offered to templates: shows a template from a bundle below its object, and holds the bundle, while it is enabled.</summary>
public sealed class AsyncPrefab : Component
{
    public SceneObjectReference? Reference { get; set; }
    public AsyncReference<SceneObject>? AsyncReference { get; private set; }

    public void Load()
    {
        Unload();
        if (Reference == null)
            return;
        if (!Reference.HasGuid)
        {
            Log.Write(LogType.Error, $"Reference:{Object.Name} is not assigned, but you try load it", this);
            return;
        }

        var reference = AsyncReference = Reference.LoadAsync(this);
        reference.ExecuteOnResolved(reference.Lifetime, template =>
        {
            if (template == null)
                return;

            var instance = Scene.Create(template, Transform);
            reference.Lifetime.AddAction(() => Scene.Destroy(instance));
        });
    }

    public void Unload() => AsyncReference?.Dispose();

    protected override void OnEnabled() => Load();
    protected override void OnDisabled() => Unload();
}
