using Game.Controllers.States;
using Game.Tutorials;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.UI.Views;
using PellucorSDK;
using Platform;
using Utils.Collections;

namespace Game.UI.Base.Controllers;

/// <summary>
/// The window manager. It keeps the history of opened views, the last being the top. A view that a new one covers is destroyed
/// but stays in the history; when it is the last again, it is made anew from the same data.
/// </summary>
public sealed class UIController : Controller
{
    /// <summary>A window that opens within this time after a click or the back key counts as the answer to it.</summary>
    const float AnswerSeconds = 1;

    [Inject] readonly UIConfig config = null!;
    [Inject] readonly UIRoots uiRoots = null!;
    [Inject] readonly Injector injector = null!;
    [Inject] readonly PrefabResourceManager prefabResourceManager = null!;
    [Inject] readonly UIOpenWindowsHandler openWindowsHandler = null!;
    [Inject] readonly Events events = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly PreloaderController preloaderController = null!;
    [Inject] readonly ServicePopupController servicePopups = null!;
    [Inject] readonly ServiceSpinnerController serviceSpinner = null!;
    [Inject] readonly Game game = null!;
    [Inject] readonly TutorialController tutorial = null!;
    [Inject] readonly UIViewQueueController lobbyQueue = null!;

    readonly Dictionary<Type, UIInfo> infosMap = [];
    readonly LinkedQueue<UIHistoryItem> queue = new();
    UIViewLoader loader = null!;
    float lastBackPress = float.MinValue;

    /// <summary>The oldest first.</summary>
    public List<UIHistoryItem> History { get; } = [];

    /// <summary>Whether effects may fly over the interface now: nothing loads, and no view is in their way.</summary>
    public bool UIEffectsReady => !preloaderController.IsOpen && (History.Count == 0 && queue.Count == 0 || IsTopBarInFront);

    bool IsTopBarInFront =>
        Get<MainMenuHud>() is { ActiveAndEnabled: true } && History.TrueForAll(item => !item.HaveView || item.Info.Root!.Index <= uiRoots.HUDs.Index);

    /// <summary>Opens a view on top.</summary>
    public UIHistoryItem? Open<T>(UIData? data, Action<T>? onOpen) where T : UIView
    {
        if (Lifetime.IsTerminated)
            return null;

        var item = CreateHistoryItem(data, onOpen);
        AddInHistory(item);
        return item;
    }

    /// <summary>Opens a view, or lets it wait below those that it would cover.</summary>
    public UIHistoryItem? InsertInHistory<T>(UIData? data, Action<T>? onOpen) where T : UIView
    {
        if (Lifetime.IsTerminated)
            return null;

        var item = CreateHistoryItem(data, onOpen);
        var covered = History.FindLastIndex(other => other.IsActive && item.IsClosingOther(other));
        if (covered < 0)
            AddInHistory(item);
        else
            History.Insert(covered, item);
        return item;
    }

    /// <summary>Puts a view at a place in the history without opening it.</summary>
    public UIHistoryItem? InsertInHistory<T>(int index, UIData? data, Action<T>? onOpen) where T : UIView
    {
        if (index >= History.Count)
            return Open(data, onOpen);
        if (Lifetime.IsTerminated)
            return null;

        var item = CreateHistoryItem(data, onOpen);
        History.Insert(Math.Max(index, 0), item);
        return item;
    }

    /// <summary>Opens a view once the given one has closed; at once when it has already.</summary>
    public UIHistoryItem? InsertInHistoryAfter<T>(UIHistoryItem item, UIData? data, Action<T>? onOpen) where T : UIView =>
        History.IndexOf(item) is >= 0 and var index ? InsertInHistory(index, data, onOpen) : Open(data, onOpen);

    /// <summary>Closes everything on the given layers, without animations.</summary>
    public void CloseAll(UICloseParams flags)
    {
        var roots = flags.GetRoots(uiRoots);
        foreach (var item in History.FindAll(item => roots.Contains(item.Info.Root)))
            item.Close();
    }

