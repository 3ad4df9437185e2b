using System.Diagnostics.CodeAnalysis;
using Game.Worlds.Components;
using Game.Worlds.ViewTemplates;

namespace Game.Presets;

/// <summary>The effects that mark the ground before an area attack, and those that then strike it, by the marker's view in the game data.</summary>
public sealed class PointAttackPreset
{
    public PointAttackItem[] Items { get; init; } = [];

    Dictionary<string, PointAttackItem> ByView => field ??= Items.By(item => item.View);

    public static PointAttackPreset Standard() => new()
    {
        Items = [Item("slam", AudioId.StumpJump), Item("landing", AudioId.Boss_jump_land), Item("puddle", AudioId.BallAttack), Item("fire", AudioId.Blaze)],
    };

    public bool TryGet(string? view, [NotNullWhen(true)] out PointAttackItem? item) => ByView.TryGetValue(view ?? "", out item);

    static PointAttackItem Item(string view, AudioId sound) =>
        new(view, EffectTemplates.Effect($"mark-{view}", sound: AudioId.CountDown), EffectTemplates.Effect($"strike-{view}", sound: sound));

    public sealed record PointAttackItem(string View, LevelEffectReference TargetPrefab, LevelEffectReference UsePrefab);
}

/// <summary>Warnings by enemy, for attacks that name no marker. All of the game's attacks name one.</summary>
public sealed class DamageTargetPreset
{
    public DamageTargetPresetItem[] Items { get; init; } = [];

    Dictionary<int, DamageTargetPresetItem> ByEnemy => field ??= Items.By(item => item.EnemyId);

    public bool TryGetTargetEffect(int enemyId, [NotNullWhen(true)] out LevelEffectComponent? template) =>
        (template = ByEnemy.GetValueOrDefault(enemyId)?.TargetPrefab.Asset) != null;

    public bool TryGetUseEffect(int enemyId, [NotNullWhen(true)] out LevelEffectComponent? template) =>
        (template = ByEnemy.GetValueOrDefault(enemyId)?.UsePrefab.Asset) != null;

    public sealed record DamageTargetPresetItem(int EnemyId, LevelEffectReference TargetPrefab, LevelEffectReference UsePrefab);
}

/// <summary>The lines along which enemies aim, by their view in the game data.</summary>
public sealed class TrajectoryLinesPreset
{
    public TrajectoryLineItem[] Items { get; init; } = [];

    Dictionary<string, TrajectoryLineItem> ByView => field ??= Items.By(item => item.View);

    public static TrajectoryLinesPreset Standard() => new()
    {
        Items = [Item("arrow"), Item("beam"), Item("charge"), Item("spoke") with { WaitsForBeam = true }],
    };

    public bool TryGet(string? view, [NotNullWhen(true)] out TrajectoryLineItem? item) => ByView.TryGetValue(view ?? "", out item);

    static TrajectoryLineItem Item(string view) => new(view, ShotTemplates.AimLine(view));

    public sealed record TrajectoryLineItem(string View, MonoPoolItemReference Prefab)
    {
        /// <summary>The beams of its aim come one after the other, and each line stays until its own burns.</summary>
        public bool WaitsForBeam { get; init; }
    }
}
