using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Spawns;

/// <summary>An enemy that will appear.</summary>
public struct SpawnEnemyComponent : IComponent
{
    public int Id;
    public int Level;
    public Point2F Position;
    public int TicksToSpawn;
    public EntityId Parent;
    public bool WaveSpawn;
    public int ObjectId;
}

/// <summary>A character to talk to, who will appear.</summary>
public struct SpawnNpcComponent : IComponent
{
    public int Id;
    public int Level;
    public Point2F Position;
    public int TicksToSpawn;
    public PlayerIndex Player;
}
