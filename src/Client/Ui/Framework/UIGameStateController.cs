using Game.Controllers.States;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Base.Controllers;

/// <summary>
/// Opens the views that belong to a state of the application when it is entered, and switches them off when it is left. A view that is
/// mapped with <c>restorePool</c> first closes everything else.
/// </summary>
public sealed class UIGameStateController : Controller
{
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly UIController uiController = null!;
    [Inject] readonly PrefabResourceManager templates = null!;

    readonly List<UIHistoryItem> pool = [];

    protected override void OnPreinitialize() => Lifetime.AddAction(pool.Clear);

    // Views of one state open in this order.
    protected override void OnInitialize()
    {
        Map(GameState.Menu, uiConfig.MainMenu, restorePool: true);
        Map(GameState.Menu, uiConfig.MainMenuHud);
        Map(GameState.Play, uiConfig.WorldHud, restorePool: true);
        Map(GameState.Play, uiConfig.InputJoystickView);
        Map(GameState.PlayWorldHud, uiConfig.WorldHud);
        Map(GameState.PlayWorldHud, uiConfig.InputJoystickView);
        Map(GameState.PlayMenuHud, uiConfig.MainMenuHud);
        Map(GameState.PlayEmpty, uiConfig.InputJoystickView);
        Map(GameState.PlayBase, uiConfig.WorldHudSpeed);
        Map(GameState.PlayBase, uiConfig.DamageStatisticsHud);
        Map(GameState.PlaySnapshot, uiConfig.WorldHudSpeed);
        Map(GameState.Tutorial, uiConfig.InputJoystickView);
        Map(GameState.Tutorial, uiConfig.TutorialBubbleHud);
        Map(GameState.Tutorial, uiConfig.TutorialBattleHud);
        Map(GameState.Tutorial, uiConfig.TutorialMaintenanceHUD);

        // The largest template of all is made while the server is still being asked for the player.
        templates.GetPrefab(uiConfig.MainMenu.Path).LoadAsync(Lifetime, _ => { });
    }

    void Map(State state, IUIInfo info, bool restorePool = false)
    {
        UIHistoryItem? opened = null;
        stateManager.SubscribeOnEnter(Lifetime, state, () =>
        {
            if (restorePool)
            {
                uiController.CloseAll(UICloseParams.EVERYTHING);
                pool.Clear();
            }

            opened = pool.Find(item => item.Info == info);
            if (opened != null)
            {
                SetActive(opened, true);
                return;
            }

            opened = info.Open();
            if (opened != null)
                pool.Add(opened);
        });
        stateManager.SubscribeOnExit(Lifetime, state, () => SetActive(opened, false));
    }

    static void SetActive(UIHistoryItem? item, bool active) => item?.View.Live()?.Object.Active = active;
}
