using Kalvo.Engine.Commands;

namespace Kalvo.Engine;

public interface IEngineCommandsProvider
{
    EngineInputCommand? GetCommand(Type inputType);
}

/// <summary>The command of each type of input.</summary>
public sealed class EngineCommandsProvider : IEngineCommandsProvider
{
    readonly Dictionary<Type, EngineInputCommand> commands = new EngineInputCommand[]
    {
        new EngineStartCommand(),
        new EngineMoveCommand(),
        new EngineEnemySpawnCommand(),
        new EngineStartMoveCommand(),
        new EngineStopMoveCommand(),
        new EngineAddPassiveAbilityCommand(),
        new EngineRemovePassiveAbilityCommand(),
        new EngineEffectToAllEnemiesInputCommand(),
        new EngineDebugActionCommand(),
        new EnginePlayerReviveCommand(),
        new EnginePlayerHealthCommand(),
        new EngineAddWeaponCommand(),
        new EngineStopAttackCommand(),
        new EngineWaitToPlayerReadyToExitCommand(),
        new EnginePlayerReadyToExitCommand(),
        new EnginePlayerCanExitWithoutEnterDoorCommand(),
        new EngineSpawnNpcAfterBossCommand(),
    }.ToDictionary(command => command.Type);

    public EngineInputCommand? GetCommand(Type inputType) => commands.GetValueOrDefault(inputType);
}
