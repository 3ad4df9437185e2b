using Game;
using Game.UI.Presets;
using Platform;

namespace Utils.ResourceBundles;

/// <summary>A template that a preset may serve, under the last part of its path.</summary>
public sealed class ResourceResult(string path, IPrefabPreset<string>? preset) : PrefabResourceManager.ResourceResult(path)
{
    public override PrefabResourceManager.ResourceResult LoadAsync(Lifetime lifetime, Action<PrefabResourceManager.ResourceResult> callback)
    {
        var name = PrefabName[(PrefabName.LastIndexOf('/') + 1)..];
        if (preset == null || !preset.Contains(name))
            return base.LoadAsync(lifetime, callback);

        if (!Listen(lifetime, callback) && !lifetime.IsTerminated)
            Fetch(preset, name, lifetime.DefineNested());
        return this;
    }

    /// <summary>A request that fails calls back like one that finds nothing; only one that was cancelled stays silent.</summary>
    async void Fetch(IPrefabPreset<string> source, string name, Lifetime.Definition request)
    {
        using var cancellation = new CancellationTokenSource();
        request.Lifetime.AddAction(cancellation.Cancel);

        SceneObject? template = null;
        try
        {
            template = await source.GetPrefab(name, cancellation.Token);
        }
        catch (Exception e)
        {
            if (!request.IsTerminated)
                Log.Exception(e);
        }

        if (request.IsTerminated)
            return;

        request.Terminate();
        if (template != null)
            HandleComplete(template);
        else
            HandleFailure();
    }
}
