using System.Numerics;
using Game.Presets;
using Game.Utils.InstanceManagement;
using Platform;

namespace Game.Worlds.Components.Enemies;

/// <summary>Offered to templates: lets a sign grow where an enemy is about to stand.</summary>
public sealed class LevelSpawnEnemyComponent
{
    const float Height = 0.7f, FullSize = 1.5f, GrowingShare = 0.2f;

    [Inject] readonly IPrefabInstanceFactory instanceFactory = null!;
    [Inject] readonly MiscWorldEffectsPreset miscWorldEffectsPreset = null!;
    [Inject] readonly WorldRoots worldRoots = null!;
    [Inject] readonly TimerController timerController = null!;

    Lifetime lifetime = null!;

    public void Init(Lifetime lifetime) => this.lifetime = lifetime;

    public void ShowEffectSpawnEnemy(Vector3 position, float delay)
    {
        if (!miscWorldEffectsPreset.TryGetObject(MiscWorldEffectKind.SpawnEnemyEffect, out var template))
            return;

        var seconds = (int)delay + 1;
        var effect = instanceFactory.Instantiate(template, position with { Y = Height }, Quaternion.Identity, worldRoots.Enemies);
        effect.Transform.LocalScale = Vector3.Zero;
        Motions.Scale(effect.Transform, FullSize, seconds * GrowingShare)
            .Completed(() => effect.Object.Get<Particles>(Find.Children)?.Play()).ToLifetime(lifetime);
        timerController.Delay(lifetime, TimeSpan.FromSeconds(seconds), effect.Dispose);
    }
}
