using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Spawns;

namespace Kalvo.Engine.Game.Managers;

/// <summary>The enemies and characters that are yet to appear, and when.</summary>
public sealed class SpawnEntityManager : GameEntityManager
{
    public readonly ITable<SpawnEnemyComponent> Enemies;
    public readonly ITable<SpawnNpcComponent> Nps;

    public SpawnEntityManager(GameState state) : base(state)
    {
        Register(out Enemies);
        Register(out Nps);
    }
}
