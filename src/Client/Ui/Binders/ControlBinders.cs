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

public sealed class UiSelectableBinder : InteractableEnableBinder;

public sealed class ButtonEnabledBinder : ASwitchBinder<Button>
{
    protected override void Switch(bool on) => Element.Interactable = on;
}

public sealed class SmartToggleGroupInteractableBinder : ASwitchBinder<SmartToggleGroup>
{
    protected override void Switch(bool on) => Element.SetInteractable(on);
}

public sealed class ToggleStateBinder : ASwitchBinder<Toggle>
{
    protected override void Switch(bool on) => Element.On = on;
}

/// <summary>A toggle for each member of an enumeration.</summary>
public sealed class TogglesEnumBinder : AValueBinder<Enum>
{
    public (string EnumVal, Toggle? TargetToggle)[] StateObjects { get; init; } = [];

    protected override void Show(Enum value)
    {
        foreach (var (_, toggle) in StateObjects) toggle.Live()?.On = false;
        foreach (var toggle in StateObjects.For(value)) toggle.Live()?.On = true;
    }
}

/// <summary>Makes the bound action the button's click, in place of all that code has added. What the template wired stays.</summary>
public sealed class ButtonActionBinder : AElementBinder<Button, Action?>
{
    protected override void Show(Action? value)
    {
        Element.Clicked.Clear();
        if (value != null) Element.Clicked.Add(value);
    }
}

public sealed class FuncSwitcherBinder : AElementBinder<UISwitcherBase, Func<int, string>>
{
    protected override void Show(Func<int, string> value) => Element.SetData(value);
}

public sealed class TextSwitcherDataBinder : AElementBinder<UISwitcherBase, List<string>>
{
    protected override void Show(List<string> value) => Element.SetData(value);
}
