using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;

namespace Kalvo.Engine.Outputs;

/// <summary>The run was restarted or rewound: everything shown so far is void.</summary>
public sealed class StartOverOutput : Output
{
    public override void Reset() { }
}

/// <summary>The exit door is about to open.</summary>
public sealed class ReadyToOpenDoorOutput : Output
{
    public override void Reset() { }
}

/// <summary>The exit door has opened.</summary>
public sealed class ReadyToExitOutput : Output
{
    public override void Reset() { }
}

/// <summary>The level is won: its rewards and the equipment that was found.</summary>
public sealed class FinishOutput : Output
{
    public int Gold;
    public int Experience;
    public int[]? ArmorsId;
    public int[]? WeaponsId;
    public int[]? TotemsId;
    public int[]? Pets;

    public override void Reset()
    {
        Gold = default;
        Experience = default;
        ArmorsId = default;
        WeaponsId = default;
        TotemsId = default;
        Pets = default;
    }
}

/// <summary>The engine has exited. Only a success carries rewards.</summary>
public sealed class ExitOutput : Output
{
    public ExitReason Reason;
    public int Gold;
    public int Experience;
    public int[]? ArmorsId;
    public int[]? WeaponsId;
    public int[]? TotemsId;
    public int[]? MaterialsId;
    public int[]? Pets;

    public override void Reset()
    {
        Reason = default;
        Gold = default;
        Experience = default;
        ArmorsId = default;
        WeaponsId = default;
        TotemsId = default;
        MaterialsId = default;
        Pets = default;
    }
}

/// <summary>The engine asks whether a character shall appear after the boss; a SpawnNpcAfterBossInput answers.</summary>
public sealed class NeedToSpawnNpcAfterBossOutput : Output
{
    public override void Reset() { }
}

/// <summary>A character of this type will appear shortly.</summary>
public sealed class NpcWillSpawnedOutput : Output
{
    public EnemyType EnemyType;

    public override void Reset() => EnemyType = default;
}

/// <summary>A player has reached a character.</summary>
public sealed class NpcInteractionOutput : Output
{
    public UniqueId Npc;
    public PlayerIndex PlayerIndex;
    public EnemyType EnemyType;

    public override void Reset()
    {
        Npc = default;
        PlayerIndex = default;
        EnemyType = default;
    }
}
