using System.Numerics;
using Platform.Effects;

namespace Game.Worlds.Components;

/// <summary>An effect that is taken from its pool, put in place and played. It begins anew whenever it is switched on.</summary>
public class LevelEffectComponent : LevelActorComponent
{
    /// <summary>How long it takes until the last of it is gone; 0 for one that stays.</summary>
    public float Seconds { get; init; }

    /// <summary>How long it stays after its particles were stopped.</summary>
    public float ParticleDeathDuration { get; init; }

    /// <summary>The height at which it is played.</summary>
    public float PositionY { get; init; }

    /// <summary>It goes back to its pool by itself when it is over.</summary>
    public bool AutoDestroy { get; init; }

    /// <summary>The sound that is heard whenever the effect begins.</summary>
    public AudioId Sound { get; init; }

    public override float Duration => Seconds > 0 ? Seconds : base.Duration;

    public float ParticleDuration => ParticleSystems is [var main, ..] ? main.Duration : 0;

    /// <summary>Lets its timed parts take so long: a warning fills until the blow comes.</summary>
    public void CountDown(float seconds) => Object.Get<Effect>()?.Countdown = seconds;

    public void ReplayAt(Vector3 place)
    {
        SetActive(false);
        Transform.Position = place;
        SetActive(true);
    }

    public override void Reset()
    {
        base.Reset();
        Transform.LocalScale = Vector3.One;
        PlayParticles();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        BattleSounds.Play(Sound, Transform.Position.X);
        if (AutoDestroy && Duration > 0)
            Dispose(Duration);
    }
}
