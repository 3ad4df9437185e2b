using System.Numerics;
using Platform;

namespace Game.Worlds.Components;

/// <summary>
/// The view of an entity of the battle. The engine moves the entity once a tick; the view goes there from wherever it is and arrives
/// one tick later, so it trails the engine by a tick at most and never jumps. Views are pooled, and those that ride on a view go back with it.
/// </summary>
public class LevelActorComponent : MonoPoolItem
{
    Vector3 sourcePosition, targetPosition;
    Quaternion sourceRotation, targetRotation;
    float passedTime, passedRotationTime;
    bool needUpdatePosition, needUpdateRotation, forceFirstRotation, isVisible = true;

    public Particles[] ParticleSystems { get; set; } = [];
    public Trail[] TrailRenderers { get; set; } = [];

    /// <summary>What <see cref="IsVisible"/> switches; the view's own object when there is none.</summary>
    public SceneObject? HideObject { get; set; }

    /// <summary>The share of a turn that one tick covers.</summary>
    public float RotationSpeed { get; set; } = 0.2f;

    /// <summary>Gives the ground below a point, for a view that follows its height.</summary>
    public Func<Vector3, Vector3>? CalculateY { get; set; }

    /// <summary>In the parent's space.</summary>
    public virtual Vector3 TargetPosition
    {
        get => targetPosition;
        set
        {
            sourcePosition = Transform.LocalPosition;
            targetPosition = value;
            passedTime = 0;
            needUpdatePosition = true;
        }
    }

    /// <summary>In the parent's space. The first one after a reset is taken at once.</summary>
    public Quaternion TargetRotation
    {
        get => targetRotation;
        set
        {
            sourceRotation = Transform.LocalRotation;
            targetRotation = value;
            passedRotationTime = 0;
            needUpdateRotation = true;
        }
    }

    public virtual bool IsVisible
    {
        get => isVisible;
        set
        {
            if (isVisible == value)
                return;

            isVisible = value;
            (HideObject ?? Object).Active = value;
        }
    }

    /// <summary>How long its particles are sent out.</summary>
    public virtual float Duration => ParticleSystems.Select(particles => particles.Duration).DefaultIfEmpty().Max();

    public void StopRotate() => needUpdateRotation = false;

    public void PlayParticles()
    {
        foreach (var particles in ParticleSystems)
            particles.Play();
    }

    public void KillParticles()
    {
        foreach (var particles in ParticleSystems)
            particles.Stop();
    }

    public void ClearTrails()
    {
        foreach (var trail in TrailRenderers)
            trail.Clear();
    }

    public virtual void UpdateTime(WorldTime time)
    {
        if (needUpdateRotation)
            Turn(time.DeltaTime);
        if (needUpdatePosition)
            Move(time.DeltaTime);
    }

    public override void Reset()
    {
        base.Reset();
        needUpdatePosition = needUpdateRotation = false;
        forceFirstRotation = true;
        targetPosition = Transform.LocalPosition;
        IsVisible = true;
        KillParticles();
        ClearTrails();
    }

    public override void Dispose()
    {
        DisposeRiders(Transform);
        if (HideObject != null)
            DisposeRiders(HideObject.Transform);
        base.Dispose();
    }

    protected override void OnEnabled() => SetTrailsEmitting(true);

    protected override void OnDisabled() => SetTrailsEmitting(false);

    void Turn(float seconds)
    {
        if (!forceFirstRotation)
            passedRotationTime += seconds;
        var share = forceFirstRotation ? 1 : MathF.Min(passedRotationTime * RotationSpeed * SettingsHelper.TiksInSecond, 1);
        Transform.LocalRotation = Quaternion.Lerp(sourceRotation, targetRotation, share);
        forceFirstRotation = false;
        needUpdateRotation = share < 1;
    }

    void Move(float seconds)
    {
        passedTime += seconds;
        var share = MathF.Min(passedTime * SettingsHelper.TiksInSecond, 1);
        Transform.LocalPosition = Vector3.Lerp(sourcePosition, TargetPosition, share);
        needUpdatePosition = share < 1;
        if (CalculateY != null)
            Transform.Position = Transform.Position with { Y = CalculateY(Transform.Position).Y };
    }

    void SetTrailsEmitting(bool isEmitting)
    {
        foreach (var trail in TrailRenderers)
            trail.Emitting = isEmitting;
    }

    /// <summary>Otherwise the next user of this view would get the flames and sparks of the last one.</summary>
    static void DisposeRiders(Transform carrier)
    {
        for (var i = carrier.Children.Count - 1; i >= 0; i--)
            if (carrier.Children[i].Object.Get<MonoPoolItem>() is { IsLent: true } rider)
                rider.Dispose();
    }
}
