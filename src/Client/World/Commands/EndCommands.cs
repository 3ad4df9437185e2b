using Game.Sessions;
using Game.Tutorials;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Game.Worlds;

// The commands from a cleared room to the world's end.

sealed class WorldFinishCommand : WorldCommand<FinishOutput>
{
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly BattleStatisticsController statistics = null!;
    [Inject] readonly SessionLevelController levels = null!;
    [Inject] readonly WorldEngineController engine = null!;
    [Inject] readonly WorldLootDepositor lootDepositor = null!;
    [Inject] readonly WorldFinishController finishController = null!;

    protected override void Execute(WorldViewController view, FinishOutput output)
    {
        var wasCounted = World.WorldType == WorldType.Restoring;
        RelayIfLive(output);
        if (!World.IsSnapshot)
        {
            session.SubmitStageResult(new StageSummary(output)
            {
                BattlesCompleted = session.CurrentLevelIsBattleLevel && !wasCounted ? 1 : 0,
                BattleStatistics = statistics.GetAndReset(),
            });
        }

        World.Lifetime.CameraShake(World.LevelComponent.CurrentCamera);

        if (World.Step.LevelUp > 0 && !World.IsSnapshot && !wasCounted)
        {
            levels.AddLevelUpPoint(World.Step.LevelUp);
            engine.GetInput().WaitPlayerToReadyToExit();
        }

        lootDepositor.CollectLoots();
        finishController.Finish(output);
    }
}

/// <summary>Nobody is left to fight. In the last room this wins the mission, as a boss's death does, even if the player doesn't go to the peddler.</summary>
sealed class WorldReadyToOpenDoorCommand : WorldCommand<ReadyToOpenDoorOutput>
{
    [Inject] readonly BattleStatisticsController statistics = null!;

    protected override void Execute(WorldViewController view, ReadyToOpenDoorOutput output)
    {
        if (World is { IsLastMission: true, IsTutorial: false, IsSnapshot: false })
            statistics.StoreVictory();
    }
}

/// <summary>The gate opens, when all level-ups have been chosen.</summary>
sealed class WorldReadyToExitCommand : WorldCommand<ReadyToExitOutput>
{
    [Inject] readonly WorldEngineController engine = null!;
    [Inject] readonly WorldLootDepositor lootDepositor = null!;
    [Inject] readonly WorldExperienceDepositor experienceDepositor = null!;
    [Inject] readonly TutorialControllerOld tutorial = null!;
    [Inject] readonly AudioController audio = null!;

    protected override void Execute(WorldViewController view, ReadyToExitOutput output)
    {
        if (!World.IsTutorial)
        {
            experienceDepositor.ExecuteWhenDeposited(view.Lifetime, OpenDoor);
            return;
        }

        if (tutorial.IsTutorialSpawnWeapon(World))
            lootDepositor.CollectLoots();
        OpenDoor();
    }

    void OpenDoor()
    {
        World.EnvironmentComponent.OpenDoor();
        engine.GetInput().PlayerReadyToExit();
        audio.PlayOneShot(AudioId.Open_door);
    }
}

/// <summary>A death is played to its end and a revival is offered before it counts as an exit. A replay shows what was chosen.</summary>
sealed class WorldExitCommand : WorldCommand<ExitOutput>
{
    [Inject] readonly WorldExitController exitController = null!;
    [Inject] readonly SessionReviveController reviveController = null!;
    [Inject] readonly WorldPlayersController playersController = null!;

    protected override void Execute(WorldViewController view, ExitOutput output)
    {
        if (output.Reason != ExitReason.Fail)
        {
            exitController.Exit(output);
            return;
        }

        exitController.Fail(output);
        var dying = World.Lifetime.DefineNested("dying");
        view.ActorDispatcher.OnPlayerDie.Subscribe(dying.Lifetime, () =>
        {
            dying.Terminate();
            if (IsRevivedInReplay)
                World.Control.Continue();
            else if (!World.IsSnapshot && reviveController.CanRevive)
                reviveController.TryRevive();
            else
                exitController.Exit(exitController.FailResult!);
        });
        foreach (var player in playersController.Players.ToArray())
            player.Die();
        view.HideShots(true);
    }

    bool IsRevivedInReplay =>
        World.IsSnapshot && World.EngineConfiguration.Inputs!.Any(input => input is PlayerReviveInput && input.Tick > exitController.FailResult!.Tick);
}