    /// <summary>The oldest open view of a class, or none.</summary>
    public T? Get<T>() where T : class => History.Find(item => item.View.Live() is T)?.View as T;

    public bool HaveActiveViews() => History.Exists(item => item.IsActive);
    public bool HaveActiveViews(UIRootKind kind) => History.Exists(item => item.IsActive && item.Info.RootKind == kind);

    /// <summary>Stops all touches for some seconds of game time. Of several blocks the first to end lets touches through again.</summary>
    public void BlockInput(float seconds) => game.StartCoroutine(Block(Wait.Seconds(seconds)));

    /// <summary>Stops all touches for some seconds of real time.</summary>
    public void BlockInputRealtime(float seconds) => game.StartCoroutine(Block(Wait.RealSeconds(seconds)));

    /// <summary>Makes a view known, so that it can be opened.</summary>
    internal void Add(UIInfo info)
    {
        info.Controller = this;
        infosMap[info.Type] = info;
    }

    protected override void OnInitialize()
    {
        loader = new UIViewLoader(prefabResourceManager);
        foreach (var info in config.Entries())
        {
            UiTemplate.Register(info.Path, info.Type);
            Add(info);
        }

        events.OnBackPress.Subscribe(Lifetime, OnBackPress);
        Lifetime.AddAction(() => SetTouches(true));
    }

    /// <summary>
    /// The key goes to the window in front. It does nothing in the tutorial, and behind the account overlay or a service popup. It also does nothing
    /// while the front window opens or closes, or while popups may still come: a hasty press is not meant for what lies behind them. The question
    /// whether to quit comes only when touches are allowed, as it could not be answered otherwise.
    /// </summary>
    void OnBackPress()
    {
        lastBackPress = Clock.RealNow;
        if (tutorial.TutorialIsActive || servicePopups.IsVisible || serviceSpinner.IsVisible || OrvellId.IsOverlayShown)
            return;

        var windows = History.FindAll(item => item.IsWindow || item.IsPopUp);
        if (windows.Count > 0)
        {
            var front = windows.Where(item => item.View.Live() != null).MaxBy(item => (item.Info.Root!.Index, item.View!.Transform.Index));
            if (front is { HaveView: true })
                front.View!.OnBackPress();
        }
        else if (stateManager.State.Is(GameState.PlayBase))
            config.PauseWindow.Open();
        else if (stateManager.State.Is(GameState.PlaySnapshot))
            stateManager.SetState(GameState.Menu, usePreloader: true);
        else if (stateManager.State.Is(GameState.Menu) && !preloaderController.IsOpen && !lobbyQueue.IsDeciding && uiRoots.EventSystem.enabled)
            AskWhetherToQuit();
    }

    void AskWhetherToQuit() => config.InfoPopup.Open(new InfoPopupData
    {
        Title = ScriptLocalization.exit,
        Content = ScriptLocalization.exit_confirm,
        OkText = ScriptLocalization.OK,
        CancelText = ScriptLocalization.Cancel,
        AcceptEvent = FrameLoop.Quit,
    });

    UIHistoryItem CreateHistoryItem<T>(UIData? data, Action<T>? onOpen) where T : UIView
    {
        var info = infosMap[typeof(T)];
        var definition = Lifetime.DefineNested(typeof(T).Name);
        var item = new UIHistoryItem(info, data, definition, onOpen == null ? null : view => onOpen((T)view));
        definition.Lifetime.AddAction(() => Closed(item));
        item.OpenAction = completed => Show(item, completed);
        return item;
    }

    void AddInHistory(UIHistoryItem item)
    {
        History.Add(item);
        Enqueue(item);
    }

    void Enqueue(UIHistoryItem item)
    {
        queue.Enqueue(item);
        Execute();
    }

    /// <summary>Shows the next view that waits. Several templates may load at the same time; each view opens when its own is there.</summary>
    void Execute()
    {
        while (queue.Count > 0)
        {
            var item = queue.Dequeue();
            if (item.Lifetime.IsTerminated)
                continue;

            item.ActiveViewDefinition = item.Lifetime.DefineNested();
            item.ActiveViewDefinition.Lifetime.AddAction(() => queue.Remove(item));
            item.OpenAction!(Execute);
            return;
        }
    }

