using System.Numerics;
using Platform;

namespace Game.Worlds.Components.Enemies;

// What a state of an animator can be given as its Entered and Left.

/// <summary>Plays its state in a given time.</summary>
public sealed class AttackBehaviour(Clip animationClip)
{
    float lastSpeed;

    public float AttackAnimationTime { get; set; } = float.NaN;
    public float AttackAnimationSpeedMultiplier { get; set; } = 0.5f;

    public void OnStateEnter(Animator animator)
    {
        lastSpeed = animator.Speed;
        if (MathF.Abs(AttackAnimationTime) > float.Epsilon) animator.Speed = animationClip.Length / AttackAnimationTime * AttackAnimationSpeedMultiplier;
    }

    public void OnStateExit(Animator animator) => animator.Speed = lastSpeed;
}

/// <summary>Moves the pivot of an animated rectangle without moving the rectangle.</summary>
public sealed class SetPivotBehaviour
{
    public Vector2 Pivot { get; set; } = new(0.5f);

    public void OnStateEnter(Animator animator)
    {
        if (animator.Transform is not UiRect rect) return;
        var shift = new Vector3(rect.Size * (rect.Pivot - Pivot), 0) * rect.LocalScale;
        rect.Pivot = Pivot;
        rect.LocalPosition -= shift;
    }
}
