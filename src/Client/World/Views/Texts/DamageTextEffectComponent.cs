using Platform;

namespace Game.Worlds.Components;

/// <summary>The number of a hit or a healing.</summary>
public sealed class DamageTextEffectComponent : FloatingTextComponent, IRehearsed
{
    public DigitTextComponent Text { get; init; } = null!;

    protected override float Width => Text.Width;

    /// <param name="decrease">Changes nothing: the value has its sign.</param>
    public void SetText(int value, bool decrease, Colour colour, bool addPlus)
    {
        Text.Set(value, colour, showMinus: true, showPlus: addPlus, showZero: false);
        StartAnim(null);
    }

    void IRehearsed.Rehearse() => Text.Set(-1234567890, Colour.White);

    protected override void SetAlpha(float alpha) => Text.Color = Text.Color with { A = alpha };
}
