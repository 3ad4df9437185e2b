using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>Offered to templates: gives texts and images one of two colours, and a rectangle one of two scales and places.</summary>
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
        foreach (var graphic in Graphics)
            graphic.Live()?.Colour = isOn ? EnabledValue : DisabledValue;
        RectTransform.Live()?.LocalScale = isOn ? ScaleEnabled : ScaleDisabled;
        RectTransform.Live()?.LocalPosition = isOn ? PositionEnabled : PositionDisabled;
    }
}
