namespace Kalvo.Engine.Descriptions;

/// <summary>One player of a battle: who it is and what it brings along.</summary>
[Serializable]
public sealed class PlayerDescription
{
    public PlayerIndex PlayerIndex;

    /// <summary>The player's id, by which players are ordered.</summary>
    public UserId UserId;
    public float X;
    public float Y;
    public PlayerAbilities PlayerAbilities;
    public PlayerTalents Talents;
    public int Health;
    public int TotalHealth;
    public int Experience;
    public int Coins;
    public Weapon Weapon;
    public Armor[]? Armors;
    public Totem[]? Totems;
    public Pet[]? Pets;
    public Buddy[]? Buddies;
}

[Serializable]
public struct Weapon
{
    public int Id;
    public int Level;
}

[Serializable]
public struct Armor
{
    public int Id;
    public int Level;
}

[Serializable]
public struct Totem
{
    public int Id;
    public int Level;
}

[Serializable]
public struct Pet
{
    public int Id;
    public int Level;
}

[Serializable]
public struct Buddy
{
    public int Id;
    public int Power;
    public Weapon Weapon;
    public Armor Armor;
    public Totem Totem1;
    public Totem Totem2;
}

[Serializable]
public struct PlayerTalents
{
    public int IncreaseDamage;
    public int IncreaseMaxHp;
    public int DecreaseContactDamage;
    public float DecreaseContactDamagePercent;
    public float IncreaseMainSpecificationPercent;
    public int IncreaseHpRecoveryFromHearts;
    public float IncreaseHpRecoveryFromHeartsPercent;
    public int IncreaseMoreCoins;
    public float IncreaseMoreCoinsPercent;
}
