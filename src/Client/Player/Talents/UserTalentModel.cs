using Kalvo.Engine.Descriptions.Talents;

namespace Game;

/// <summary>A talent that the player has. Levels count from 1.</summary>
public sealed class TalentData
{
    /// <summary>The number of <see cref="Type"/>.</summary>
    public int Id;

    public TalentType Type;
    public int Level;
    public int LevelMax;

    public TalentData() { }

    public TalentData(int id, int level = 0, int levelMax = 0) : this((TalentType)id, level, levelMax) { }

    public TalentData(TalentType type, int level, int levelMax)
    {
        Id = (int)type;
        Type = type;
        Level = level;
        LevelMax = levelMax;
    }

    public bool IsMaxed => Level == LevelMax;

    public override string ToString() => $"Id: {Id}, Type: {Type}, Level: {Level}, LevelMax: {LevelMax}";
}

public sealed class UserTalentModel : ArrayPersistantModel<TalentData>
{
    public override string PersistanceName => nameof(UserTalentModel);

    public TalentData[] Talents
    {
        get => Values;
        set => Values = value;
    }
}
