using System.Numerics;
using Platform;

namespace Game.Worlds.Components;

/// <summary>Offered to templates: a sprite in the scene that is as wide as a value is large. It grows to the right from the bar's own place.</summary>
public sealed class SpriteRendererProgressBar : Component
{
    float maxValue = 1;

    public SpriteRenderer SpriteFill { get; init; } = null!;
    public float MaxWidth { get; set; } = 1;

    public float Value
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, maxValue);
            var width = maxValue > 0 ? MaxWidth * field / maxValue : 0;
            SpriteFill.Size = SpriteFill.Size with { X = width };
            SpriteFill.Transform.LocalPosition = new Vector3(width / 2, 0, 0);
        }
    } = 1;

    public void Init(float value, float maximum)
    {
        maxValue = maximum;
        Value = value;
    }

    public void AnimateChangeValue(float target, float seconds)
    {
        Motions.KillAll(this);
        Motions.Value(Value, target, seconds, value => Value = value, this).Ease(Ease.InSine);
    }
}
