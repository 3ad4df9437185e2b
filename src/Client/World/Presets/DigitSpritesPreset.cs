using Platform;

namespace Game.Presets;

/// <summary>The signs of which numbers in the scene are put together.</summary>
public sealed record DigitSpritesPreset(Sprite[] Numbers, Sprite Minus, Sprite Plus)
{
    public static DigitSpritesPreset Standard() =>
        new([.. Enumerable.Range(0, 10).Select(digit => Sprite.Of($"digit/{digit}"))], Sprite.Of("digit/minus"), Sprite.Of("digit/plus"));
}
