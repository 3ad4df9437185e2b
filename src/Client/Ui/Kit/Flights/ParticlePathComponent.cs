using System.Numerics;
using Platform;
using Shared.Types.Enums;

namespace Game.UI;

/// <summary>Lets what the player has won fly to the counters that keep it. Icons that have landed are used again.</summary>
public sealed class ParticlePathComponent : Component
{
    sealed record Particle(MoveParticlePathComponent Component, ParticleType Type);

    static readonly Curve speedingUp = new(new CurveKey(0, 0), new CurveKey(1, 1, In: 2.2f));

    readonly List<ParticlePathItem> particleItems = [];
    readonly List<Particle> pooledItems = [], activeItems = [];
    UiRect pooledItemContainer = null!;

    /// <summary>In a template: icons of this kind look like the sprite and fly by way of the waypoints, the last of which is the counter.</summary>
    public ParticlePathComponent AddPath(ParticleType type, string sprite, params Transform[] waypoints)
    {
        var icon = Templates.Local($"Flying{type}", () => MoveParticlePathComponent.Build(sprite)).Get<MoveParticlePathComponent>();
        particleItems.Add(new(type, icon, [Transform, .. waypoints]));
        return this;
    }

    /// <summary>In a template: all six keys fly straight to the goal.</summary>
    public ParticlePathComponent AddKeyPaths(Transform goal)
    {
        for (var chest = ChestType.Common; chest <= ChestType.Mythic; chest++)
            AddPath(ParticleType.CommonKey + (int)chest, $"key/{chest.ToString().ToLowerInvariant()}", goal);
        return this;
    }

    public void Init(Lifetime lifetime) => lifetime.AddAction(DestroyAllParticles);

    /// <summary>Icons burst out of the middle of the container. A kind without a path gives none.</summary>
    /// <param name="needMove">Otherwise they only show for a moment.</param>
    public void CreateParticles(int itemsCount, ParticleType type, Transform container, bool needMove)
    {
        if (particleItems.Find(item => item.CurrentType == type) is not { ParticleObject: { } template } row)
            return;

        for (var i = 0; i < itemsCount; i++)
        {
            var particle = pooledItems.Find(waiting => waiting.Type == type) ?? new(Scene.Create(template, container), type);
            pooledItems.Remove(particle);
            activeItems.Add(particle);

            var icon = particle.Component;
            icon.Transform.SetParent(container, keepWorld: false);
            icon.Object.Active = true;
            icon.CurrentImage.Rect.LocalPosition = Vector3.Zero;
            icon.CurrentImage.Colour = Colour.White;
            if (needMove)
                icon.RandomMove(row, row.GetVectorsByTransform(icon.CurrentImage.Rect.Position), speedingUp, _ => ReturnLater(particle));
            else
                ReturnLater(particle);
        }
    }

    /// <summary>Removes at once all icons of a kind that are flying.</summary>
    public void DestroyParticles(ParticleType type)
    {
        activeItems.FindAll(particle => particle.Type == type).ForEach(Destroy);
        activeItems.RemoveAll(particle => particle.Type == type);
    }

    public void DestroyAllParticles()
    {
        foreach (var particle in activeItems.Concat(pooledItems))
            Destroy(particle);
        activeItems.Clear();
        pooledItems.Clear();
    }

    protected override void OnWake()
    {
        pooledItemContainer = UiRect.New("PooledParticleItems", Transform);
        pooledItemContainer.Object.Active = false;
    }

    protected override void OnDestroyed() => DestroyAllParticles();

    void ReturnLater(Particle particle) => TweenTimers.StartTimer(particle.Component.DestroyTime, () => Return(particle)).On(MotionClock.Real);

    void Return(Particle particle)
    {
        if (!activeItems.Remove(particle) || particle.Component.Live() is not { } icon)
            return;

        icon.KillTweens();
        icon.Object.Active = false;
        icon.Transform.SetParent(pooledItemContainer, keepWorld: false);
        pooledItems.Add(particle);
    }

    static void Destroy(Particle particle)
    {
        particle.Component.KillTweens();
        Scene.Destroy(particle.Component.Object);
    }
}
