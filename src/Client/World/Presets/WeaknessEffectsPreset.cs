using System.Diagnostics.CodeAnalysis;
using Game.Worlds.Components;
using Kalvo.Engine.Descriptions;
using static Game.Worlds.ViewTemplates.EffectTemplates;

namespace Game.Presets;

/// <summary>
/// How an enemy looks that an element has hit. A key must equal all abilities of the hit, so lightning has a key for each mixture with other elements.
/// </summary>
public sealed class WeaknessEffectsPreset
{
    public EffectPresetItem[] Effects { get; init; } = [];

    Dictionary<DamageAbility, EffectPresetItem> ByAbility => field ??= Effects.By(item => item.Ability);

    public static WeaknessEffectsPreset Standard() => new()
    {
        Effects =
        [
            new(DamageAbility.Fire, WeaknessEffect("burning", AudioId.Blaze)),
            new(DamageAbility.Poison, WeaknessEffect("poisoned", AudioId.BallAttack)),
            new(DamageAbility.Freeze, WeaknessEffect("frozen", AudioId.Freeze)),
            .. Flashes(DamageAbility.Lightning, WeaknessEffect("shocked", AudioId.Shock)),
            .. Flashes(DamageAbility.Lightning | DamageAbility.IsCritical, WeaknessEffect("shocked-critical", AudioId.LightningStrike)),
        ],
    };

    public bool TryGetWeakness(DamageAbility ability, [NotNullWhen(true)] out WeaknessEffectComponent? template) =>
        (template = ByAbility.GetValueOrDefault(ability)?.Prefab.Asset) != null;

    static IEnumerable<EffectPresetItem> Flashes(DamageAbility ability, WeaknessEffectReference effect) =>
        from fire in (DamageAbility[])[default, DamageAbility.Fire]
        from poison in (DamageAbility[])[default, DamageAbility.Poison]
        from freeze in (DamageAbility[])[default, DamageAbility.Freeze]
        select new EffectPresetItem(ability | fire | poison | freeze, effect);

    public sealed record EffectPresetItem(DamageAbility Ability, WeaknessEffectReference Prefab);
}
