namespace Platform.Effects;

/// <summary>Tells its part in every frame how far it has come, from the beginning whenever it is switched on.</summary>
sealed class TimedChange(Effect effect, Timing timing, Action<float> show) : Component, IAnimated
{
    float time;

    protected override void OnEnabled() => show(timing.ShareAt(time = 0, effect.Countdown));

    void IAnimated.Animate() => show(timing.ShareAt(time += effect.FrameTime, effect.Countdown));
}
