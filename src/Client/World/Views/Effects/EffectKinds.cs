using System.Numerics;
using Game.Presets;
using Kalvo.Engine.Game.Objects;
using Platform;
using Platform.Effects;

namespace Game.Worlds.Components;

/// <summary>Where a bullet ends.</summary>
public sealed class LevelExplosionComponent : LevelEffectComponent;

/// <summary>A marker, such as that below the enemy at whom the hero aims.</summary>
public sealed class TargetEffectComponent : LevelActorComponent;

/// <summary>A shield, ball or sword that circles round the hero.</summary>
public sealed class CircleAbilityEffectComponent : MonoPoolItem;

/// <summary>Flames, poison, ice or lightning on an enemy.</summary>
public sealed class WeaknessEffectComponent : LevelEffectComponent
{
    public AudioId CurrentSound { get; init; }

    public void PlayWeaknessSound() => BattleSounds.Play(CurrentSound, Transform.Position.X);
}

/// <summary>Lightning that leaps from one enemy to the next.</summary>
public sealed class FlashBridgeComponent : LevelEffectComponent
{
    const float ShownSeconds = 0.35f;

    public void ActiveFlashBridge(Point2F start, Point2F end, WorldToScene worldToScene)
    {
        Transform.Position = start.ToScene(worldToScene);
        Object.Get<Effect>()?.End = end.ToScene(worldToScene);
        Dispose(ShownSeconds);
    }
}

/// <summary>An explosion with the radius 1, which is scaled to that of the damage.</summary>
public sealed class ScalableExplosionComponent : LevelEffectComponent
{
    [Inject] readonly VFXPreset vfxPreset = null!;
    [Inject] readonly WorldRoots worldRoots = null!;

    /// <summary>Shows one more explosion, which belongs to no pool.</summary>
    public void Init(Point2F position, float radius)
    {
        if (!vfxPreset.TryGetObject(VisualEffects.ScalableExplosion, out var template))
            return;

        var place = position.ToScene(template.PositionY, worldRoots.WorldToScene);
        var explosion = Scene.Create(template, place, Quaternion.Identity, worldRoots.Projectiles);
        explosion.Transform.LocalScale = new Vector3(radius);
        explosion.SetActive(true);
    }
}
