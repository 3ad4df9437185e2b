namespace Platform;

public enum SelectState { Normal, Highlighted, Pressed, Selected, Disabled }

/// <summary>Something that the player can use. The listeners of <see cref="Shown"/> decide how its states look.</summary>
public abstract class Selectable : Component, IEntered, IPressed, IReleased, IExited
{
    bool interactable = true, isOver, isPressed, isSelected;
    SelectState? shown;

    /// <summary>Its own switch; the groups above it count as well.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            interactable = value;
            ShowState();
        }
    }

    /// <summary>Whether it and all groups above it allow its use.</summary>
    public bool CanBeUsed
    {
        get
        {
            if (!interactable)
                return false;

            for (var at = Transform; at != null; at = at.Parent)
                if (at.Object.Get<CanvasGroup>() is { Enabled: true, Interactable: false })
                    return false;
            return true;
        }
    }

    public SelectState State =>
        !CanBeUsed ? SelectState.Disabled : isPressed ? SelectState.Pressed : isSelected ? SelectState.Selected
        : isOver ? SelectState.Highlighted : SelectState.Normal;

    /// <summary>Fires when another state has to be shown, and for the first one.</summary>
    public UiEvent<SelectState> Shown { get; } = new();

    protected bool IsSelected
    {
        get => isSelected;
        set
        {
            isSelected = value;
            ShowState();
        }
    }

    /// <summary>Called when another state has to be shown.</summary>
    public virtual void StateChanged(SelectState state) { }

    public virtual void OnPressed(PointerInfo pointer)
    {
        isPressed = CanBeUsed;
        ShowState();
    }

    public virtual void OnReleased(PointerInfo pointer)
    {
        isPressed = false;
        ShowState();
    }

    void IEntered.OnEntered(PointerInfo pointer)
    {
        isOver = true;
        ShowState();
    }

    public virtual void OnExited(PointerInfo pointer)
    {
        isOver = false;
        ShowState();
    }

    protected override void OnEnabled() => ShowState();

    protected override void OnDisabled() => (isOver, isPressed, shown) = (false, false, null);

    internal void ShowState()
    {
        if (!ActiveAndEnabled || State == shown)
            return;

        shown = State;
        Guard.Run(StateChanged, State);
        Shown.Raise(State);
    }
}
