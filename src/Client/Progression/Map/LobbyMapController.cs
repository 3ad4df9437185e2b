using Game.Controllers.States;
using Game.Tutorials;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Game.UI.Views;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Map;

/// <summary>Makes the campaign map when the menu is entered and ends it with the menu. In between it shows the map whenever it can be seen.</summary>
public sealed class LobbyMapController : Controller
{
    public const string MapPath = "Prefabs/Map/LobbyMap";

    const int MapPage = (int)MenuPageType.Stage;

    [Inject] readonly Game game = null!;
    [Inject] readonly IInjector injector = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly TutorialController tutorial = null!;
    [Inject] readonly TutorialProgressController tutorialProgress = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly UIOpenWindowsHandler windows = null!;
    [Inject] readonly IStateManager stateManager = null!;

    Lifetime.Definition? mapDefinition;
    ReadySignal mapReady = null!;
    Signal onMapOpen = null!, onMapClosed = null!, onReinitForTutorial = null!;

    public LobbyMapViewPrefab? MapInstance { get; private set; }
    public bool MapIsOpened => MapInstance != null;
    public bool IsLastMissionVisible => MapInstance?.GetIsLastStageVisible() ?? false;
    public bool CanShowMap => uiConfig.MainMenu.View != null;

    /// <summary>The map shows the campaign although the tutorial still runs.</summary>
    public bool IgnoreTutorial { get; private set; }

    /// <summary>The map shows the tutorial's island.</summary>
    public bool ShowsTutorial => tutorial.TutorialIsActive && !IgnoreTutorial;

    public ISignalSubsribe OnMapOpen => onMapOpen;
    public ISignalSubsribe OnMapClosed => onMapClosed;
    public ISignalSubsribe OnReinitForTutorial => onReinitForTutorial;

    bool IsCovered => windows.HasOpenWindowsOfWindowType(WindowType.FullScreen) && !windows.HasOpenWindowsOfType<IShownOverMap>();

    /// <summary>The loading screen stays until the map has settled.</summary>
    public void ShowMap()
    {
        if (MapInstance != null)
        {
            Log.Write(LogType.Warning, "LobbyMapController: ShowMap: _lobbyMapViewPrefab is not empty!");
            return;
        }

        if (Resources.BuiltIn.Load<LobbyMapViewPrefab>(MapPath) is not { } template)
        {
            Log.Write(LogType.Error, $"There is no template \"{MapPath}\".");
            return;
        }

        mapDefinition = Lifetime.DefineNested();
        var lifetime = mapDefinition.Lifetime;
        var loading = lifetime.DefineNested();
        preloader.Open(loading.Lifetime);
        MapInstance = Scene.Create(template);
        lifetime.AddAction(DestroyMap);
        injector.InjectParts(MapInstance.Object);
        MapInstance.Init(lifetime);
        game.StartCoroutine(Settle(loading, lifetime), lifetime);
        mapReady.SetReady();
    }

    public void HideMap() => mapDefinition?.Terminate();

    /// <summary>Runs the action as soon as a map has been made.</summary>
    public void ExecuteOnReady(Lifetime lifetime, Action action) => mapReady.ExecuteOnReady(lifetime, action);

    public void InitMap() => MapInstance?.InitMap();

    public void SetCameraState(bool isEnabled)
    {
        if (CanShowMap)
            MapInstance?.SetCameraState(isEnabled);
    }

    public void ReinitMapForTutorial()
    {
        IgnoreTutorial = true;
        onReinitForTutorial.Fire();
    }

    public void ScrollToSelectedMission(bool immediately) => MapInstance?.ScrollToSelectedMission(immediately);
    public void ScrollToLastOpenMission(bool immediately) => MapInstance?.ScrollToLastOpenMission(immediately);
    public void ScrollToLastOpenMission(float seconds) => MapInstance?.ScrollToLastOpenMission(seconds);

    public void AnimateOpenNewLocation() => MapInstance?.AnimateOpenNewLocation(campaign.CampaignProgress.ChapterId);
    public void FinishOpenNewLocation() => MapInstance?.FinishOpenNewLocation();

    /// <summary>Without a map the action runs at once.</summary>
    public void AnimateOpenNewMission(Action? onComplete)
    {
        if (MapInstance is { } map)
            map.AnimateOpenNewMission(campaign.CampaignProgress.ChapterId, campaign.CampaignProgress.MissionId, onComplete);
        else
            onComplete?.Invoke();
    }

    protected override void OnPreinitialize()
    {
        mapReady = new(Lifetime);
        onMapOpen = new(Lifetime);
        onMapClosed = new(Lifetime);
        onReinitForTutorial = new(Lifetime);
        UiTemplate.Register(MapPath, typeof(LobbyMapViewPrefab));
    }

    protected override void OnInitialize()
    {
        campaign.OnCampaignChanged.Subscribe(Lifetime, InitMap);
        windows.OnClose.Subscribe(Lifetime, OnWindowClose);

        // The map must be there while the last window still fades.
        windows.OnActiveWindowsChanged.Subscribe(Lifetime, change =>
        {
            if (!change.hasOpenWindows)
                OnWindowClose();
        });
        windows.OnOpenComplete.Subscribe(Lifetime, OnWindowOpen);
        stateManager.SubscribeOnEnter(Lifetime, GameState.Menu, ShowMap);
        stateManager.SubscribeOnExit(Lifetime, GameState.Menu, HideMap);
    }

    IEnumerator<Wait> Settle(Lifetime.Definition loading, Lifetime lifetime)
    {
        yield return Wait.Frame;
        InitMap();
        onMapOpen.Fire();
        yield return Wait.Frame;
        FirstScrollToSelected(lifetime);
        yield return Wait.Frame;
        loading.Terminate();

        // The profile, which tells whether the tutorial runs, may come after the menu.
        tutorialProgress.ExecuteOnReady(lifetime, () =>
        {
            InitMap();
            ScrollToSelectedMission(immediately: true);
        });

        if (!CanShowMap)
            yield return Wait.While(() => !CanShowMap);
        var pages = uiConfig.MainMenu.View!.ScrollSnap;
        pages.PageChanged.Add(OnMenuPageChanged);
        pages.ChangeEnded.Add(OnMenuPageChanged);

        // Also a jump from a page further away passes over the map.
        pages.ChangeStarted.Add(() => SetCameraState(true));
    }

    void FirstScrollToSelected(Lifetime lifetime)
    {
        if (campaign.CurrentChapterId != ChapterId.Undefined)
        {
            ScrollToSelectedMission(immediately: true);
            return;
        }

        var once = lifetime.DefineNested();
        campaign.OnSelectedMissionChanged.Subscribe(once.Lifetime, () =>
        {
            once.Terminate();
            ScrollToSelectedMission(immediately: true);
        });
    }

    void OnMenuPageChanged(int page) => SetCameraState(page == MapPage);

    void OnWindowOpen()
    {
        if (IsCovered)
            SetCameraState(false);
    }

    void OnWindowClose()
    {
        if (!IsCovered && uiConfig.MainMenu.View is { CurrentPage: MapPage })
            SetCameraState(true);
    }

    void DestroyMap()
    {
        Scene.Destroy(MapInstance?.Object);
        MapInstance = null;
        onMapClosed.Fire();
    }
}

/// <summary>A full-screen window behind which the map stays: the result of a session, a new level, a new chapter.</summary>
public interface IShownOverMap;
