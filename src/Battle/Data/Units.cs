namespace Kalvo.Engine.Descriptions
{
    /// <summary>One entry of the drop table of a chapter's step.</summary>
    [Serializable]
    public sealed class DropDescription
    {
        public LootType LootType;
        public float Chance;
        public int Count;
    }
}

namespace Kalvo.Engine.Descriptions.Obstacles
{
    [Serializable]
    public sealed class ObstacleDescription
    {
        public int Id;
        public ObstacleType Type;
    }
}

namespace Kalvo.Engine.Descriptions.Loots
{
    [Serializable]
    public sealed class LootDescription : IDescription
    {
        public int Id;
        public LootType Type;
        public int Count;
    }
}

namespace Kalvo.Engine.Descriptions.Bullets
{
    /// <summary>A kind of projectile.</summary>
    [Serializable]
    public sealed class BulletDescription : IDescription
    {
        public int Id;
        public BulletType Type;
        public float MoveDistancePerSecond;

        /// <summary>Radius of the splash.</summary>
        public float DamageRadius;

        /// <summary>Radius of the body.</summary>
        public float Radius;
        public float Weight;
        public string? Description;
        public int DamageDuration;
        public int DamageInterval;
        public BulletCollisionType CollisionType;
        public string? View;
    }

    public enum BulletType { Target = 0, Splash = 1, Bullet = 2, Line = 3, Sinusoid = 4 }

    [Flags]
    public enum BulletCollisionType
    {
        Default = 0,
        NoPlayerCollision = 1,
        NoEnemyCollision = 2,
        NoPlayerShieldCollision = 4,
        NoPetCollision = 8,
        NoBuddyCollision = 16,
    }
}

namespace Kalvo.Engine.Descriptions.PointAttacks
{
    /// <summary>A marker on the point where an attack will strike; only its view matters.</summary>
    [Serializable]
    public sealed class PointAttackDescription
    {
        public int Id;
        public string? Description;
        public string? View;
    }
}

namespace Kalvo.Engine.Descriptions.TrajectoryLines
{
    /// <summary>The line along which an enemy aims; only its view matters.</summary>
    [Serializable]
    public sealed class TrajectoryLineDescription
    {
        public int Id;
        public string? Description;
        public string? View;
    }
}
