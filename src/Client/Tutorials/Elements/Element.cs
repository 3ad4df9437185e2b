using Platform;

namespace Game.Tutorials;

/// <summary>A control that a tutorial can point at, for as long as it is registered.</summary>
public sealed class Element(Lifetime lifetime, ElementType type, Component? target, ElementComponent elementComponent)
{
    public ElementType Type => type;
    public Lifetime Lifetime => lifetime;
    public ElementComponent ElementComponent => elementComponent;
    public SceneObject Object => elementComponent.Object;

    /// <summary>The control itself; none once it is destroyed.</summary>
    public Component? Component => target.Live();

    public SceneObject? Target => Component?.Object;

    /// <summary>A tap would do something: it is no button that is switched off.</summary>
    public bool IsUsable => Object.Get<Selectable>() is null or { Enabled: true, CanBeUsed: true };

    public Signal<Element> OnClick { get; } = new(lifetime);

    public void ActivateTarget() => Target?.Active = true;

    public void DeactivateTarget() => Target?.Active = false;
}
