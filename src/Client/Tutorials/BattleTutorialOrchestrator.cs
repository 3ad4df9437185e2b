using Game.Controllers.States;

namespace Game.Tutorials;

/// <summary>Chooses the first screen of a run and keeps the loading screen up until it has: with no tutorial battle to play, the menu.</summary>
public sealed class BattleTutorialOrchestrator : Controller
{
    [Inject] readonly Game game = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly IPreloader preloader = null!;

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
