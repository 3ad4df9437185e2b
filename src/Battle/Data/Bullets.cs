namespace Kalvo.Engine.Descriptions.Bullets;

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
