using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.TrajectoryLines;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Systems;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Managers;

/// <summary>The lines by which enemies show where they aim.</summary>
public sealed class TrajectoryLineEntityManager : GameEntityManager
{
    public readonly ITable<LinePointsComponent> LinePoints;
    public readonly ITable<TrajectoryLineComponent> TrajectoryLines;

    public TrajectoryLineEntityManager(GameState state) : base(state)
    {
        Register(out LinePoints);
        Register(out TrajectoryLines);
    }

    public EntityId AddLine(EntityId owner, Point2F from, Point2F to, Point2F normal, float angle, bool sendToOutput, int trajectoryLineId)
    {
        var line = GameState.CreateEntity<TrajectoryLineEntityManager>();
        LinePoints[line] = new LinePointsComponent { From = from, To = to, Normal = normal, Angle = angle };
        TrajectoryLines[line] = new TrajectoryLineComponent { Owner = owner, TrajectoryLineId = trajectoryLineId };
        if (sendToOutput)
            Report(line);
        return line;
    }

    /// <summary>Tells which line follows this one.</summary>
    public void SetNext(EntityId line, EntityId next)
    {
        TrajectoryLines.TryGet(line, out var component);
        component.Next = next;
        TrajectoryLines[line] = component;
    }

    public void Update(EntityId line, Point2F from, Point2F to, Point2F normal, bool sendToOutput)
    {
        LinePoints.TryGet(line, out var points);
        points.From = from;
        points.To = to;
        points.Normal = normal;
        LinePoints[line] = points;
        if (sendToOutput)
            Report(line);
    }

    public void Delete(EntityId line) => GameState.Remove(line);

    void Report(EntityId line)
    {
        if (!GameState.Output.IsGenerate)
            return;

        var points = LinePoints[line];
        var component = TrajectoryLines[line];
        var output = GameState.Output.Enqueue<TrajectoryLineOutput>();
        output.From = points.From;
        output.To = points.To;
        output.UniqueId = line;
        output.Owner = component.Owner;
        output.TrajectoryLineId = component.TrajectoryLineId;
    }
}
