using System.Numerics;

namespace Platform.Effects;

/// <summary>Shakes the object in <see cref="Effect.Shaken"/>, once each time it is switched on.</summary>
sealed class CameraShake(Effect effect, float seconds, float degrees) : Component, IAnimated
{
    const int SwingsPerSecond = 28;

    bool isDue;

    // The code that makes an effect can say what to shake only after the effect was switched on.
    protected override void OnEnabled() => isDue = true;

    void IAnimated.Animate()
    {
        if (isDue && effect.Shaken.Live() is { } shaken)
            Motions.Shake(shaken, seconds, new Vector3(degrees, degrees * 0.4f, degrees * 0.4f), SwingsPerSecond).Relative()
                .On(effect.RealTime ? MotionClock.Real : MotionClock.Game);
        isDue = false;
    }
}
