using Platform;

namespace Game.UI;

/// <summary>Offered to templates: enables some components for true, others for false.</summary>
public sealed class BehaviourEnabledBooleanBinder : AValueBinder<bool>
{
    public Component[] True { get; init; } = [];
    public Component[] False { get; init; } = [];

    protected override void Show(bool value)
    {
        foreach (var component in True)
            component.Enabled = value;
        foreach (var component in False)
            component.Enabled = !value;
    }
}

/// <summary>Offered to templates: enables one collider for true, another for false.</summary>
public sealed class ColliderBooleanBinder : AValueBinder<bool>
{
    public BoxCollider? True { get; init; }
    public BoxCollider? False { get; init; }

    protected override void Show(bool value)
    {
        True.Live()?.Enabled = value;
        False.Live()?.Enabled = !value;
    }
}

/// <summary>Offered to templates: enables a collider while the value is true.</summary>
public sealed class BoxColliderBinder : AElementBinder<BoxCollider, bool>
{
    protected override void Show(bool value) => Element.Enabled = value;
}
