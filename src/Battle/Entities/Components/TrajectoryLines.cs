using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.TrajectoryLines;

/// <summary>One piece of an aim preview.</summary>
public struct LinePointsComponent : IComponent
{
    public Point2F From;
    public Point2F To;
    public Point2F Normal;
    public float Angle;
}

/// <summary>The enemy whose preview it is, and the piece that follows.</summary>
public struct TrajectoryLineComponent : IComponent
{
    public EntityId Owner;
    public EntityId Next;
    public int TrajectoryLineId;
}
