using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game;

/// <summary>
/// Where the rules report what happens. They test <see cref="IsGenerate"/> before every report: a run without outputs
/// computes the same battle and stays silent.
/// </summary>
public sealed class GameOutput(EngineContext context)
{
    public bool IsGenerate { get; set; } = context.Environment.IsGenerateOutputs();

    /// <summary>An empty output of the present tick, already queued: fill it at once and don't keep it.</summary>
    public T Enqueue<T>() where T : Output, new() => context.Output.Enqueue<T>(context.State.Tick);

    // Reports that many rules make. These methods test IsGenerate themselves.

    internal void ReportShot(Point2F from, Point2F to)
    {
        if (!IsGenerate)
            return;

        var output = Enqueue<BulletTargetOutput>();
        (output.From, output.To) = (from, to);
    }

    internal void ReportHealth(EntityId entity, int current, int total)
    {
        if (!IsGenerate)
            return;

        var output = Enqueue<HealthOutput>();
        output.UniqueId = entity;
        output.Current = current;
        output.Total = total;
    }
}
