using System.Numerics;
using Kalvo.Engine.Game.Objects;
using Platform;
using Platform.Effects;

namespace Game.Worlds.Components;

/// <summary>A beam: hidden for its delay, then at full width, and thinner and thinner until it has burnt out.</summary>
public sealed class LineRendererLineAttackComponent : LineAttackComponent
{
    /// <summary>The value of a line's material that runs from 0 to 1.</summary>
    const string TimeParameterName = "Time";

    Vector3 target;
    float prewarmTime;

    /// <summary>Its lines run from its own place to its end.</summary>
    public Effect Beam { get; init; } = null!;

    public Line[] Lines { get; init; } = [];
    public float VfxTime { get; init; } = 1;

    /// <summary>The beam begins so far in front of the attacker's middle.</summary>
    public float StartPointOffset { get; init; }

    public override float Duration => VfxTime + prewarmTime;

    public override void Set(float width, float length, Point2F target, float delay, WorldToScene worldToScene)
    {
        this.target = target.ToScene(worldToScene);
        prewarmTime = delay;
        StartRoutine(Burn());
    }

    public override void Reset()
    {
        base.Reset();
        StopRoutines();
        Beam.Object.Active = false;
    }

    IEnumerator<Wait> Burn()
    {
        if (prewarmTime > 0) yield return Wait.Seconds(prewarmTime);
        for (var time = 0f; ; time += Clock.FrameTime)
        {
            Aim();
            foreach (var line in Lines) line.Material.Set(TimeParameterName, MathF.Min(time / VfxTime, 1));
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
