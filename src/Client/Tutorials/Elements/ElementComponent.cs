using System.Numerics;
using Game.UI.Views;
using Platform;

namespace Game.Tutorials;

/// <summary>The tag by which tutorials find a control. It belongs on the object that takes the click; see <see cref="ElementTags.Tag"/>.</summary>
public class ElementComponent : Component, IClicked
{
    Lifetime.Definition? enabledDefinition, registration;

    public ElementType ElementType { get; set; }

    /// <summary>The control that it stands for, usually a button.</summary>
    public Component? Target { get; set; }

    /// <summary>It is registered while it is enabled; otherwise only by <see cref="Register"/>.</summary>
    public bool AutoRegister { get; init; } = true;

    /// <summary>Where a hand should tap, if not on the object itself.</summary>
    public Transform? PointerCenter { get; set; }

    /// <summary>The element of the last registration.</summary>
    public Element? Element { get; private set; }

    public Lifetime? EnableLifetime => enabledDefinition?.Lifetime;
    public bool IsRegistered => registration is { IsTerminated: false };

    /// <summary>In the world; the middle of its rectangle, wherever the pivot is.</summary>
    public Vector2 CenterPosition =>
        PointerCenter?.Position.AsVector2() ?? Vector2.Transform(Transform is UiRect rect ? rect.Local.Centre : default, Transform.World);

    public void Register() => OnRegister();

    public void UnRegister() => OnUnRegister();

    public virtual void OnClicked(PointerInfo pointer)
    {
        if (IsRegistered)
            Element!.OnClick.Fire(Element);
    }

    protected virtual void OnRegister()
    {
        registration?.Terminate();
        registration = Lifetime.Define(Lifetime.Eternal, Object.Name);
        Element = ElementFactory(registration.Lifetime);
        Game.Context.Live()?.Resolve<IElementProvider>()?.Register(registration.Lifetime, Element);
    }

    protected virtual void OnUnRegister() => registration?.Terminate();

    protected virtual Element ElementFactory(Lifetime lifetime) => new(lifetime, ElementType, Target, this);

    protected override void OnEnabled()
    {
        enabledDefinition = Lifetime.Define(Lifetime.Eternal);

        // The menu registers the controls of a page when it opens that page.
        if (AutoRegister && Object.Get<AMenuPageView>(Find.Parents) is not { IsOpened: false })
            OnRegister();
    }

    protected override void OnDisabled()
    {
        enabledDefinition?.Terminate();
        if (AutoRegister)
            OnUnRegister();
    }

    protected override void OnDestroyed() => OnUnRegister();
}

public static class ElementTags
{
    /// <summary>Lets tutorials find this control under the type.</summary>
    public static T Tag<T>(this T control, ElementType type) where T : Component
    {
        control.Object.Add(new ElementComponent { ElementType = type, Target = control });
        return control;
    }
}
