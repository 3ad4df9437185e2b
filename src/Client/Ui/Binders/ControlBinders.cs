using Platform;

namespace Game.UI;

/// <summary>Turns a switch of a control on while the value is true, or with <see cref="Revert"/> while it is false.</summary>
public abstract class ASwitchBinder<TElement> : AElementBinder<TElement, bool> where TElement : Component
{
    public bool Revert { get; init; }

    protected abstract void Switch(bool on);

    protected sealed override void Show(bool value) => Switch(value != Revert);
}

public class InteractableEnableBinder : ASwitchBinder<Selectable>
{
    protected override void Switch(bool on) => Element.Interactable = on;
}
