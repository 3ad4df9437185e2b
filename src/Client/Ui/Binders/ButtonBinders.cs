using Platform;

namespace Game.UI;

/// <summary>One colour of a button for true, another for false.</summary>
public sealed class ButtonColoredBooleanStateBinder : AValueBinder<bool>
{
    public ButtonColored? Button { get; init; }
    public EButtonColor True { get; init; }
    public EButtonColor False { get; init; }
    public bool Revert { get; init; }

    protected override void Show(bool value) => Button.Live()?.SetButtonColor(value != Revert ? True : False);
}

/// <summary>For a button that needs the network: it has the colour of its template while the value is true, and a dull one otherwise.</summary>
public sealed class ButtonNetworkBinder : AValueBinder<bool>
{
    EButtonColor activeColor;

    /// <summary>The button; if none is given, that on the binder's own object.</summary>
    public ButtonColored? Button { get; set; }

    public EButtonColor InactiveColor { get; init; } = EButtonColor.Gray;

    /// <summary>Shown while the button is dull.</summary>
    public SceneObject? ObjectForNetworkOff { get; init; }

    public bool Revert { get; init; }

    protected override void Resolve()
    {
        Button ??= Object.Get<ButtonColored>();
        if (Button?.CurrentSettings is not { } settings)
        {
            Log.Write(LogType.Error, $"ButtonNetworkBinder: in {Object.Name} not linked button!", this);
            return;
        }

        activeColor = settings.ButtonColor;
        base.Resolve();
    }

    protected override void Show(bool value)
    {
        var isOn = value != Revert;
        Button.Live()?.SetButtonColor(isOn ? activeColor : InactiveColor);
        ObjectForNetworkOff.Live()?.Active = !isOn;
    }
}
