using System.Numerics;
using Game.UI.Views;
using Platform;

namespace Game.Tutorials;

/// <summary>The tag by which tutorials find a control. It belongs on the object that takes the click; see <see cref="ElementTags.Tag"/>.</summary>
public sealed class ElementComponent(ElementType type, Component target) : Component, IClicked
{
    Lifetime.Definition? registration;

    /// <summary>That of the last registration.</summary>
    public Element? Element { get; private set; }

    public bool IsRegistered => registration is { IsTerminated: false };

    /// <summary>In the world; the middle of its rectangle, wherever the pivot is.</summary>
    public Vector2 CenterPosition => Vector2.Transform(((UiRect)Transform).Local.Centre, Transform.World);

    public void Register()
    {
        UnRegister();
        registration = Lifetime.Define(Lifetime.Eternal, Object.Name);
        Element = new(registration.Lifetime, type, target, this);
        Game.Context.Live()?.Resolve<IElementProvider>()?.Register(registration.Lifetime, Element);
    }

    public void UnRegister() => registration?.Terminate();

    public void OnClicked(PointerInfo pointer)
    {
        if (IsRegistered) Element!.OnClick.Fire(Element);
    }

    protected override void OnEnabled()
    {
        // The menu registers the controls of a page when it opens that page.
        if (Object.Get<AMenuPageView>(Find.Parents) is not { IsOpened: false }) Register();
    }

    protected override void OnDisabled() => UnRegister();

    protected override void OnDestroyed() => UnRegister();
}

public static class ElementTags
{
    /// <summary>Lets tutorials find this control under the type.</summary>
    public static T Tag<T>(this T control, ElementType type) where T : Component
    {
        control.Object.Add(new ElementComponent(type, control));
        return control;
    }
}
