using System.Numerics;
using Game.Presets;
using Game.Utils.InstanceManagement;
using Game.Worlds.Components;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Game.Worlds;

// Effects that belong to a place and to no actor.

abstract class EffectCommand<T> : WorldCommand<T> where T : Output
{
    [Inject] protected readonly IPrefabInstanceFactory Factory = null!;
    [Inject] readonly VFXPreset vfxPreset = null!;

    protected void Explode(Point2F position, float radius) => VisualEffectHelper.ScalableExplosion(Factory, vfxPreset, World.LevelComponent, position, radius);

    /// <summary>None unless the attacker is an enemy.</summary>
    protected VisualEffectHelper.Config? AreaAttack(WorldViewController view, UniqueId attacker, Point2F position, float radius, int attackId) =>
        view.ActorsInfo.TryGet(attacker, out var info) && info.Type == ActorType.Enemy
            ? new(Factory, World.DamageTargetPreset, World.PointAttackPreset, World.DescriptionsProvider, World.LevelComponent,
                info.Id, position, radius, attackId)
            : null;
}

sealed class BulletExploudCommand : EffectCommand<BulletExploudOutput>
{
    protected override void Execute(WorldViewController view, BulletExploudOutput output) => Explode(output.Position, output.Radius);
}

sealed class DeathBombCommand : EffectCommand<DeathBombOutput>
{
    protected override void Execute(WorldViewController view, DeathBombOutput output) => Explode(output.Position, output.Radius);
}

sealed class WorldEnemySpawnPointCommand : EffectCommand<EnemySpawnPointOutput>
{
    [Inject] readonly MiscWorldEffectsPreset preset = null!;

    protected override void Execute(WorldViewController view, EnemySpawnPointOutput output)
    {
        var kind = IsGuest(output.Position) ? MiscWorldEffectKind.SpawnGuestEffect : MiscWorldEffectKind.SpawnEnemyEffect;
        if (!preset.TryGetObject(kind, out var found) || found is not LevelActorComponent template)
            return;

        var effect = Factory.Instantiate(template, output.Position.ToScene(World.WorldToScene), Quaternion.Identity, World.LevelComponent.Enemies);
        effect.PlayParticles();
        effect.Dispose(Math.Max((float)output.Ticks / World.Descriptions.Constants.TicksPerSecond, effect.Duration));
    }

    /// <summary>The engine says only where somebody will stand. A peddler comes as a wave of his own, to a place that no monster has.</summary>
    bool IsGuest(Point2F place)
    {
        var comer = (World.LevelDescription.Waves ?? []).SelectMany(wave => wave.Enemies ?? []).FirstOrDefault(enemy => new Point2F(enemy.X, enemy.Y) == place);
        return comer != null && World.DescriptionsProvider.GetEnemy(comer.Id)?.NpcType == NpcType.Npc;
    }
}

sealed class WorldPointDamagePrepareCommand : EffectCommand<PointDamagePrepareOutput>
{
    protected override void Execute(WorldViewController view, PointDamagePrepareOutput output)
    {
        if (AreaAttack(view, output.Attacker, output.Position, output.Radius, output.PointAttackId) is not { } attack)
            return;

        var effect = VisualEffectHelper.GetScalableDamageTargetEffect(attack);
        effect?.CountDown(output.Seconds);
        effect?.Dispose(output.Seconds);
    }
}

sealed class WorldPointDamageUseCommand : EffectCommand<PointDamageUseOutput>
{
    [Inject] readonly WorldAnalyticController analytics = null!;
    [Inject] readonly WorldTimeController time = null!;

    /// <summary>An effect that goes on hurting shows for as long as it hurts, even when the hero falls and gets up meanwhile.</summary>
    protected override void Execute(WorldViewController view, PointDamageUseOutput output)
    {
        analytics.Bullet(output.Attacker, output.Damage);
        if (AreaAttack(view, output.Attacker, output.Position, output.Radius, output.PointAttackId) is not { } attack
            || VisualEffectHelper.GetScalableDamageUseEffect(attack) is not { } effect)
            return;

        time.ExecuteAt(output.Tick + output.DamageTicks, () => effect.Dispose(effect.ParticleDeathDuration + effect.Duration));
    }
}
