using System.Diagnostics.CodeAnalysis;
using Game.Worlds.Components;
using Kalvo.Engine.Descriptions;
using static Game.Worlds.ViewTemplates.EffectTemplates;

namespace Game.Presets;

/// <summary>What the elements do to an enemy. A key matches only as a whole: fire and lightning together find nothing.</summary>
public sealed class WeaknessEffectsPreset
{
    public EffectPresetItem[] Effects { get; init; } = [];

    Dictionary<DamageAbility, EffectPresetItem> ByAbility => field ??= Effects.By(item => item.Ability);

    public static WeaknessEffectsPreset Standard() => new()
    {
        Effects =
        [
            new(DamageAbility.Fire, WeaknessEffect("burning", AudioId.Blaze)),
            new(DamageAbility.Poison, WeaknessEffect("poisoned", AudioId.None)),
            new(DamageAbility.Freeze, WeaknessEffect("frozen", AudioId.Freeze)),
            new(DamageAbility.Lightning, WeaknessEffect("shocked", AudioId.Shock)),
        ],
    };

    public bool TryGetWeakness(DamageAbility ability, [NotNullWhen(true)] out WeaknessEffectComponent? template) =>
        (template = ByAbility.GetValueOrDefault(ability)?.Prefab.Asset) != null;

    public sealed record EffectPresetItem(DamageAbility Ability, WeaknessEffectReference Prefab);
}
