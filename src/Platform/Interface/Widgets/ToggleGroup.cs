namespace Platform;

/// <summary>Toggles of which at most one is on.</summary>
public sealed class ToggleGroup : Component
{
    bool isSwitching;

    internal List<Toggle> Members { get; } = [];

    /// <summary>Whether the last one that is on can be turned off.</summary>
    public bool AllowsNone { get; set; }

    /// <summary>The toggle that is on, or null.</summary>
    public Toggle? Active => Members.Find(member => member.Live() is { On: true });

    /// <summary>Turns the others off because this one is on.</summary>
    /// <param name="notifyOthers">Whether the others raise <see cref="Toggle.Changed"/>.</param>
    public void TurnOn(Toggle toggle, bool notifyOthers)
    {
        isSwitching = true;
        toggle.Switch(true, notifyOthers);
        foreach (var other in Members.ToArray())
            if (other != toggle)
                other.Switch(false, notifyOthers);
        isSwitching = false;
    }

    /// <summary>Turns all off, whether the group allows it or not.</summary>
    public void TurnAllOff(bool notify = true)
    {
        isSwitching = true;
        foreach (var member in Members.ToArray())
            member.Switch(false, notify);
        isSwitching = false;
    }

    internal bool Keeps(Toggle toggle) => !isSwitching && !AllowsNone && toggle.ActiveAndEnabled;
}
