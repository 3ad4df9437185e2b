using Game.UI;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Outputs;

namespace Game.Worlds;

/// <summary>
/// A tutorial's battle belongs to no session: it has no buddy, no summary, no windows of those whom the hero meets and no revival.
/// Its scripts learn what happens from the relay.
/// </summary>
public sealed class WorldTutorialCommandProcessor : WorldCommandProcessor
{
    public WorldTutorialCommandProcessor(IInject inject) : base(inject)
    {
        Map<TutorialStartCommand>();
        Map<TutorialStartMoveCommand>();
        Map<TutorialStopMoveCommand>();
        Map<TutorialDeleteCommand>();
        Map<TutorialFinishCommand>();
        Map<TutorialExitCommand>();
        Map<TutorialNpcInteractionCommand>();
    }
}

sealed class TutorialStartCommand : WorldStartCommand
{
    protected override void CompleteCast(WorldViewController view, StartOutput output) => Relay.Execute(output);
}

/// <summary>In a mission's first room the rules of steering are out of the way while the hero runs.</summary>
sealed class TutorialStartMoveCommand : WorldCommand<StartMoveOutput>
{
    [Inject] readonly UIConfig uiConfig = null!;

    protected override void Execute(WorldViewController view, StartMoveOutput output)
    {
        view.StartMove(output.UniqueId);
        if (World.MissionLevel.Step.Index == 0 && output.UniqueId == view.Actors.Player?.UniqueId)
            uiConfig.TutorialBubbleHud.View?.FadeOut();
    }
}

sealed class TutorialStopMoveCommand : WorldCommand<StopMoveOutput>
{
    [Inject] readonly UIConfig uiConfig = null!;

    protected override void Execute(WorldViewController view, StopMoveOutput output)
    {
        view.StopMove(output.UniqueId);
        if (World.MissionLevel.Step.Index == 0 && output.UniqueId == view.Actors.Player?.UniqueId)
            uiConfig.TutorialBubbleHud.View?.FadeIn();
    }
}

sealed class TutorialDeleteCommand : WorldCommand<DeleteOutput>
{
    protected override void Execute(WorldViewController view, DeleteOutput output)
    {
        if (view.Actors.Contains(output.UniqueId))
            Relay.Execute(output);
        view.Delete(output);
    }
}

sealed class TutorialFinishCommand : WorldCommand<FinishOutput>
{
    [Inject] readonly SessionLevelController levels = null!;
    [Inject] readonly WorldLootDepositor lootDepositor = null!;

    protected override void Execute(WorldViewController view, FinishOutput output)
    {
        World.Lifetime.CameraShake(World.LevelComponent.CurrentCamera);
        if (World.Step.LevelUp > 0 && !World.IsSnapshot && World.WorldType != WorldType.Restoring)
            levels.AddLevelUpPoint(World.Step.LevelUp);
        Relay.Execute(output);
        lootDepositor.CollectLoots();
    }
}

sealed class TutorialExitCommand : WorldCommand<ExitOutput>
{
    [Inject] readonly WorldExitController exitController = null!;

    protected override void Execute(WorldViewController view, ExitOutput output)
    {
        Relay.Execute(output);
        exitController.Exit(output);
    }
}

/// <summary>The guide has no window. A player who has come to him can steer.</summary>
sealed class TutorialNpcInteractionCommand : WorldCommand<NpcInteractionOutput>
{
    [Inject] readonly UIConfig uiConfig = null!;

    protected override void Execute(WorldViewController view, NpcInteractionOutput output) => uiConfig.TutorialBubbleHud.View?.Disable();
}
