using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>Gives texts and images one of two colours, and a rectangle one of two scales and places.</summary>
public sealed class ColorSwitcher : Component
{
    public Graphic?[] Graphics { get; init; } = [];
    public UiRect? RectTransform { get; init; }
    public Colour EnabledValue { get; init; } = Colour.White;
    public Colour DisabledValue { get; init; } = Colour.White;
    public Vector3 ScaleEnabled { get; init; } = Vector3.One;
    public Vector3 ScaleDisabled { get; init; } = Vector3.One;
    public Vector3 PositionEnabled { get; init; }
    public Vector3 PositionDisabled { get; init; }

    public bool isOn
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    }

    protected override void OnWake() => Apply();

    void Apply()
    {
        foreach (var graphic in Graphics) graphic.Live()?.Colour = isOn ? EnabledValue : DisabledValue;
        RectTransform.Live()?.LocalScale = isOn ? ScaleEnabled : ScaleDisabled;
        RectTransform.Live()?.LocalPosition = isOn ? PositionEnabled : PositionDisabled;
    }
}

/// <summary>Shows one of two groups of objects.</summary>
public sealed class GroupSwitcher : Component
{
    public SceneObject?[] GroupActive { get; init; } = [];
    public SceneObject?[] GroupDeactive { get; init; } = [];

    public bool IsActive => Array.Find(GroupActive, member => member.Live() != null)?.Active ?? false;

    public void Switch(bool flag)
    {
        GroupActive.SetActive(flag);
        GroupDeactive.SetActive(!flag);
    }
}
