using System.Numerics;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.Worlds.Components;

/// <summary>What shows while a bullet carries an element.</summary>
public sealed record BuletEffectObject(DamageAbility Kind, SceneObject Object);

/// <summary>Something that flies: the hero's arrow with the trails of its elements, or what a monster throws.</summary>
public sealed class LevelBulletComponent : LevelActorComponent
{
    const float ShrinkSeconds = 0.15f;

    /// <summary>The height over the share of the way to where it was aimed.</summary>
    public Curve Curve { get; init; } = new(new CurveKey(0, 0.7f), new CurveKey(1, 0.7f));

    public BuletEffectObject[] BuletEffects { get; init; } = [];
    public Animator? Animator { get; init; }

    public bool AnimationEnabled
    {
        get => Animator?.Enabled ?? false;
        set => Animator?.Enabled = value;
    }

    public void SetBulletEffect(List<DamageAbility> abilities)
    {
        foreach (var effect in BuletEffects) effect.Object.Active = abilities.Contains(effect.Kind);
    }

    public void RemoveBulletEffect()
    {
        foreach (var effect in BuletEffects) effect.Object.Active = false;
    }

    /// <summary>It has hit a wall: it flies its last step, stays there for some seconds and shrinks away.</summary>
    public void Stick(float seconds)
    {
        RemoveBulletEffect();
        AnimationEnabled = false;
        Transform.LocalPosition = TargetPosition with { Y = Curve.At(1) };
        StartRoutine(Shrink(seconds));
    }

    public override void Reset()
    {
        base.Reset();
        AnimationEnabled = true;
        RemoveBulletEffect();
        PlayParticles();
    }

    IEnumerator<Wait> Shrink(float seconds)
    {
        for (var left = seconds; left > 0; left -= Clock.FrameTime)
        {
            Transform.LocalScale = new Vector3(MathF.Min(left / ShrinkSeconds, 1));
            yield return Wait.Frame;
        }
        Dispose();
    }
}
