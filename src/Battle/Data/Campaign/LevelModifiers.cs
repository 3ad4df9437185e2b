namespace Kalvo.Engine.Descriptions;

/// <summary>What chapter, mission and step change about a level.</summary>
[Serializable]
public struct LevelModifiers
{
    /// <summary>Level of the enemies, counting from 0.</summary>
    public int EnemyLevel;
    public float IncreaseEnemyDamagePercent;
    public float IncreaseEnemyHpPercent;
    public int IncreaseEnemyDamage;
    public int IncreaseEnemyHp;

    /// <summary>No character appears after the boss.</summary>
    public bool DoNotSpawnNpc;
    public bool SpawnDemon;
    public float ExperiencePercent;
    public float CoinsPercent;

    /// <summary>The level's reward, with <see cref="Experience"/>.</summary>
    public int Coins;
    public int Experience;

    /// <summary>Shared out over the enemies of the level: each one drops a heart with this chance divided by their number.</summary>
    public float DropHeartChance;
    public bool IsCanExitWithoutEnterDoor;

    public readonly LevelModifiers Clone() => this;
}
