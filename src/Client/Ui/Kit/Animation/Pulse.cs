using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>Lets something that waits for a tap breathe, in real time.</summary>
public sealed class Pulse : Component, IUpdate
{
    const float Seconds = 1.3f;

    /// <summary>The share by which the element grows.</summary>
    public float Amount { get; init; }

    public void Update() => Transform.LocalScale = new Vector3(new Vector2(1 + Amount * (1 + MathF.Sin(Clock.RealNow * MathF.Tau / Seconds)) / 2), 1);

    protected override void OnDisabled() => Transform.LocalScale = Vector3.One;
}

public static class Attention
{
    const float PopSeconds = 0.35f;

    /// <inheritdoc cref="Pulse"/>
    public static T Pulses<T>(this T part, float amount = 0.05f) where T : Component
    {
        part.Object.Add(new Pulse { Amount = amount });
        return part;
    }

    /// <summary>Springs up from nothing, now or after a delay.</summary>
    public static T PopUp<T>(this T part, float delay = 0) where T : Component
    {
        Motions.KillAll(part.Transform);
        part.Transform.LocalScale = Vector3.Zero;
        Motions.Scale(part.Transform, 1, PopSeconds).Delay(delay).Ease(Ease.OutBack).On(MotionClock.Real);
        return part;
    }
}
