namespace Kalvo.Engine.Descriptions.Talents;

public enum TalentType { Damage = 0, MaxHp = 1, HpRecovery = 2, CollisionDamage = 3, UpRecovery = 4, MainSpecification = 5, Coins = 6 }

[Serializable]
public sealed class TalentDescription
{
    public TalentType Type;
    public TalentLevelDescription[] Levels = null!;
    public string? Description;

    /// <summary>The values of a level. Talent levels count from 1; any other number gives an empty record.</summary>
    public TalentLevelDescription GetLevel(int level) => level >= 1 && level <= Levels.Length ? Levels[level - 1] : new TalentLevelDescription();
}

[Serializable]
public sealed class TalentLevelDescription
{
    public int Value;
    public float Percent;
}
