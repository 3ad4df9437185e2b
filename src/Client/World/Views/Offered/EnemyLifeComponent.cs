using System.Numerics;
using Platform;

namespace Game.Worlds.Components;

/// <summary>Offered to templates: a plain life bar that follows its owner.</summary>
public sealed class EnemyLifeComponent : WorldLifeBar, ILateUpdate
{
    const float HealAnimationTime = 1;

    Transform? target;
    bool isTracking;

    public float CurrentHp { get; private set; }

    public void Init(float count, SceneObject? tracked)
    {
        CurrentHp = count;
        InitFills(count, count);
        target = tracked?.Transform;
    }

    public void Tracking(SceneObject tracked)
    {
        target = tracked.Transform;
        isTracking = true;
    }

    public void StopTracking() => isTracking = false;

    public void Damage(float count) => ShowHealth(CurrentHp -= count, DamageAnimationTime);

    public void AddHealth(float count) => ShowHealth(CurrentHp += count, HealAnimationTime);

    public void DestroyBarWithFade(float seconds)
    {
        FadeSprites(seconds);
        Dispose(seconds);
    }

    public void LateUpdate()
    {
        if (isTracking && target.Live() is { Position: var place })
            Transform.Position = new Vector3(place.X - HalfWidth, OffsetFromPlayerY, place.Z);
    }
}
