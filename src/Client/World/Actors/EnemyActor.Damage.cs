using System.Numerics;
using Game.Presets;
using Game.Utils.ExtensionMethods;
using Game.Worlds.Components;
using Game.Worlds.Components.Enemies;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.Worlds;

// Hits, elements and death.
public partial class EnemyActor
{
    /// <summary>How a hit on each <see cref="EnemyType"/> of body sounds.</summary>
    static readonly AudioId[] hitSounds = [AudioId.SoftHit, AudioId.WoodHit, AudioId.StoneHit, AudioId.MetalHit];

    [Inject] readonly WeaknessEffectsPreset weaknessEffects = null!;

    WeaknessEffect? fire, poison, freeze;
    LevelEffectComponent? damageEffect;
    readonly Dictionary<DamageAbility, WeaknessEffectComponent> flashEffects = [];
    DamageAbility suffered;
    bool isFrozen;

    /// <summary>Which elements have hit it at any time; each is 0 or 1.</summary>
    public ElementalStatistics ElementalStatistics => new()
    {
        Poisoned = Count(DamageAbility.Poison),
        Ignited = Count(DamageAbility.Fire),
        Frozen = Count(DamageAbility.Freeze),
        Shocked = Count(DamageAbility.Lightning),
    };

    /// <summary>Shows the states that it is in now, and ends all others.</summary>
    public void ActiveWeaknessEffect(Weakness weakness)
    {
        var (isBurning, isPoisoned) = (weakness.HasFlag(Weakness.Fire), weakness.HasFlag(Weakness.Poison));
        isFrozen = weakness.IsFreeze();
        if (isBurning)
            suffered |= DamageAbility.Fire;
        if (isPoisoned)
            suffered |= DamageAbility.Poison;
        if (isFrozen)
        {
            suffered |= DamageAbility.Freeze;
            Component?.StopRotate();
        }

        fire?.SetActive(isBurning);
        poison?.SetActive(isPoisoned);
        freeze?.SetActive(isFrozen);
    }

    /// <summary>The hero herself has hit it, and not a pet.</summary>
    public void HitByHero() => ShowAbility(PlayerPassiveAbility.DestroyingShoot, VisualEffects.Weakened);

    protected override void OnTakeDamage(int damage, DamageKind kind, DamageAbility ability)
    {
        suffered |= ability;
        if (Component is not { } view)
            return;

        if (kind != DamageKind.Ability)
        {
            view.SetSkinDamageColor();
            view.PlayAnimation(AnimStateEnemy.Damage);
            ShowHit(view);
        }
        if ((ability & (DamageAbility.IsCritical | DamageAbility.IsHeadShot)) != 0)
            Lifetime.CameraShake(Roots.CurrentCamera);

        // Fire and poison hit again and again, so they get no sound.
        if (ability is DamageAbility.Poison or DamageAbility.Fire)
            return;

        if (ability == DamageAbility.IsCritical)
            ShowEffect(VisualEffects.CriticalDamageEffect)?.Transform.Position = view.HitPoint;
        BattleSounds.Play(hitSounds[(int)view.CurrentType], Position.X);
        if (ability.HasFlag(DamageAbility.Lightning))
            ShowLightning(view, ability);
        else if (ability.HasFlag(DamageAbility.IsCritical))
            BattleSounds.Play(AudioId.ScytheThrow, Position.X);
    }

    protected override void OnDeath()
    {
        base.OnDeath();
        if (Component is not { } view)
            return;

        if (HoldsMarker)
        {
            targetMarker!.SetActive(false);
            targetMarker.Transform.SetParent(Roots.Enemies, keepWorld: false);
        }
        view.KillParticles();
        HideAbility(VisualEffects.Weakened);
        ActiveWeaknessEffect(default);
        if (!IsBoss)
            BattleSounds.Play(AudioId.Death_enemy, Position.X);
        view.IsVisible = true;
        view.Die(clip => Vanish(view, clip));
        Component = null;
    }

    void CreateWeaknesses()
    {
        fire = new FireWeakness(this, weaknessEffects, Factory);
        poison = new PoisonWeakness(this, weaknessEffects, Factory);
        freeze = new FreezeWeakness(this, weaknessEffects, Factory);
    }

    int Count(DamageAbility element) => suffered.HasFlag(element) ? 1 : 0;

    /// <summary>It keeps its sparks and shows them anew: however fast the hits come, there is one burst on it at a time.</summary>
    void ShowHit(LevelEnemyComponent view)
    {
        if (!view.IsVisible)
            return;
        if (damageEffect == null && Effects.TryGetObject(VisualEffects.EnemyDamage, out var template))
            damageEffect = Factory.Instantiate(template, view.Transform);
        damageEffect?.ReplayAt(view.HitPoint);
    }

    void ShowLightning(LevelEnemyComponent view, DamageAbility ability)
    {
        view.SetSkinDamageColor();
        if (!view.IsVisible)
            return;
        if (!flashEffects.TryGetValue(ability, out var flash))
        {
            if (!weaknessEffects.TryGetWeakness(ability, out var template))
                return;
            flashEffects[ability] = flash = Factory.Instantiate(template, view.Transform);
        }
        flash.ReplayAt(view.HitPoint);
        flash.PlayWeaknessSound();
    }

    void HideDamageEffects()
    {
        damageEffect?.SetActive(false);
        foreach (var flash in flashEffects.Values)
            flash.SetActive(false);
        fire?.SetActive(false);
        poison?.SetActive(false);
    }

    /// <summary>The smoke is at its thickest when the death clip ends.</summary>
    void Vanish(LevelEnemyComponent view, Clip? clip)
    {
        if (clip == null)
            Log.Write(LogType.Warning, "EnemyActor.OnDeath.<Die> clip is null");
        var (dying, smoking) = (clip?.Length ?? 0, 0f);
        if (Effects.TryGetObject(VisualEffects.EnemyDeadSmoke, out var template))
        {
            smoking = template.Duration;
            if (dying > smoking / 2)
                Time.Execute(() => ShowSmoke(template), dying - smoking / 2);
            else
                ShowSmoke(template);
        }
        else
        {
            Log.Write(LogType.Error, $"EnemyActor.OnDeath.<Die>, VFXPreset not found or null, effect:{VisualEffects.EnemyDeadSmoke}, target:");
        }

        DeleteMediator();
        view.Dispose(clip == null ? 0 : MathF.Max(smoking, dying));
    }

    void ShowSmoke(LevelEffectComponent template) =>
        Factory.Instantiate(template, ToScene(Position, template.PositionY), Quaternion.Identity, Roots.Projectiles).Dispose(template.Duration);
}
