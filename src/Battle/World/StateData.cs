namespace Kalvo.Engine.Game.Objects;

[Flags]
public enum StateFlags
{
    /// <summary>The level is cleared and its door may open.</summary>
    ReadyToOpen = 1,
    ReadyToOpenOutput = 2,
    IsFinished = 4,

    /// <summary>It is decided whether a character appears after the boss.</summary>
    NpcAfterBossGenerated = 8,

    /// <summary>The door stays shut until the player is ready.</summary>
    WaitToPlayerReadyToExit = 16,
    CanExitWithoutEnterDoor = 32,

    /// <summary>The client was asked whether a character shall appear after the boss.</summary>
    NeedToSpawnNpcAfterBossRequested = 64,
}

public static class StateFlagEx
{
    public static bool IsReadyToOpen(this StateFlags flags) => (flags & StateFlags.ReadyToOpen) != 0;

    public static bool IsReadyToOpenOutput(this StateFlags flags) => (flags & StateFlags.ReadyToOpenOutput) != 0;

    public static bool IsIsFinished(this StateFlags flags) => (flags & StateFlags.IsFinished) != 0;

    public static bool IsNpcAfterBossGenerated(this StateFlags flags) => (flags & StateFlags.NpcAfterBossGenerated) != 0;

    public static bool IsNeedToSpawnNpcAfterBossRequested(this StateFlags flags) => (flags & StateFlags.NeedToSpawnNpcAfterBossRequested) != 0;

    public static bool IsWaitToPlayerReadyToExit(this StateFlags flags) => (flags & StateFlags.WaitToPlayerReadyToExit) != 0;

    public static bool IsCanExitWithoutEnterDoor(this StateFlags flags) => (flags & StateFlags.CanExitWithoutEnterDoor) != 0;
}

/// <summary>How far a level has come, and what was picked up in it.</summary>
public sealed class StateData
{
    public StateFlags Flags;
    public readonly List<int> ArmorIds = [];
    public readonly List<int> WeaponIds = [];
    public readonly List<int> TotemsId = [];
    public readonly List<int> Pets = [];

    /// <summary>How many enemies the level places that must be fought.</summary>
    public int CombatEnemies;

    // Each runs down, tick by tick, while its condition holds.
    public int RemainingTickToOpenDoor = 30;
    public int RemainingTickToReadyOpenDoor = 30;
    public int RemainingTickToExitWithoutEnterDoor = 60;

    public bool IsReadyToOpenDoor => Flags.IsReadyToOpen();

    public bool IsFinished => Flags.IsIsFinished();

    public void SetFlag(StateFlags flag) => Flags |= flag;

    public void SetFinish() => SetFlag(StateFlags.IsFinished);

    public void SetIsNpcAfterBossGenerated() => SetFlag(StateFlags.NpcAfterBossGenerated);

    public void SetNeedToSpawnNpcAfterBossRequested() => SetFlag(StateFlags.NeedToSpawnNpcAfterBossRequested);

    public void SetReadyToOpenDoor() => SetFlag(StateFlags.ReadyToOpen);

    public void SetCanExitWithoutEnterDoor() => SetFlag(StateFlags.CanExitWithoutEnterDoor);

    /// <summary>Lifts <see cref="StateFlags.WaitToPlayerReadyToExit"/>, the only flag that is ever cleared.</summary>
    public void SetPlayerReadyToExit() => Flags &= ~StateFlags.WaitToPlayerReadyToExit;

    internal void AddTo(StateHash hash)
    {
        hash.Add((int)Flags);
        hash.Add(ArmorIds);
        hash.Add(WeaponIds);
        hash.Add(TotemsId);
        hash.Add(Pets);
        hash.Add(RemainingTickToOpenDoor);
        hash.Add(RemainingTickToReadyOpenDoor);
        hash.Add(RemainingTickToExitWithoutEnterDoor);
    }
}
