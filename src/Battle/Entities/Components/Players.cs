using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Players;

public struct PlayerComponent : IComponent
{
    public PlayerIndex PlayerIndex;
    public UserId UserId;
    public int Experience;
}

/// <summary>The step that the player's input asks for; absent while the hero stands.</summary>
public struct MoveIntentComponent : IComponent
{
    public float Direction;
    public Point2F MoveTo;
}

/// <summary>The hero doesn't attack.</summary>
public struct PlayerStopAttackComponent : IComponent;

public struct PlayerAbilitiesComponent : IComponent
{
    public PlayerAbilities Abilities;
    public ArmorAbilities ArmorAbilities;

    public readonly PlayerPassiveAbility Contains(PlayerPassiveAbility ability) => Abilities.Contains(ability);
    public readonly byte Count(PlayerPassiveAbility ability) => Abilities.Count(ability);
    public readonly bool TryGetCount(PlayerPassiveAbility ability, out byte count) => Abilities.TryGetCount(ability, out count);
    public void AddAbilities(PlayerPassiveAbility ability) => Abilities.AddAbilities(ability);
    public void RemoveAbilities(PlayerPassiveAbility ability) => Abilities.RemoveAbilities(ability);
}

public struct PlayerAttackComponent : IComponent
{
    public int TicksToAttack;
}

public struct WeaponComponent : IComponent
{
    public Weapon Weapon;
}

public struct PlayerExperienceComponent : IComponent
{
    public int Experience;
}

public struct PlayerCoinsComponent : IComponent
{
    public int Coins;
}

/// <summary>How long touching enemies can't hurt the hero again.</summary>
public struct PlayerMeleeContactDamageCoolDownComponent : IComponent
{
    public int Ticks;
}

/// <summary>What is left of the protection after a revival.</summary>
public struct PlayerReviveComponent : IComponent
{
    public int Ticks;
}

public enum MultishootType { Bullet = 0, Line = 1 }

/// <summary>
/// An attack to be repeated <see cref="Count"/> more times, first when <see cref="Ticks"/> has run down, then every <see cref="TotalTicks"/>.
/// Heroes, enemies, pets and buddies have it.
/// </summary>
public struct MultishootComponent : IComponent
{
    public BulletDef Definition;
    public WeaponAbility Ability;
    public BulletAfterDeath AfterDeathAbility;
    public AttackLineEntityManager.AttackLineDefinition LineDefinition;
    public MultishootType Type;
    public int Ticks;
    public int Count;
    public int TotalTicks;
}

/// <summary>Phases without and with immortality, by turns.</summary>
public struct ImmortalStarComponent : IComponent
{
    public float ImmortalSeconds;
    public float ImmortalSecondsLeft;
    public float VulnerabilitySeconds;
    public float VulnerabilitySecondsLeft;
    public bool IsImmortal;
}

public struct ImmortalOnStartComponent : IComponent
{
    public int TicksLeft;
}

public struct ImmortalAfterDamageComponent : IComponent
{
    public int TicksLeft;
}

/// <summary>How long the hero can't be hit again.</summary>
public struct RemainingTickToDamageComponent : IComponent
{
    public int Tick;
}

/// <summary>All damage that the hero took in this battle.</summary>
public struct ReceivedDamageComponent : IComponent
{
    public int Damage;
}

public struct PlayerAttackInfoComponent : IComponent
{
    public AttackInfo AttackInfo;
}

public struct PlayerDefenseInfoComponent : IComponent
{
    public DefenseInfo DefenseInfo;
}

public struct PlayerPlayerInfoComponent : IComponent
{
    public PlayerInfo PlayerInfo;
}

/// <summary>The time in which a further hit is weakened, and the hit it is measured by.</summary>
public struct PlayerDamageDecreaseComponent : IComponent
{
    public int CooldownTicks;
    public int TicksLeft;
    public int Damage;
}

/// <summary>The rescue from a deadly hit is used up until the ticks have run down.</summary>
public struct PlayerLastChanceComponent : IComponent
{
    public int CooldownTicks;
    public int TicksLeft;
}

public struct IncreaseDamageAfterAttackComponent : IComponent
{
    public int TicksLeft;
}

public struct IncreaseCritAfterAttackComponent : IComponent
{
    public int TicksLeft;
}

public struct IncreaseAttackSpeedOnStartComponent : IComponent
{
    public int TicksLeft;
}
