using System.Diagnostics.CodeAnalysis;
using Game.Worlds.ViewTemplates;

namespace Game.Presets;

public enum MiscWorldEffectKind
{
    Target, ActorLifeBar, FollowTarget, RingTarget, InvincibilityShield, CoinItemEffect, CrystalItemEffect, EnergyItemEffect, SpawnEnemyEffect, BublicNpc,
    TargetIcon, LootTypeUI, ActorCollider, DamageEffect, SpawnGuestEffect,
}

/// <summary>Markers, signs and bars: the pooled things of a battle that fit no other preset.</summary>
public sealed class MiscWorldEffectsPreset
{
    /// <summary>The bar over a unit's head; it belongs to the screens of a battle.</summary>
    public const string LifeBarPath = "Prefabs/ActorLifeBar";

    public MiscWorldEffectsPresetItem[] Items { get; init; } = [];

    Dictionary<MiscWorldEffectKind, MiscWorldEffectsPresetItem> ByKind => field ??= Items.By(item => item.Kind);

    public static MiscWorldEffectsPreset Standard() => new()
    {
        Items =
        [
            new(MiscWorldEffectKind.Target, EffectTemplates.Marker("target")),
            new(MiscWorldEffectKind.ActorLifeBar, new(LifeBarPath)),
            new(MiscWorldEffectKind.FollowTarget, ShotTemplates.AimLine("arrow")),
            new(MiscWorldEffectKind.RingTarget, OverlayTemplates.RingTarget()),
            new(MiscWorldEffectKind.InvincibilityShield, HeroTemplates.Invincibility()),
            new(MiscWorldEffectKind.SpawnEnemyEffect, new(EffectTemplates.Effect("appear", sound: AudioId.Spawn_monster).Guid)),
            new(MiscWorldEffectKind.SpawnGuestEffect, new(EffectTemplates.Effect("guest", sound: AudioId.Unhide).Guid)),
            new(MiscWorldEffectKind.BublicNpc, OverlayTemplates.SpeechBubble()),
            new(MiscWorldEffectKind.TargetIcon, OverlayTemplates.AimIcon()),
            new(MiscWorldEffectKind.LootTypeUI, OverlayTemplates.LootText()),
            new(MiscWorldEffectKind.ActorCollider, EffectTemplates.Marker("collider")),
            new(MiscWorldEffectKind.DamageEffect, OverlayTemplates.DamageFlash()),
        ],
    };

    public bool TryGetObject(MiscWorldEffectKind kind, [NotNullWhen(true)] out MonoPoolItem? template) =>
        (template = ByKind.GetValueOrDefault(kind)?.Prefab.Asset) != null;

    public sealed record MiscWorldEffectsPresetItem(MiscWorldEffectKind Kind, MonoPoolItemReference Prefab);
}
