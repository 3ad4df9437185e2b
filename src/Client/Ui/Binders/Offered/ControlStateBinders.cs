using Platform;

namespace Game.UI;

/// <summary>Offered to templates: another name of <see cref="InteractableEnableBinder"/>.</summary>
public sealed class UiSelectableBinder : InteractableEnableBinder;

/// <summary>Offered to templates: lets a button be used while the value is true.</summary>
public sealed class ButtonEnabledBinder : ASwitchBinder<Button>
{
    protected override void Switch(bool on) => Element.Interactable = on;
}

/// <summary>Offered to templates: lets a group of tabs be used while the value is true.</summary>
public sealed class SmartToggleGroupInteractableBinder : ASwitchBinder<SmartToggleGroup>
{
    protected override void Switch(bool on) => Element.SetInteractable(on);
}

/// <summary>Offered to templates: shows a value in a toggle and writes nothing back.</summary>
public sealed class ToggleStateBinder : ASwitchBinder<Toggle>
{
    protected override void Switch(bool on) => Element.On = on;
}

/// <summary>Offered to templates: a toggle for each member of an enumeration.</summary>
public sealed class TogglesEnumBinder : AValueBinder<Enum>
{
    public (string EnumVal, Toggle? TargetToggle)[] StateObjects { get; init; } = [];

    protected override void Show(Enum value)
    {
        foreach (var (_, toggle) in StateObjects)
            toggle.Live()?.On = false;
        foreach (var toggle in StateObjects.For(value))
            toggle.Live()?.On = true;
    }
}

/// <summary>Offered to templates: makes the bound action the button's click, in place of all that code has added. What the template wired stays.</summary>
public sealed class ButtonActionBinder : AElementBinder<Button, Action?>
{
    protected override void Show(Action? value)
    {
        Element.Clicked.Clear();
        if (value != null)
            Element.Clicked.Add(value);
    }
}

/// <summary>Offered to templates: gives a switcher the function that makes a text of its index.</summary>
public sealed class FuncSwitcherBinder : AElementBinder<UISwitcherBase, Func<int, string>>
{
    protected override void Show(Func<int, string> value) => Element.SetData(value);
}

/// <summary>Offered to templates: gives a switcher its list of texts.</summary>
public sealed class TextSwitcherDataBinder : AElementBinder<UISwitcherBase, List<string>>
{
    protected override void Show(List<string> value) => Element.SetData(value);
}
