using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Descriptions.Loots;

namespace Kalvo.Engine.Descriptions.Enemies;

/// <summary>A kind of enemy, boss or non-player character.</summary>
[Serializable]
public sealed class EnemyDescription : IDescription
{
    public int Id;

    /// <summary>How it behaves; absent for enemies that only stand there.</summary>
    public GraphDescription? Graph;
    public EnemyMoveType MoveType;
    public EnemyType Type;

    /// <summary>Radius for the body and for finding paths.</summary>
    public float Size;
    public float ColliderSize;
    public ColliderType ColliderType;
    public MoveAbility MoveAbility;

    /// <summary>Mass when it is knocked back; 0 cannot be moved.</summary>
    public float Weight;

    /// <summary>Players neither aim at it nor damage it.</summary>
    public bool IgnoreToTarget;
    public CallEnemyDescription? CallAfterDeath;
    public CallEnemyDescription? CallDuringGameplay;
    public EnemyLevelDescription[] Levels = null!;
    public bool IgnoreContactDamage;
    public string? Description;
    public EnemyChapter Chapter;
    public NpcType NpcType;
    public NpcDescription? Npc;
    public int NpcInteractionDelayTicks;
    public EnemyKind Kind;
    public string? View;
    public float ViewSize;
    public string? LocalizationKey;
    public bool HideHpBar;

    /// <summary>The values of a level; levels count from 0.</summary>
    public EnemyLevelDescription GetLevel(int level) =>
        Levels is not null && (uint)level < (uint)Levels.Length ? Levels[level] : throw new IndexOutOfRangeException($"Enemy {Id} has no level {level}");
}

[Serializable]
public sealed class EnemyLevelDescription
{
    public int Health;
    public int RangedDamage;
    public int MeleeDamage;
    public int ExplosionDamage;
    public int BulletAfterAttackDamage;
    public int Experience;
    public int Coins;
    public LootDescription[]? Loots;
    public string? Description;
}

[Serializable]
public sealed class CallEnemyDescription
{
    public CallEnemy[]? Enemies;
}

[Serializable]
public sealed class CallEnemy
{
    public int Id;
    public int Level;
}

[Serializable]
public sealed class NpcDescription
{
    public NpcInteractionType NpcInteractionType;
    public bool VerticalCollision;
    public float VerticalCollisionOffset;
}

public enum EnemyType
{
    Tutorial = -6,
    Roulette = -5,
    Demon = -3,
    Dealer = -2,
    Angel = -1,
    Undefined = 0,
    Saw = 1,
    Spikes = 2,
    Bat = 3,
    Flower = 4,
    Dog = 5,
    Rock = 6,
    Tree = 7,
    Kalvo = 8,
    Ball = 9,
    Skeleton = 10,
    Dragon = 11,
    Chest = 12,
    RaidBossFlower = 13,
    RaidBossTree = 14,
    RaidBossDragon = 15,
    Worm = 20,
    Spider = 21,
    Snake = 22,
    Prince = 23,
    Cactus = 24,
    Croc = 25,
    Crystal = 26,
    FireHead = 30,
    Hound = 31,
    WalkFlowr = 32,
    Wizzard = 33,
    Mummy = 34,
    Crossbow = 40,
    Eye = 41,
    Mage = 42,
    PurpleHead = 43,
    SwordMan = 44,
    Spears = 45,
    ShootingWall = 46,
}

[Flags]
public enum EnemyKind { Melee = 1, Range = 2, Ground = 4, Fly = 8 }

public enum EnemyMoveType { None = 0, Walk = 1, Jump = 2 }

public enum NpcType { Enemy = 0, Npc = 1, Boss = 2 }

public enum NpcInteractionType { WaitReadyDoorOpen = 0, AnyTime = 1 }

public enum ColliderType { Circle = 0, Square = 1 }

public static class EnemyTypeEx
{
    /// <summary>Its body reports contacts and pushes nothing.</summary>
    public static bool IsSensor(this EnemyType type) => type
        is EnemyType.Roulette or EnemyType.Demon or EnemyType.Dealer or EnemyType.Angel
        or EnemyType.Saw or EnemyType.Spikes or EnemyType.Spears;

    /// <summary>Its placements in a level carry a record of parameters.</summary>
    public static bool IsHasParameters(this EnemyType type) => type is EnemyType.Saw or EnemyType.Spears or EnemyType.ShootingWall;

    /// <summary>Its parameters are the range it moves along.</summary>
    public static bool IsMoveRange(this EnemyType type) => type == EnemyType.Saw;
}
