using Game.Net;
using Game.Presets;
using Kalvo.Engine.Descriptions;

namespace Game.Worlds;

/// <summary>Tells what circles round the hero for an ability. Other abilities are refused.</summary>
public sealed class PlayerPassiveAbilityToCircleAbilityEffectConverter : IConverter<PlayerPassiveAbility, CircleAbilityEffect>
{
    static readonly Dictionary<PlayerPassiveAbility, CircleAbilityEffect> effects = new()
    {
        [PlayerPassiveAbility.Shield] = CircleAbilityEffect.Shield,
        [PlayerPassiveAbility.FireCircle] = CircleAbilityEffect.FireCircle,
        [PlayerPassiveAbility.LightningCircle] = CircleAbilityEffect.LightningCircle,
        [PlayerPassiveAbility.FreezeCircle] = CircleAbilityEffect.FreezeCircle,
        [PlayerPassiveAbility.PoisonCircle] = CircleAbilityEffect.PoisonCircle,
        [PlayerPassiveAbility.FireSword] = CircleAbilityEffect.FireSword,
        [PlayerPassiveAbility.LightningSword] = CircleAbilityEffect.LightningSword,
        [PlayerPassiveAbility.FreezeSword] = CircleAbilityEffect.FreezeSword,
        [PlayerPassiveAbility.PoisonSword] = CircleAbilityEffect.PoisonSword,
    };

    public static PlayerPassiveAbilityToCircleAbilityEffectConverter Instance { get; } = new();

    public CircleAbilityEffect Convert(PlayerPassiveAbility sourceValue) =>
        effects.TryGetValue(sourceValue, out var effect) ? effect : throw new ArgumentOutOfRangeException(nameof(sourceValue), sourceValue, null);
}
