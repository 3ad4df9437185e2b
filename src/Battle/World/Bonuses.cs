using Kalvo.Engine.Descriptions;

namespace Kalvo.Engine.Game.Objects;

/// <summary>What a hero or a buddy adds to its attacks.</summary>
public struct AttackInfo
{
    public int IncreaseDamage;
    public float IncreaseCriticalDamageChancePercent;
    public float IncreaseCriticalDamagePercent;
    public float IncreaseDamagePercent;
    public int IncreaseDamageToMelee;
    public int IncreaseDamageToFly;
    public int IncreaseDamageToGround;
    public int IncreaseDamageToRanged;
    public float IncreaseAttackSpeedPercent;
}

/// <summary>What keeps damage from a hero.</summary>
public struct DefenseInfo
{
    public float DecreaseDamageFromCollisionPercent;
    public float DecreaseDamageFromCollision;
    public float DecreaseDamageFromProjectilesPercent;
    public float DecreaseDamagePercent;
    public float DodgeRarityPercent;
}

/// <summary>What a hero's equipment adds to health and rewards.</summary>
public struct PlayerInfo
{
    public ArmorAbilities Abilities;
    public int IncreaseMaxHp;
    public float IncreaseMaxHpPercent;
    public int IncreaseHpRecoveryFromHearts;
    public float IncreaseHpRecoveryFromHeartsPercent;
    public int IncreaseMoreCoins;
    public float IncreaseMoreCoinsPercent;
    public int TotalHealth;
}
