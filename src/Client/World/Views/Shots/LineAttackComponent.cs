using Kalvo.Engine.Game.Objects;

namespace Game.Worlds.Components;

/// <summary>A beam or a strip from an attacker towards a point.</summary>
public abstract class LineAttackComponent : LevelActorComponent
{
    /// <summary>How long it stays after the engine has ended the attack.</summary>
    public float DeathDuration { get; init; } = 0.3f;

    public override float Duration => 1;

    /// <param name="delay">Seconds until it strikes.</param>
    public abstract void Set(float width, float length, Point2F target, float delay, WorldToScene worldToScene);

    /// <summary>The engine has ended the attack.</summary>
    public virtual void FadeOut() => Dispose(DeathDuration);

    public void DisposeWhenComplete() => Dispose(Duration);

    public void DestroyComponent() => Dispose();
}
