namespace Platform;

/// <summary>A switch, alone or as one of a group of which at most one is on.</summary>
public class Toggle : Selectable, IClicked
{
    bool on;
    ToggleGroup? group;
    readonly UiEvent<bool> valueShown = new();

    public virtual bool On { get => on; set => Switch(value, tells: true); }

    /// <summary>Fires with the new value when the player or code has changed it.</summary>
    public UiEvent<bool> Changed { get; } = new();

    /// <summary>The player's tap alone, after the change.</summary>
    public UiEvent<bool> Tapped { get; } = new();

    /// <summary>Says how the value is shown: now and after every change, also after <see cref="SetQuietly"/>.</summary>
    public void ShowBy(Action<bool> show)
    {
        valueShown.Wire(show);
        show(on);
    }

    public ToggleGroup? Group
    {
        get => group;
        set
        {
            group?.Members.Remove(this);
            group = value;
            group?.Members.Add(this);
            if (on)
                group?.TurnOn(this, notifyOthers: true);
        }
    }

    /// <summary>Sets the value without an event.</summary>
    public void SetQuietly(bool value) => Switch(value, tells: false);

    /// <summary>The second click of a double click would undo the first.</summary>
    public virtual void OnClicked(PointerInfo pointer)
    {
        if (!CanBeUsed || pointer.Clicks > 1)
            return;

        On = !on;
        Tapped.Raise(on);
    }

    protected override void OnDestroyed() => group?.Members.Remove(this);

    internal void Switch(bool value, bool tells)
    {
        if (value == on || !value && group != null && group.Keeps(this))
            return;

        on = value;
        if (on)
            group?.TurnOn(this, tells);
        valueShown.Raise(on);
        if (tells)
            Changed.Raise(on);
    }
}
