using System.Numerics;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.Worlds.Components;

/// <summary>What shows while a bullet carries an element.</summary>
public sealed record BuletEffectObject(DamageAbility Kind, SceneObject Object);

/// <summary>Something that flies: the hero's arrow with the trails of its elements, or what a monster throws.</summary>
public sealed class LevelBulletComponent : LevelActorComponent, IRehearsed
{
    const float ShrinkSeconds = 0.15f, LaunchSeconds = 0.2f;

    Vector3 launchOffset;
    float launchLeft, launchSeconds;

    /// <summary>The height over the share of the way to where it was aimed.</summary>
    public Curve Curve { get; init; } = new(new CurveKey(0, 0.7f), new CurveKey(1, 0.7f));

    public BuletEffectObject[] BuletEffects { get; init; } = [];
    public Animator? Animator { get; init; }

    /// <summary>The parent of all visible parts of the bullet.</summary>
    public Transform? Body { get; init; }

    /// <summary>
    /// Where its body shows at first. The engine starts a shot in the archer's middle, where she would hide it; so it leaves from her hand
    /// and falls into line.
    /// </summary>
    public Vector3 LaunchOffset { get; init; }

    public bool AnimationEnabled
    {
        get => Animator?.Enabled ?? false;
        set => Animator?.Enabled = value;
    }

    public void SetBulletEffect(List<DamageAbility> abilities)
    {
        foreach (var effect in BuletEffects)
            effect.Object.Active = abilities.Contains(effect.Kind);
    }

    public void RemoveBulletEffect()
    {
        foreach (var effect in BuletEffects)
            effect.Object.Active = false;
    }

    /// <summary>It has hit a wall: it stays there for some seconds and shrinks away.</summary>
    public void Stick(float seconds)
    {
        RemoveBulletEffect();
        AnimationEnabled = false;
        ShowLaunch(0);
        Transform.LocalPosition = TargetPosition with { Y = Curve.At(1) };
        StartRoutine(Shrink(seconds));
    }

    /// <summary>Sets the launch offset from a point in the world, until the view is next reset.</summary>
    public void LaunchFrom(Vector3 point)
    {
        launchOffset = Transform.ToLocal(point);
        ShowLaunch(launchSeconds);
    }

    /// <summary>When that takes as long as the flight, the shot goes straight from where it showed first to its target.</summary>
    public void FallIntoLineIn(float seconds)
    {
        launchSeconds = seconds;
        ShowLaunch(seconds);
    }

    public override void UpdateTime(WorldTime time)
    {
        base.UpdateTime(time);
        if (launchLeft > 0)
            ShowLaunch(MathF.Max(launchLeft - time.DeltaTime, 0));
    }

    public override void Reset()
    {
        base.Reset();
        launchOffset = LaunchOffset;
        FallIntoLineIn(LaunchSeconds);
        AnimationEnabled = true;
        RemoveBulletEffect();
        PlayParticles();
    }

    void IRehearsed.Rehearse() => SetBulletEffect([.. BuletEffects.Select(effect => effect.Kind)]);

    void ShowLaunch(float secondsLeft)
    {
        launchLeft = secondsLeft;
        Body?.LocalPosition = launchOffset * (secondsLeft / launchSeconds);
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
