using System.Numerics;
using Platform;
using Utils;

namespace Game.Worlds.Components;

/// <summary>Offered to templates: throws five ever wider rings of a thing, to try out how drops fall.</summary>
public sealed class LootMock : Component
{
    const int Waves = 5, FirstCount = 3;

    public SceneObject Template { get; init; } = null!;
    public float PreferedDistance { get; init; }
    public float MaxDistanceFactor { get; init; }
    public float Height { get; init; }
    public float RiseSpeed { get; init; } = 1;
    public float DropSpeed { get; init; } = 3;

    public void Drop(Transform thing, Vector3 from, Vector3 to)
    {
        var way = to - from;
        Animate(thing, from, Vector3.Min(Vector3.Normalize(way) * PreferedDistance, way * MaxDistanceFactor) with { Y = Height }, to);
    }

    public void Animate(Transform thing, Vector3 from, Vector3 peak, Vector3 to)
    {
        Log.Write(LogType.Log, $"TO {to:F4}");
        thing.Position = from;
        Motions.Sequence()
            .Then(Motions.Move(thing, peak, Vector3.Distance(from, peak) / RiseSpeed).Ease(Ease.InSine))
            .Then(Motions.Move(thing, to, Vector3.Distance(peak, to) / DropSpeed).Ease(Ease.OutBounce));
    }

    protected override void OnStart() => StartRoutine(DropWaves());

    IEnumerator<Wait> DropWaves()
    {
        yield return Wait.Seconds(1);
        for (var wave = 0; wave < Waves; wave++)
        {
            var count = FirstCount + wave;
            for (var i = 0; i < count; i++)
            {
                var angle = i * (360 / count);
                Log.Write(LogType.Log, $"angleStep {angle}");
                Drop(Scene.Create(Template, Transform).Transform, Vector3.Zero, Polar.PolarOffsetXZDegree(angle, wave + 1));
            }
            yield return Wait.Seconds(2);
        }
    }
}
