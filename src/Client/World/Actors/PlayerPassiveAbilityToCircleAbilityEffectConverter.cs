using Game.Net;
using Game.Presets;
using Kalvo.Engine.Descriptions;

namespace Game.Worlds;

/// <summary>Tells what circles round the hero for an ability. Other abilities are refused.</summary>
public sealed class PlayerPassiveAbilityToCircleAbilityEffectConverter : IConverter<PlayerPassiveAbility, CircleAbilityEffect>
{
    static readonly Dictionary<PlayerPassiveAbility, CircleAbilityEffect> effects = Enum.GetValues<CircleAbilityEffect>().ToDictionary(AbilityOf);

    public static PlayerPassiveAbilityToCircleAbilityEffectConverter Instance { get; } = new();

    public CircleAbilityEffect Convert(PlayerPassiveAbility sourceValue) =>
        effects.TryGetValue(sourceValue, out var effect) ? effect : throw new ArgumentOutOfRangeException(nameof(sourceValue), sourceValue, null);

    /// <summary>An ability and its effect have the same name.</summary>
    static PlayerPassiveAbility AbilityOf(CircleAbilityEffect effect) =>
        PlayerPassiveAbilityHelper.Values[Array.IndexOf(PlayerPassiveAbilityHelper.Names, effect.ToString())];
}
