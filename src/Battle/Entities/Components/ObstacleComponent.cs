using Kalvo.Engine.ECS.Components;

namespace Kalvo.Engine.Game.Components.Obstacles;

public struct ObstacleComponent : IComponent
{
    public int Id;
}
