using Kalvo.Engine.Utils;

namespace Kalvo.Engine.Descriptions.Levels;

/// <summary>The layout of one level.</summary>
[Serializable]
public sealed class LevelDescription : IDescription
{
    public LevelSizeDescription Size = null!;

    /// <summary>The enemies that stand there from the start.</summary>
    public LevelEnemyDescription[]? Enemies;
    public EnemyWaveDescription[]? Waves;
    public LevelObstacleDescription[]? Obstacles;
    public LevelDescriptionExtra? Extra;

    public LevelDescription Clone() => DeepClone.Clone(this);
}

[Serializable]
public sealed class LevelSizeDescription
{
    public int X;
    public int Y;
}

/// <summary>An enemy placed in a level.</summary>
[Serializable]
public sealed class LevelEnemyDescription
{
    public int ObjectId;
    public int Id;
    public int Level;
    public float X;
    public float Y;
    public MoveRangeDescription? MoveRange;

    /// <summary>JSON of the record that saws, spears and shooting walls take.</summary>
    public string? Params;
    public LevelEnemyExtraDescription? Extra;

    /// <summary>The parsed <see cref="Params"/>; made anew for each run, never stored.</summary>
    [NonSerialized] public object? ParamsObject;

    public LevelEnemyDescription Copy() => DeepClone.Clone(this);

    /// <summary>Copies the movement and the parameters of another placement, but neither the enemy nor its place.</summary>
    public void CopyDataFrom(LevelEnemyDescription source)
    {
        var copy = source.Copy();
        MoveRange = copy.MoveRange;
        Params = copy.Params;
        Extra = copy.Extra;
    }
}

[Serializable]
public sealed class EnemyWaveDescription
{
    public LevelEnemyDescription[]? Enemies;
    public int SpawnDelay;

    /// <summary>The wave comes, with its own delay, when the timer before it has run out. An empty room brings any wave, with the common delay.</summary>
    public bool SpawnByTimer;
}

[Serializable]
public sealed class LevelObstacleDescription
{
    public int ObjectId;
    public int Id;
    public int X;
    public int Y;

    public LevelObstacleDescription Copy() => (LevelObstacleDescription)MemberwiseClone();
}

[Serializable]
public sealed class LevelDescriptionExtra
{
    public string? Tag;
    public bool DoNotSpawnNpcAfterBoss;
    public bool CanDamageOnEnemiesEmpty;
}

/// <summary>The stretch along which an enemy moves, to both sides of where it stands.</summary>
[Serializable]
public sealed class MoveRangeDescription
{
    public Orientation Orientation;
    public float From;
    public float To;

    public MoveRangeDescription Clone() => (MoveRangeDescription)MemberwiseClone();
}

[Serializable]
public sealed class LevelEnemyExtraDescription
{
    public LevelEnemyLootDescription[]? Loots = [];
}

[Serializable]
public sealed class LevelEnemyLootDescription
{
    public LootType Type;
    public int Id;
    public int Count;
}
