using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Walls;

namespace Kalvo.Engine.Game.Managers;

/// <summary>The corners of the walls, for lines of sight.</summary>
public sealed class WallEntityManager : GameEntityManager
{
    public readonly ITable<WallComponent> Walls;

    public WallEntityManager(GameState state) : base(state)
    {
        Register(out Walls);
    }
}
