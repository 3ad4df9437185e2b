using Platform;

namespace Game.UI;

/// <summary>Tabs or a row of choices: the toggles that are active below it when it wakes, known by their index.</summary>
public sealed class SmartToggleGroup : Component
{
    readonly List<Toggle> toggles = [];

    public required ToggleGroup ToggleGroup { get; init; }

    /// <summary>Fires after every change of a toggle, by the player or by code, with the index of the one that is on, or -1.</summary>
    public UiEvent<int> onToggleSelected { get; } = new();

    public int SelectedIndex
    {
        get => ToggleGroup.Active is { } active ? toggles.IndexOf(active) : -1;
        set => SetActiveToggle(value, sendCallback: false);
    }

    public bool Interactable
    {
        get;
        set
        {
            field = value;
            foreach (var toggle in toggles)
                toggle.Interactable = value;
        }
    } = true;

    public void SetInteractable(bool enable) => Interactable = enable;

    /// <summary>An index outside the list turns all off. The toggles report their changes even if <paramref name="sendCallback"/> is false.</summary>
    public void SetActiveToggle(int index, bool sendCallback)
    {
        if (toggles.ElementAtOrDefault(index) is not { } chosen)
        {
            ToggleGroup.TurnAllOff();
            return;
        }

        chosen.On = true;
        ToggleGroup.TurnOn(chosen, sendCallback);
    }

    protected override void OnWake()
    {
        Object.GetAll(toggles, Find.Children);
        foreach (var (index, toggle) in toggles.Index())
        {
            toggle.Changed.Clear();
            toggle.Changed.Add(on => onToggleSelected.Raise(on ? index : SelectedIndex));
        }
    }
}
