namespace Platform;

public class Button : Selectable, IClicked
{
    bool isShown;

    public UiEvent Clicked { get; } = new();

    /// <summary>Since when it is shown, in real time, even if something lies above it.</summary>
    public float ShownAt { get; private set; }

    /// <summary>The second click of a double click does nothing, since it would undo the first.</summary>
    public bool IgnoresDoubleClicks { get; set; }

    /// <summary>
    /// Ignores quick clicks that began on something else, or before the button was there, however long they go on. It also ignores slower ones until the
    /// player has seen the button for a moment.
    /// </summary>
    public bool IgnoresHurry { get; set; }

    public virtual void OnClicked(PointerInfo pointer)
    {
        var isHurried = pointer.Presses > 1 && (pointer.FirstTarget != Object || pointer.FirstPress < ShownAt);
        var isIgnored = pointer.Clicks > 1 && IgnoresDoubleClicks || IgnoresHurry && (isHurried || pointer.IsSurprised);
        if (CanBeUsed && !isIgnored)
            Clicked.Raise();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (!isShown)
            ShownAt = Clock.RealNow;
        isShown = true;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();

        // While only the button is switched off, its picture can be seen and aimed at.
        isShown = Object.ActiveInScene;
    }
}
