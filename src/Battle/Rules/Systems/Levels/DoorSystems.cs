using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Levels;

// The road out of a level: the room stays clear for a while, the door gets ready and says so, the level is finished, the door opens.
// No step is ever undone; an enemy or character that still appears only makes the countdowns wait.

/// <summary>The door gets ready once the room has been clear for long enough.</summary>
public sealed class ReadyToOpenDoorSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var level = gameState.StateData;
        if (level.IsReadyToOpenDoor || !gameState.IsCleared())
            return;
        if (--level.RemainingTickToReadyOpenDoor < 1)
            level.SetReadyToOpenDoor();
    }
}

public sealed class ReadyToOpenDoorOutputSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var level = gameState.StateData;
        if (!level.IsReadyToOpenDoor || level.Flags.IsReadyToOpenOutput())
            return;

        level.SetFlag(StateFlags.ReadyToOpenOutput);
        if (gameState.Output.IsGenerate)
            gameState.Output.Enqueue<ReadyToOpenDoorOutput>();
    }
}

/// <summary>The level is won, and its rewards are told, once no character is left in the cleared room.</summary>
public sealed class FinishSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var level = gameState.StateData;
        if (level.IsFinished || !level.IsReadyToOpenDoor || !gameState.IsCleared())
            return;
        if (gameState.Enemies.Npcs.Count > 0 && !gameState.DescriptionsProvider.Constants.OpenDoorWithNpc)
            return;
        if (--level.RemainingTickToOpenDoor >= 1)
            return;

        level.SetFinish();
        if (!gameState.Output.IsGenerate)
            return;

        var output = gameState.Output.Enqueue<FinishOutput>();
        output.Gold = gameState.Configuration.Modifiers.Coins;
        output.Experience = gameState.Configuration.Modifiers.Experience;
        output.ArmorsId = [.. level.ArmorIds];
        output.WeaponsId = [.. level.WeaponIds];
        output.TotemsId = [.. level.TotemsId];
        output.Pets = [.. level.Pets];
    }
}

/// <summary>Opens the exit of a finished level, unless the client asked to wait.</summary>
public sealed class OpenExitDoorSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var level = gameState.StateData;
        if (!level.IsReadyToOpenDoor || !level.IsFinished || level.Flags.IsWaitToPlayerReadyToExit() || gameState.Physics.IsExitDoorOpened)
            return;

        gameState.Physics.OpenExitDoor();
        if (gameState.Output.IsGenerate)
            gameState.Output.Enqueue<ReadyToExitOutput>();
    }
}
