using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Inputs;

/// <summary>Builds the level. The engine gives it to itself, for tick 1.</summary>
public sealed class StartInput : Input;

/// <summary>Moves a hero for one tick; a moving hero needs one for each.</summary>
[Serializable]
public sealed class MoveInput : Input
{
    /// <summary>In degrees, from +X toward +Y.</summary>
    public float Direction;
    public PlayerIndex PlayerIndex;
}

/// <summary>A hero begins to move and so stops attacking.</summary>
[Serializable]
public sealed class StartMoveInput : Input
{
    public int PlayerIndex;
}

/// <summary>A hero stands still and attacks again.</summary>
[Serializable]
public sealed class StopMoveInput : Input
{
    public int PlayerIndex;
}

[Serializable]
public sealed class StopAttackInput : Input
{
    public int PlayerIndex;
}

/// <summary>Gives a hero one more of each ability in the set.</summary>
[Serializable]
public sealed class AddPassiveAbilityInput : Input
{
    public PlayerPassiveAbility Ability;
    public PlayerIndex PlayerIndex;
}

/// <summary>Takes one of each ability in the set from a hero.</summary>
[Serializable]
public sealed class RemovePassiveAbilityInput : Input
{
    public PlayerPassiveAbility Ability;
    public PlayerIndex PlayerIndex;
}

/// <summary>Burns, poisons or freezes all enemies that can be aimed at.</summary>
[Serializable]
public sealed class EffectToAllEnemiesInput : Input
{
    public DamageAbility Ability;
    public int Ticks;
    public int Damage;
}

/// <summary>For developers.</summary>
[Serializable]
public sealed class DebugActionInput : Input
{
    public enum DebugAction
    {
        DieAll = 1,
        ImmortalEnemy = 2,
        ImmortalPlayer = 3,
        DisableEnemyBehaviour = 4,
        RestorePlayerHealth = 5,
        Snapshot = 6,
        MovePlayerToExit = 7,
        DamageToPlayer100 = 8,
    }

    public DebugAction Action;
}

/// <summary>Brings a dead hero back where he died, with full health and all his perks.</summary>
[Serializable]
public sealed class PlayerReviveInput : Input
{
    public PlayerIndex PlayerIndex;
}

[Serializable]
public sealed class PlayerHealthInput : Input
{
    public PlayerIndex PlayerIndex;
    public int Health;

    /// <summary>Not below <see cref="Health"/>.</summary>
    public int TotalHealth;
}

/// <summary>Drops a weapon in front of the exit door.</summary>
public sealed class AddWeaponInput : Input
{
    public int Id;
}

/// <summary>Keeps the exit door shut until a <see cref="PlayerReadyToExitInput"/>.</summary>
[Serializable]
public sealed class WaitToPlayerReadyToExitInput : Input;

[Serializable]
public sealed class PlayerReadyToExitInput : Input;

/// <summary>The level may be left without walking through the door.</summary>
public sealed class PlayerCanExitWithoutEnterDoorInput : Input;

/// <summary>Answers the question whether a character shall appear after the boss.</summary>
public sealed class SpawnNpcAfterBossInput : Input
{
    public bool Spawn;
}

/// <summary>Does nothing; recorded battles may hold it.</summary>
[Serializable]
public sealed class EnemySpawnInput : Input
{
    public int Id;
    public int Count;
    public Point2 Position;
    public string? UserId;
}
