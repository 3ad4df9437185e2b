using Game.UI.Base.Components;
using Platform;

namespace Game.UI.Base.Other;

/// <summary>Makes views from their templates. An instance is never used again: it goes with its lifetime.</summary>
public sealed class UIViewLoader(PrefabResourceManager prefabResourceManager)
{
    /// <summary>Calls back with the view, or with none when there is no such template; never when the lifetime has ended first.</summary>
    public void Load(Lifetime lifetime, UIInfo info, Action<UIView?> callback)
    {
        var template = prefabResourceManager.GetPrefab(info.Path);
        if (!info.AsyncLoad)
        {
            Instantiate();
            return;
        }

        var loading = lifetime.DefineNested();
        template.LoadAsync(loading.Lifetime, _ =>
        {
            // Another view of this template, shown a moment ago in the same call, may have led here already or ended this one.
            if (loading.IsTerminated) return;

            loading.Terminate();
            Instantiate();
        });

        void Instantiate()
        {
            if (Create() is not { } instance)
            {
                callback(null);
                return;
            }

            lifetime.AddAction(() =>
            {
                if (template.IsInstantiated(instance)) template.Release(instance);
                template.Collect();
            });
            callback(instance.Get<UIView>());
        }

        SceneObject? Create()
        {
            try
            {
                return template.IsError ? null : template.Instantiate(info.Root);
            }
            catch (Exception e) when (e is TemplateException or InvalidOperationException)
            {
                Log.Exception(e);
                return null;
            }
        }
    }
}
