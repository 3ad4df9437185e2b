using Game.UI.Base.Components;
using Platform;

namespace Game.UI.Base.Other;

/// <summary>One instance of a view. It is destroyed when its lifetime ends, and never used again.</summary>
public sealed class UiViewPrefabInfo(UIView view, Lifetime lifetime)
{
    readonly Lifetime.Definition definition = lifetime.DefineNested();

    public UIView View => view;
    public Lifetime Lifetime => definition.Lifetime;

    public void Terminate() => definition.Terminate();
}

/// <summary>Makes views from their templates.</summary>
public sealed class UIViewLoader(PrefabResourceManager prefabResourceManager)
{
    /// <summary>Calls back with the instance, or with none when the template fails; never when the lifetime has ended first.</summary>
    public void Load(Lifetime lifetime, UIInfo info, Action<UiViewPrefabInfo?> callback)
    {
        var template = prefabResourceManager.GetPrefab(info.Path);
        if (!info.AsyncLoad)
        {
            callback(Instantiate(template, info, lifetime));
            return;
        }

        var loading = lifetime.DefineNested();
        template.LoadAsync(loading.Lifetime, _ =>
        {
            // One call tells all views that wait for this template. A view before this one may have ended this load, or may have asked for the
            // template once more, which has led here already.
            if (loading.IsTerminated)
                return;

            loading.Terminate();
            callback(Instantiate(template, info, lifetime));
        });
    }

    static UiViewPrefabInfo? Instantiate(PrefabResourceManager.ResourceResult template, UIInfo info, Lifetime lifetime)
    {
        SceneObject instance;
        try
        {
            info.Check();
            instance = template.Instantiate(info.Root);
        }
        catch (Exception e) when (e is TemplateException or InvalidOperationException)
        {
            Log.Exception(e);
            return null;
        }

        var loaded = new UiViewPrefabInfo(instance.Get<UIView>()!, lifetime);
        loaded.Lifetime.AddAction(() =>
        {
            // Its parts would live to the end of the frame, and a list among them might still make cells for it.
            instance.Live()?.Active = false;
            template.Release(instance);
            template.Collect();
        });
        return loaded;
    }
}
