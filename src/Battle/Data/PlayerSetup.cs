using Kalvo.Engine.ECS.Entities;

namespace Kalvo.Engine.Descriptions;

/// <summary>One player of a battle: who it is and what it brings along.</summary>
[Serializable]
public sealed class PlayerDescription
{
    public PlayerIndex PlayerIndex;

    /// <summary>Players are ordered by it.</summary>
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

/// <summary>The number of a player in the battle.</summary>
[Serializable]
public struct PlayerIndex(int index) : IEquatable<PlayerIndex>
{
    public static readonly PlayerIndex Zero;

    public int Index = index;

    public static implicit operator PlayerIndex(int index) => new(index);

    public static bool operator ==(PlayerIndex a, PlayerIndex b) => a.Index == b.Index;
    public static bool operator !=(PlayerIndex a, PlayerIndex b) => a.Index != b.Index;

    public readonly bool Equals(PlayerIndex other) => Index == other.Index;
    public override readonly bool Equals(object? other) => other is PlayerIndex index && Index == index.Index;
    public override readonly int GetHashCode() => Index;
    public override readonly string ToString() => Index.ToString();
}

/// <summary>The account of a player.</summary>
[Serializable]
public struct UserId(string? id) : IEquatable<UserId>, IComparable<UserId>
{
    public string? Id = id;

    public static bool operator ==(UserId a, UserId b) => a.Equals(b);
    public static bool operator !=(UserId a, UserId b) => !a.Equals(b);

    public readonly bool Equals(UserId other) => string.Equals(Id, other.Id, StringComparison.Ordinal);
    public override readonly bool Equals(object? other) => other is UserId id && Equals(id);
    public override readonly int GetHashCode() => Id?.GetHashCode() ?? 0;
    public readonly int CompareTo(UserId other) => string.CompareOrdinal(Id, other.Id);
    public override readonly string ToString() => Id ?? "";
}

/// <summary>The number by which outputs and views name an entity.</summary>
[Serializable]
public struct UniqueId(int id) : IEquatable<UniqueId>
{
    public static readonly UniqueId Zero;

    public int Id = id;

    public static implicit operator UniqueId(EntityId entity) => new(entity.Id);

    public static bool operator ==(UniqueId a, UniqueId b) => a.Id == b.Id;
    public static bool operator !=(UniqueId a, UniqueId b) => a.Id != b.Id;

    public readonly bool Equals(UniqueId other) => Id == other.Id;
    public override readonly bool Equals(object? other) => other is UniqueId id && Id == id.Id;
    public override readonly int GetHashCode() => Id;
    public override readonly string ToString() => Id.ToString();
}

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

    /// <summary>Nobody turns up after the boss.</summary>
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
