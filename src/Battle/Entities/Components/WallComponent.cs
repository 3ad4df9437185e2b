using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Walls;

/// <summary>The corners of a wall.</summary>
public struct WallComponent : IComponent
{
    public Point2F P0;
    public Point2F P1;
    public Point2F P2;
    public Point2F P3;
}
