using Platform;

namespace Game.UI;

/// <summary>Offered to templates: hands on the texts of a clip's events as a signal.</summary>
public sealed class AnimatorAgent : Component
{
    Signal<string>? animationEvent;

    public ISignalSubsribe<string> AnimationEventSignal => animationEvent!;

    public void Initialize(Lifetime lifetime) => animationEvent = new(lifetime);
    public void OnAnimationEvent(string eventName) => animationEvent?.Fire(eventName);
}

/// <summary>Offered to templates: lets a clip's events start and stop particles by their index. They are off until then.</summary>
public sealed class ParticleSystemEvent : Component
{
    public Particles?[] ParticleSystems { get; init; } = [];

    public void ParticleSystemPlay(int index)
    {
        if (Find(index) is not { } particles)
            return;

        particles.Object.Active = true;
        particles.Play();
    }

    public void ParticleSystemStop(int index)
    {
        if (Find(index) is { Object.Active: true } particles)
            particles.Stop();
    }

    protected override void OnWake()
    {
        var parent = Transform.Parent?.Object.Name ?? "not exists";
        foreach (var particles in ParticleSystems)
        {
            if (particles.Live() is { } present)
                present.Object.Active = false;
            else
                Log.Write(LogType.Error, $"Particle system reference missing! Object name is {Object.Name}. Parent name is {parent}", this);
        }
    }

    Particles? Find(int index)
    {
        if (ParticleSystems.ElementAtOrDefault(index).Live() is { } found)
            return found;

        var isListed = index >= 0 && index < ParticleSystems.Length;
        Log.Write(LogType.Warning, isListed ? $"Particle system with index {index} is NULL!" : $"Can't find particle system with index {index}!", this);
        return null;
    }
}

/// <summary>Offered to templates: lets a clip's event start particles.</summary>
public sealed class StartParticlesFromAnimationEventComponent : Component
{
    public Particles?[] Particles { get; init; } = [];

    public void FireStartParticles()
    {
        foreach (var particles in Particles)
            particles.Live()?.Play();
    }
}

/// <summary>Offered to templates: lets a clip's event disable a component.</summary>
public sealed class ComponentBreaker : Component
{
    public required Component CurrentComponent { get; init; }

    public void DisableComponent() => CurrentComponent.Enabled = false;
}
