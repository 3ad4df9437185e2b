using System.Numerics;
using Game.Presets;
using Game.Utils.InstanceManagement;
using Game.Worlds.Components;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Providers;

namespace Game.Worlds;

/// <summary>Places the effects that are as large as what they hit.</summary>
public static class VisualEffectHelper
{
    public static void ScalableExplosion(IPrefabInstanceFactory factory, VFXPreset preset, WorldRoots roots, Point2F position, float radius)
    {
        if (preset.TryGetObject(VisualEffects.ScalableExplosion, out var template))
            Place(factory, roots, template, position, radius);
    }

    /// <summary>The warning of an attack on an area: the attack's own, else its enemy's, else none. The caller disposes of it.</summary>
    public static LevelEffectComponent? GetScalableDamageTargetEffect(in Config config)
    {
        var template = FindAttack(config)?.TargetPrefab?.Asset;
        if (template == null && config.EnemyId != 0)
            config.DamageTarget.TryGetTargetEffect(config.EnemyId, out template);
        return Place(config.Factory, config.WorldRoots, template, config.Position, config.Radius);
    }

    /// <summary>The strike of an attack on an area: the attack's own, else its enemy's, else none. The caller disposes of it.</summary>
    public static LevelEffectComponent? GetScalableDamageUseEffect(in Config config)
    {
        var template = FindAttack(config)?.UsePrefab?.Asset;
        if (template == null && config.EnemyId != 0)
            config.DamageTarget.TryGetUseEffect(config.EnemyId, out template);
        return Place(config.Factory, config.WorldRoots, template, config.Position, config.Radius);
    }

    static PointAttackPreset.PointAttackItem? FindAttack(in Config config) =>
        config.DescriptionsProvider.GetPointAttack(config.PointAttackId) is { View: { } view } && config.PointAttack.TryGet(view, out var item) ? item : null;

    static LevelEffectComponent? Place(IPrefabInstanceFactory factory, WorldRoots roots, LevelEffectComponent? template, Point2F position, float radius)
    {
        if (template == null)
            return null;

        var effect = factory.Instantiate(template, position.ToScene(template.PositionY, roots.WorldToScene), Quaternion.Identity, roots.Projectiles);
        effect.Transform.LocalScale = new Vector3(radius);
        return effect;
    }

    public readonly record struct Config(
        IPrefabInstanceFactory Factory, DamageTargetPreset DamageTarget, PointAttackPreset PointAttack, DescriptionsProvider DescriptionsProvider,
        WorldRoots WorldRoots, int EnemyId, Point2F Position, float Radius, int PointAttackId);
}
