using Platform;

namespace Game.Tutorials;

/// <summary>Offered to templates: under which object an arrow is drawn, seen from its container.</summary>
public enum ArrowActionType { Nothing = 0, Container = 1, ContainerParent = 2, ContainerParent2 = 3 }

/// <summary>Offered to templates: draws an arrow above what surrounds it, by moving its picture under another parent. The picture follows it there.</summary>
public sealed class ArrowComponent : Component, IUpdate
{
    public ArrowActionType ActionType { get; init; }

    /// <summary>The picture; without one, the first child.</summary>
    public SceneObject? Element { get; set; }

    public Transform? Container { get; init; }

    /// <summary>The picture shows only while the arrow is enabled.</summary>
    public bool ElementEnableDisable { get; init; } = true;

    Transform? NewParent => ActionType switch
    {
        ArrowActionType.Container => Container.Live(),
        ArrowActionType.ContainerParent => Container.Live()?.Parent,
        ArrowActionType.ContainerParent2 => Container.Live()?.Parent?.Parent,
        _ => null,
    };

    public void Update()
    {
        if (Element.Live() is not { Transform: var picture } || NewParent is not { } parent)
            return;

        if (picture.Parent != parent)
            picture.Parent = parent;
        picture.Position = Transform.Position;
    }

    protected override void OnWake() => Element ??= Transform.Children.FirstOrDefault()?.Object;
    protected override void OnEnabled() => Show(true);
    protected override void OnDisabled() => Show(false);

    protected override void OnDestroyed()
    {
        if (ActionType != ArrowActionType.Nothing)
            Scene.Destroy(Element.Live());
    }

    void Show(bool isShown)
    {
        if (ElementEnableDisable)
            Element.Live()?.Active = isShown;
    }
}
