using AsyncBundles;
using Platform;

namespace Game;

/// <summary>Offered to templates: shows a copy of a template below its object while it is enabled.</summary>
public class AsyncResourcePrefab : Component
{
    CancellationTokenSource? loading;
    SceneObject? instance;
    AsyncReference<SceneObject>? reference;

    public SceneObjectResourceReference? Prefab { get; init; }

    /// <summary>Where the copy goes, if not below this object.</summary>
    public Transform? Parent { get; init; }

    /// <summary>Keeps the copy while it is disabled.</summary>
    public bool ReleaseOnDestroy { get; init; }

    /// <summary>The id names an asset in a bundle, which is held as long as the copy is.</summary>
    public bool LoadFromAssetBundle { get; init; }

    public void Cancel() => loading?.Cancel();

    public void ReleaseAndDestroy()
    {
        Cancel();
        if (instance != null)
        {
            OnRelease(instance);
            Scene.Destroy(instance);
            instance = null;
        }

        reference?.Dispose();
        reference = null;
    }

    protected virtual void OnReady(SceneObject instance) { }
    protected virtual void OnRelease(SceneObject instance) { }

    protected override async void OnEnabled()
    {
        if (Prefab == null || instance.Live() != null)
            return;

        Cancel();
        loading = new CancellationTokenSource();
        var token = loading.Token;
        var template = await (LoadFromAssetBundle ? (reference ??= AsyncAssets.Retain<SceneObject>(Prefab.Guid, this)).Task : Prefab.LoadAsync(token));
        if (token.IsCancellationRequested || !ActiveAndEnabled)
            return;

        if (template == null)
        {
            Log.Write(LogType.Error, $"PrefabNotFound: {Prefab.Path} : {Prefab.Guid}", this);
            return;
        }

        instance = Scene.Create(template, Parent ?? Transform);
        OnReady(instance);
    }

    protected override void OnDisabled()
    {
        if (!ReleaseOnDestroy)
            ReleaseAndDestroy();
    }

    protected override void OnDestroyed() => ReleaseAndDestroy();
}