    void Show(UIHistoryItem item, Action completed)
    {
        var showing = item.ActiveViewDefinition!;
        loader.Load(showing.Lifetime, item.Info, loaded =>
        {
            // Left in the history without a view, it would keep everything below it from coming back.
            if (loaded == null)
            {
                BugsnagHelper.LeaveBreadcrumb("[UIController] prefab is null");
                item.Close();
            }
            else
            {
                Open(item, loaded.View, showing);
            }

            BugsnagHelper.LeaveBreadcrumb("[UIController] callback");
            completed();
        });
    }

    void Open(UIHistoryItem item, UIView view, Lifetime.Definition showing)
    {
        BugsnagHelper.LeaveBreadcrumb("[UIController] loaded");
        item.View = view;
        // If other code destroys the view's object, the view counts as hidden.
        view.Object.Add<SignalComponent>().DestroySignal.Subscribe(showing.Lifetime, showing.Terminate);

        // Each of these steps runs the code of others, which may close the view again.
        HideCovered(item);
        BugsnagHelper.LeaveBreadcrumb("[UIController] handle open");
        if (!showing.IsTerminated)
            openWindowsHandler.HandleOpen(item);
        if (!showing.IsTerminated)
        {
            injector.InjectParts(view.Object);
            view.OpenInternal(showing, item.Definition, item.Data);
        }

        if (view.HasContent)
            view.SubscribeOnClose(() => openWindowsHandler.HandleClose(item));
        else
            openWindowsHandler.HandleClose(item);
        if (showing.IsTerminated)
            return;

        if (IsSurprise(item))
            Interface.Rest(Interface.SurpriseSeconds);
        view.SubscribeOnOpen(() => openWindowsHandler.HandleOpenEnd(item));
        BugsnagHelper.LeaveBreadcrumb("[UIController] OnOpen?");
        if (item.OnOpen != null)
            Guard.Run(item.OnOpen, view, view);
    }

    /// <summary>Whether the window opens without a recent click or back key. A tutorial opens its own windows, and its hand says where to click.</summary>
    bool IsSurprise(UIHistoryItem item) =>
        (item.IsWindow || item.IsPopUp) && !item.Is<IUIOverlay>() && !tutorial.TutorialIsActive
        && Clock.RealNow > MathF.Max(Interface.LastClick, lastBackPress) + AnswerSeconds;

    /// <summary>Only the last view below is looked at. Those above were opened later, though their templates came sooner.</summary>
    void HideCovered(UIHistoryItem item)
    {
        if (LastOf(History.TakeWhile(other => other != item)) is not { HaveView: true } covered || !item.IsClosingOther(covered))
            return;

        covered.View!.KillView(() =>
        {
            // The covering view has closed again before the covered one was gone.
            if (item.Lifetime.IsTerminated)
                ShowTop();
        });
    }

    /// <summary>The view has left for good; its instance is gone already.</summary>
    void Closed(UIHistoryItem item)
    {
        History.Remove(item);
        foreach (var other in History.ToArray())
            if (other.HaveView && !item.IsClosingOther(other))
                Guard.Run(other.View!.UpdateView, other.View);

        // A view that closes itself while it opens isn't counted as closed yet, and listeners to the next event must see the new count.
        openWindowsHandler.HandleClose(item);
        openWindowsHandler.HandleHistoryClose(item);
        ShowTop();
    }

    void ShowTop()
    {
        if (!Lifetime.IsTerminated && LastOf(History) is { IsActive: false } top)
            Enqueue(top);
    }

    /// <summary>Overlays neither cover nor are covered, so one that lies between two views must not part them.</summary>
    static UIHistoryItem? LastOf(IEnumerable<UIHistoryItem> items) => items.LastOrDefault(item => !item.Is<IUIOverlay>());

    IEnumerator<Wait> Block(Wait wait)
    {
        SetTouches(false);
        yield return wait;
        SetTouches(true);
    }

    void SetTouches(bool enabled) => uiRoots.EventSystem.enabled = enabled;
}
