using Platform;

namespace Game.UI;

/// <summary>Makes templates out of classes that have a <c>Build</c>.</summary>
public static class UiTemplate
{
    /// <summary>Makes a view's template known under its path.</summary>
    public static void Register(string path, Type view) => Templates.Register(path, _ => Build(view));

    /// <summary>Makes the template of a view, or of anything else that fills its parent.</summary>
    public static SceneObject Build(Type view) => UiRect.New(view.Name).Fill().Attach((APropertyBindableBehaviour)Activator.CreateInstance(view)!).Object;

    /// <inheritdoc cref="Build(Type)"/>
    public static SceneObject Build<T>() where T : APropertyBindableBehaviour, new() => Build(typeof(T));

    /// <summary>The template of a list's cell.</summary>
    public static SceneObject Cell<T>() where T : APropertyBindableBehaviour, new() =>
        Templates.Local(typeof(T).Name, () => UiRect.New(typeof(T).Name).Attach(new T()).Object);

    /// <summary>A part with values and a <c>Build</c> of its own: a cell, a panel, a tab. It is injected together with its view.</summary>
    public static T AddPart<T>(this UiRect parent) where T : APropertyBindableBehaviour, new() => parent.AddPart(new T());

    /// <summary>Adds a part that was made with settings of its own.</summary>
    public static T AddPart<T>(this UiRect parent, T part) where T : APropertyBindableBehaviour => parent.AddPart(part.GetType().Name).Attach(part);

    /// <summary>Puts a view or a part on a rectangle and lets it build itself there.</summary>
    public static T Attach<T>(this UiRect root, T part) where T : APropertyBindableBehaviour
    {
        // In a living scene nothing may wake before all is built.
        var isLive = root.Object.ActiveInScene;
        if (isLive)
            root.Object.Active = false;
        root.Object.Add(part).RunBuild();
        if (isLive)
            root.Object.Active = true;
        return part;
    }

    /// <summary>Injects every view and part on and below an object.</summary>
    public static void InjectParts(this IInject injector, SceneObject root)
    {
        List<APropertyBindableBehaviour> parts = [];
        root.GetAll(parts, Find.Children | Find.Inactive);
        foreach (var part in parts)
            injector.Inject(part);
    }

    /// <summary>A screen of its own, above the game's interface.</summary>
    public static UiRect Screen(string name, string layer, int order = 0) => UiRect.New(name).AsScreen(layer, order);

    /// <inheritdoc cref="Screen"/>
    public static UiRect AsScreen(this UiRect root, string layer, int order = 0)
    {
        root.Object.Add(new Canvas { SortingLayer = layer, Order = order });
        root.Object.Add<CanvasGroup>();
        return root;
    }

    /// <summary>A darkened ground that stops touches.</summary>
    public static Image AddShade(this UiRect parent, float opacity = 0.6f) =>
        parent.AddPart("Shade").Fill().Object.Add(new Image { Colour = Theme.Ink with { A = opacity } });

    /// <summary>A spinner on a darkened ground that stops touches.</summary>
    public static UiRect AddWaiting(this UiRect parent)
    {
        var shade = parent.AddShade(0.45f).Rect;
        Spinner.Add(shade, 220);
        return shade;
    }
}
