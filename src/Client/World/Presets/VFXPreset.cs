using System.Diagnostics.CodeAnalysis;
using Game.Worlds.Components;
using static Game.Worlds.ViewTemplates.EffectTemplates;

namespace Game.Presets;

public enum VisualEffects
{
    FlashBridge, DownSmoke, ArrowShooting, StarsUp, LevelUp, AbilityAdded, EnemyDamage, EnemyDeadSmoke, ScalableExplosion, HpAdded, PlayerRevive,
    CollectionLoot, CriticalAttackEffect, CriticalDamageEffect, AttackBoost, CriticalBoost, Weakened, SlowedShot,
}

/// <summary>The effects that are played once, and last those that show for as long as an ability works on somebody.</summary>
public sealed class VFXPreset
{
    const float BodyHeight = 0.6f;

    public VisualEffectsPresetItem[] Items { get; init; } = [];

    Dictionary<VisualEffects, VisualEffectsPresetItem> ByKind => field ??= Items.By(item => item.Kind);

    public static VFXPreset Standard() => new()
    {
        Items =
        [
            new(VisualEffects.FlashBridge, FlashBridge("lightning")),
            new(VisualEffects.DownSmoke, Effect("landing")),
            new(VisualEffects.ArrowShooting, Effect("muzzle")),
            new(VisualEffects.StarsUp, Effect("stars")),
            new(VisualEffects.LevelUp, Effect("level-up")),
            new(VisualEffects.AbilityAdded, Effect("ability")),
            new(VisualEffects.EnemyDamage, Effect("hit", BodyHeight)),
            new(VisualEffects.EnemyDeadSmoke, Effect("death")),
            new(VisualEffects.ScalableExplosion, ScalableExplosion("explosion")),
            new(VisualEffects.HpAdded, Effect("heal", sound: AudioId.HpAdded)),
            new(VisualEffects.PlayerRevive, Effect("revive", sound: AudioId.SpawnOnTheLevel)),
            new(VisualEffects.CollectionLoot, Effect("coin-taken")),
            new(VisualEffects.CriticalAttackEffect, Effect("critical-shot")),
            new(VisualEffects.CriticalDamageEffect, Effect("hit-critical", BodyHeight)),
            new(VisualEffects.AttackBoost, Effect("attack-boost")),
            new(VisualEffects.CriticalBoost, Effect("critical-boost")),
            new(VisualEffects.Weakened, Effect("weakened")),
            new(VisualEffects.SlowedShot, Effect("slowed-shot")),
        ],
    };

    /// <summary>Whether there is an entry for the effect, be it without a template.</summary>
    public bool Contains(VisualEffects kind) => ByKind.ContainsKey(kind);

    public bool TryGetObject(VisualEffects kind, [NotNullWhen(true)] out LevelEffectComponent? template) =>
        (template = ByKind.GetValueOrDefault(kind)?.Prefab.Asset) != null;

    public sealed record VisualEffectsPresetItem(VisualEffects Kind, LevelEffectReference Prefab);
}
