using System.Numerics;
using Game.Presets;
using Game.Utils.InstanceManagement;
using Game.Worlds.Components;
using Platform;
using Utils;

namespace Game.Worlds;

/// <summary>Keeps as many shields, balls or swords of one kind as the engine says, evenly spread on a ring.</summary>
public class ShieldController(IPrefabInstanceFactory factory, CircleAbilityEffectReference template, Transform parent, WorldToScene worldToScene)
{
    /// <summary>The oldest comes first.</summary>
    readonly List<CircleAbilityEffectComponent> items = [];

    public int ItemCount => items.Count;
    public bool HasItems => items.Count > 0;

    /// <param name="angle">Of the whole ring, in degrees.</param>
    public virtual void Update(int count, float angle, float distance, Vector3 origin)
    {
        RemoveAbove(count);
        while (items.Count < count)
            items.Add(factory.Instantiate(template.Asset!, parent));
        Place(angle, distance, origin);
    }

    public virtual void Clear() => RemoveAbove(0);

    protected void Place(float angle, float distance, Vector3 origin)
    {
        for (var i = 0; i < items.Count; i++)
        {
            // In whole degrees: seven leave one gap a little wider.
            var degrees = i * (360 / items.Count) - (angle + 90);
            items[i].Transform.Position = origin + Polar.PolarOffsetXZDegree(degrees, distance).GetViewFixed(worldToScene);
            items[i].Transform.Euler = new Vector3(0, degrees, 0);
        }
    }

    void RemoveAbove(int count)
    {
        while (items.Count > count)
        {
            items[0].ReturnToPool();
            items.RemoveAt(0);
        }
    }
}

/// <summary>Goes on turning the ring between two ticks, as fast as it turned in the last one.</summary>
public class SmoothShieldController : ShieldController
{
    readonly Lifetime lifetime;
    readonly int ticksPerSecond;
    Routine? routine;

    public SmoothShieldController(
        IPrefabInstanceFactory factory, CircleAbilityEffectReference template, Transform parent, Lifetime lifetime,
        int ticksPerSecond, WorldToScene worldToScene)
        : base(factory, template, parent, worldToScene)
    {
        this.lifetime = lifetime;
        this.ticksPerSecond = ticksPerSecond;
        lifetime.AddAction(Clear);
    }

    public float LastCommandTime { get; private set; }
    public Vector3 LastOrigin { get; private set; }
    public float LastCommandDistance { get; private set; }
    public float LastCommandAngle { get; private set; }

    /// <summary>Degrees a second.</summary>
    public float AngularSpeed { get; private set; }

    protected virtual Vector3 Origin => LastOrigin;

    public override void Update(int count, float angle, float distance, Vector3 origin)
    {
        AngularSpeed = HasItems ? MathF.IEEERemainder(angle - LastCommandAngle, 360) * ticksPerSecond : 0;
        LastCommandTime = Clock.Now;
        LastOrigin = origin;
        LastCommandDistance = distance;
        LastCommandAngle = angle;
        base.Update(count, angle, distance, origin);
        if (routine is not { IsDone: false } && HasItems && !lifetime.IsTerminated)
            routine = Game.Context.StartCoroutine(Follow(), lifetime);
    }

    public override void Clear()
    {
        base.Clear();
        routine?.Stop();
    }

    /// <summary>No further than a tick: when the engine stands still, as over a fallen hero, the ring does too.</summary>
    IEnumerator<Wait> Follow()
    {
        while (HasItems)
        {
            Place(LastCommandAngle + MathF.Min(Clock.Now - LastCommandTime, 1f / ticksPerSecond) * AngularSpeed, LastCommandDistance, Origin);
            yield return Wait.Frame;
        }
    }
}

/// <summary>Also keeps the ring round a hero who walks.</summary>
public sealed class SmoothWalkShieldController(
    IPrefabInstanceFactory factory, CircleAbilityEffectReference template, Transform parent, Lifetime lifetime, int ticksPerSecond, WorldToScene worldToScene)
    : SmoothShieldController(factory, template, parent, lifetime, ticksPerSecond, worldToScene)
{
    Transform? centre;

    protected override Vector3 Origin => centre?.Position ?? LastOrigin;

    public void SmoothFollowUpdate(int count, float angle, float distance, Transform origin)
    {
        centre = origin;
        Update(count, angle, distance, origin.Position);
    }
}
