using static Game.Worlds.ViewTemplates.EffectTemplates;

namespace Game.Presets;

public enum CircleAbilityEffect { Shield, FireCircle, LightningCircle, FreezeCircle, PoisonCircle, FireSword, LightningSword, FreezeSword, PoisonSword }

/// <summary>What circles round the hero.</summary>
public sealed class CircleAbilityEffectsPreset : ReadonlyScriptableResourceDictionary<CircleAbilityEffect, CircleAbilityEffectReference>
{
    const float SwordReach = 1;

    public CircleAbilityEffectsPreset(params EffectPresetItem[] effects)
    {
        Effects = effects;
        Initialize();
    }

    public EffectPresetItem[] Effects { get; }

    public static CircleAbilityEffectsPreset Standard() => new(
        new(CircleAbilityEffect.Shield, Orbiting("circle-shield")),
        new(CircleAbilityEffect.FireCircle, Orbiting("circle-fire")),
        new(CircleAbilityEffect.LightningCircle, Orbiting("circle-lightning")),
        new(CircleAbilityEffect.FreezeCircle, Orbiting("circle-freeze")),
        new(CircleAbilityEffect.PoisonCircle, Orbiting("circle-poison")),
        new(CircleAbilityEffect.FireSword, Orbiting("sword-fire", SwordReach)),
        new(CircleAbilityEffect.LightningSword, Orbiting("sword-lightning", SwordReach)),
        new(CircleAbilityEffect.FreezeSword, Orbiting("sword-freeze", SwordReach)),
        new(CircleAbilityEffect.PoisonSword, Orbiting("sword-poison", SwordReach)));

    public override void Initialize() => SetPairs(Effects.Select(effect => KeyValuePair.Create(effect.Id, effect.Prefab)));

    public sealed record EffectPresetItem(CircleAbilityEffect Id, CircleAbilityEffectReference Prefab);
}
