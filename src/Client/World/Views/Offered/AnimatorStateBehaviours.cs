using System.Numerics;
using Platform;

namespace Game.Worlds.Components.Enemies;

/// <summary>Offered to templates: plays a state of an animator in a given time, as its Entered and Left.</summary>
public sealed class AttackBehaviour(Clip animationClip)
{
    float lastSpeed;

    public float AttackAnimationTime { get; set; } = float.NaN;
    public float AttackAnimationSpeedMultiplier { get; set; } = 0.5f;

    public void OnStateEnter(Animator animator)
    {
        lastSpeed = animator.Speed;
        if (MathF.Abs(AttackAnimationTime) > float.Epsilon)
            animator.Speed = animationClip.Length / AttackAnimationTime * AttackAnimationSpeedMultiplier;
    }

    public void OnStateExit(Animator animator) => animator.Speed = lastSpeed;
}

/// <summary>Offered to templates: moves the pivot of an animated rectangle without moving the rectangle, as the Entered of an animator's state.</summary>
public sealed class SetPivotBehaviour
{
    public Vector2 Pivot { get; set; } = new(0.5f);

    public void OnStateEnter(Animator animator)
    {
        if (animator.Transform is not UiRect rect)
            return;

        var shift = new Vector3(rect.Size * (rect.Pivot - Pivot), 0) * rect.LocalScale;
        rect.Pivot = Pivot;
        rect.LocalPosition -= shift;
    }
}
