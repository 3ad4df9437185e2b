using Game.Controllers.States;
using Kalvo.Engine.Descriptions.Chapters;

namespace Game.Tutorials;

/// <summary>Chooses the first screen of a run and keeps the loading screen up until it has: with no tutorial battle to play, the menu.</summary>
public sealed class BattleTutorialOrchestrator : Controller
{
    [Inject] readonly Game game = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly TutorialProgressController progress = null!;

    /// <summary>The tutorial mission that is played next, or was played last.</summary>
    public MissionId GetCurrentMission() => progress[TutorialProgressSection.Battle1].IsFinished ? MissionId.Mission2 : MissionId.Mission1;

    protected override void OnInitialize()
    {
        var choosing = Lifetime.DefineNested("first screen");
        preloader.Open(choosing.Lifetime);

        // From the second run on the first screen counts as shown already, so the interface, which starts later, is waited for.
        game.UserContext!.ExecuteOnReady(Lifetime, () => game.ExecuteOnReadyToDisplay(Lifetime, () =>
        {
            game.MarkAsReady();
            stateManager.SetState(GameState.Menu, overrideSameState: true, usePreloader: true);
            choosing.Terminate();
        }));
    }
}
