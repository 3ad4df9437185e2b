using System.Numerics;
using Game.Presets;
using Game.Utils.InstanceManagement;
using Game.Worlds.Components;
using Game.Worlds.Components.Enemies;
using Kalvo.Engine.Descriptions;

namespace Game.Worlds;

/// <summary>
/// Shows that an enemy burns, is poisoned or frozen. The effect is made, with its sound, when it is first needed; from then on it is only
/// switched, and it goes back to its pool with the enemy's view.
/// </summary>
public abstract class WeaknessEffect(DamageAbility element, EnemyActor enemy, WeaknessEffectsPreset preset, IPrefabInstanceFactory factory)
{
    WeaknessEffectComponent? effect;

    public void SetActive(bool isActive)
    {
        if (enemy.Component is not { } view)
            return;

        ChangeSkin(view, isActive);
        if (effect == null && isActive && preset.TryGetWeakness(element, out var template))
        {
            effect = factory.Instantiate(template, (view.HideObject ?? view.Object).Transform);
            effect.Transform.LocalPosition = Vector3.Zero;
            effect.Transform.LocalScale = new Vector3(view.Bulk);
            effect.PlayWeaknessSound();
        }
        effect?.SetActive(isActive);
    }

    protected abstract void ChangeSkin(LevelEnemyComponent view, bool isActive);
}

public sealed class FireWeakness(EnemyActor enemy, WeaknessEffectsPreset preset, IPrefabInstanceFactory factory)
    : WeaknessEffect(DamageAbility.Fire, enemy, preset, factory)
{
    protected override void ChangeSkin(LevelEnemyComponent view, bool isActive) => view.SetBurning(isActive);
}

public sealed class PoisonWeakness(EnemyActor enemy, WeaknessEffectsPreset preset, IPrefabInstanceFactory factory)
    : WeaknessEffect(DamageAbility.Poison, enemy, preset, factory)
{
    protected override void ChangeSkin(LevelEnemyComponent view, bool isActive) => view.SetPoisoned(isActive);
}

public sealed class FreezeWeakness(EnemyActor enemy, WeaknessEffectsPreset preset, IPrefabInstanceFactory factory)
    : WeaknessEffect(DamageAbility.Freeze, enemy, preset, factory)
{
    protected override void ChangeSkin(LevelEnemyComponent view, bool isActive)
    {
        view.SetSkinColor(isActive ? Weakness.Freeze : default);
        view.Animator?.Speed = isActive ? 0 : 1;
    }
}
