using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Obstacles
{
    public struct ObstacleComponent : IComponent
    {
        public int Id;
    }
}

namespace Kalvo.Engine.Game.Components.Loots
{
    public struct LootComponent : IComponent
    {
        public int Id;
        public LootType Type;
        public int Count;
    }

    /// <summary>How long the loot lies before it is collected.</summary>
    public struct LootLifeTicksComponent : IComponent
    {
        public int Ticks;
    }
}

namespace Kalvo.Engine.Game.Components.Spawns
{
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

    /// <summary>Someone to meet who will appear.</summary>
    public struct SpawnNpcComponent : IComponent
    {
        public int Id;
        public int Level;
        public Point2F Position;
        public int TicksToSpawn;
        public PlayerIndex Player;
    }
}

namespace Kalvo.Engine.Game.Components.AttackLines
{
    /// <summary>A line that hurts what it touches.</summary>
    public struct AttackLineComponent : IComponent
    {
        public float Length;
        public float Width;
        public GenerateDamageInfo Damage;
        public int BulletId;
        public int Ticks;
        public int CurrentDelayTicks;
        public int AttackDelayTicks;
        public Point2F Target;
        public ActorType AttackerActor;
        public Point2F StartPosition;
        public Point2F TargetPosition;
    }
}

namespace Kalvo.Engine.Game.Components.TrajectoryLines
{
    /// <summary>One piece of an aim preview.</summary>
    public struct LinePointsComponent : IComponent
    {
        public Point2F From;
        public Point2F To;
        public Point2F Normal;
        public float Angle;
    }

    /// <summary>Whose preview it is and which piece follows.</summary>
    public struct TrajectoryLineComponent : IComponent
    {
        public EntityId Owner;
        public EntityId Next;
        public int TrajectoryLineId;
    }
}

namespace Kalvo.Engine.Game.Components.Walls
{
    /// <summary>The corners of a wall.</summary>
    public struct WallComponent : IComponent
    {
        public Point2F P0;
        public Point2F P1;
        public Point2F P2;
        public Point2F P3;
    }
}
