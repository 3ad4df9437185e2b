using Kalvo.Engine.Outputs;

namespace Game.Worlds;

public interface ICommandProcessor
{
    /// <summary>Called before the first tick.</summary>
    void OnInitialize();

    void Execute(WorldViewController view, Output output);
}

/// <summary>Hands each output to the command of its exact type. An output without a command has nothing to show.</summary>
public class WorldCommandProcessor : ICommandProcessor
{
    readonly IInject inject;
    readonly Dictionary<Type, WorldCommand> map = [];

    public WorldCommandProcessor(IInject inject)
    {
        this.inject = inject;
        Map<WorldStartCommand>();
        Map<WorldStopAttackCommand>();
        Map<WorldMoveCommand>();
        Map<WorldStartMoveCommand>();
        Map<WorldStopMoveCommand>();
        Map<WorldPositionCommand>();
        Map<WorldDeleteCommand>();
        Map<WorldFinishCommand>();
        Map<WorldExitCommand>();
        Map<WorldSpawnBulletCommand>();
        Map<WorldSpawnEnemyCommand>();
        Map<WorldReadyToOpenDoorCommand>();
        Map<WorldReadyToExitCommand>();
        Map<WorldPrepareToAttackCommand>();
        Map<WorldNpcInteractionCommand>();
        Map<WorldDamageCommand>();
        Map<WorldTargetCommand>();
        Map<WorldPlayerReviveCommand>();
        Map<WorldPlayerPassiveAbilityChangedOutputCommand>();
        Map<WorldPlayerShieldAbilityCommand>();
        Map<WorldPlayerCircleAbilityChangedCommand>();
        Map<WorldPlayerSwordAbilityChangedCommand>();
        Map<WorldDodgeCommand>();
        Map<WorldHealthCommand>();
        Map<WorldSpawnLootCommand>();
        Map<WorldLineAttackCommand>();
        Map<WorldEnemyWeaknessStateCommand>();
        Map<WorldImmortalStarCommand>();
        Map<WorldJumpCommand>();
        Map<WorldHideCommand>();
        Map<WorldEnemyAnimationCommand>();
        Map<WorldIncreaseHealthByHeartsCommand>();
        Map<WorldExtraLifeCommand>();
        Map<WorldEnemySpawnPointCommand>();
        Map<BulletExploudCommand>();
        Map<DeathBombCommand>();
        Map<TrajectoryLineCommand>();
        Map<WorldPointDamagePrepareCommand>();
        Map<WorldPointDamageUseCommand>();
        Map<WorldAnalyticCommand>();
        Map<WorldRotateToPointCommand>();
        Map<WorldNpcWillSpawnedCommand>();
        Map<WorldSpearsCommand>();
        Map<WorldNeedToSpawnNpcAfterBossCommand>();
        Map<WorldBloodThirstHealthCommand>();
    }

    public void OnInitialize()
    {
        foreach (var command in map.Values)
            inject.Inject(command);
    }

    public void Execute(WorldViewController view, Output output)
    {
        if (map.TryGetValue(output.GetType(), out var command))
            command.Execute(view, output);
    }

    /// <summary>The command takes the place of an earlier one for the same output.</summary>
    protected void Map<T>() where T : WorldCommand, new()
    {
        var command = new T();
        map[command.OutputType] = command;
    }
}
