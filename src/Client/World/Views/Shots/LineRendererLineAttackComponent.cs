using System.Numerics;
using Kalvo.Engine.Game.Objects;
using Platform;
using Platform.Effects;

namespace Game.Worlds.Components;

/// <summary>A beam: hidden for its delay, at full width for as long as it hurts, and then thinner and thinner until it has burnt out.</summary>
public sealed class LineRendererLineAttackComponent : LineAttackComponent, IRehearsed
{
    /// <summary>The value of a line's material that runs from 0 to 1.</summary>
    const string TimeParameterName = "Time";

    Vector3 target;
    float prewarmTime, burnt;
    bool isFading;

    /// <summary>Its lines run from its own place to its end.</summary>
    public Effect Beam { get; init; } = null!;

    public Line[] Lines { get; init; } = [];

    /// <summary>The beam begins so far in front of the attacker's middle.</summary>
    public float StartPointOffset { get; init; }

    public override float Duration => base.Duration + prewarmTime;

    public override void Set(float width, float length, Point2F target, float delay, WorldToScene worldToScene)
    {
        this.target = target.ToScene(worldToScene);
        prewarmTime = delay;
        StartRoutine(Burn());
    }

    public override void FadeOut()
    {
        base.FadeOut();
        KillParticles();
        isFading = true;
    }

    public override void Reset()
    {
        base.Reset();
        burnt = 0;
        isFading = false;
        StopRoutines();
        Beam.Object.Active = false;
    }

    void IRehearsed.Rehearse() => Beam.Object.Active = true;

    IEnumerator<Wait> Burn()
    {
        if (prewarmTime > 0)
            yield return Wait.Seconds(prewarmTime);
        while (true)
        {
            Aim();
            if (isFading)
                burnt = MathF.Min(burnt + Clock.FrameTime / DeathDuration, 1);
            foreach (var line in Lines)
                line.Material.Set(TimeParameterName, MathF.Sqrt(burnt));
            Beam.Object.Active = true;
            yield return Wait.Frame;
        }
    }

    void Aim()
    {
        var start = Transform.Position with { Y = 0 };
        var length = Vector3.Distance(start, target);
        Beam.Transform.Position = length <= StartPointOffset ? target : Vector3.Lerp(start, target, StartPointOffset / length);
        Beam.End = target;
    }
}
