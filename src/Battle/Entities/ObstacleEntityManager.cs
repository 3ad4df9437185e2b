using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Obstacles;

namespace Kalvo.Engine.Game.Managers;

/// <summary>Walls and water.</summary>
public sealed class ObstacleEntityManager : GameEntityManager
{
    public readonly ITable<ObstacleComponent> Obstacles;
    public readonly ITable<ActorTypeComponent> ActorTypes;
    public readonly ITable<PositionComponent> Positions;
    public readonly ITable<PhysicComponent> Physics;

    public ObstacleEntityManager(GameState state) : base(state)
    {
        Register(out Obstacles);
        Register(out ActorTypes);
        Register(out Positions);
        Register(out Physics, new PhysicComponentHook(state));
    }
}
