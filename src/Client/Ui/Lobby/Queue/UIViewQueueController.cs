using Game.Controllers.States;
using Game.Tutorials;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

/// <summary>
/// Decides which popups greet the player in the lobby: once after the start, and after every session. A step looks at one feature and places
/// a popup or nothing. Each popup goes into the history directly below the one before, so that closing one uncovers the next, and only a step
/// that needs an answer from elsewhere waits. The steps themselves are in the file beside this one.
/// </summary>
public sealed partial class UIViewQueueController : Controller
{
    /// <summary>
    /// Calls <paramref name="onReady"/> exactly once, now or later, also when what it waits for fails. What comes later than the call goes
    /// through <see cref="WhileInMenu"/> or takes the lifetime of <see cref="stay"/>.
    /// </summary>
    delegate void Step(Action onReady);

    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly TutorialController tutorial = null!;
    [Inject] readonly UserModel user = null!;

    readonly Queue<Step> steps = [];
    readonly List<UIHistoryItem> insertedItems = [];

    /// <summary>The popup that was placed last.</summary>
    UIHistoryItem? historyItem;

    /// <summary>One stay in the menu. All that waits in it ends with it: a popup that came later would open over the battle.</summary>
    Lifetime.Definition stay = null!;

    protected override void OnInitialize()
    {
        stay = Lifetime.DefineNested();
        stateManager.SubscribeOnEnter(Lifetime, GameState.Menu, () => stay = Lifetime.DefineNested());
        stateManager.SubscribeOnExit(Lifetime, GameState.Menu, () =>
        {
            stay.Terminate();
            steps.Clear();
        });
        WatchFeatures();
        RunOnceInMenu(Lifetime.DefineNested(), () => WhenStartIsReady(() => RunOnceInMenu(Lifetime.DefineNested(), () => Run(StartSteps()))));
    }

    /// <summary>A step that does not wait.</summary>
    static Step Now(Action show) => onReady =>
    {
        // One feature's fault must not cost the player the popups of the others.
        Guard.Run(show);
        onReady();
    };

    void Run(Step[] chain)
    {
        if (tutorial.TutorialIsActive) return;

        foreach (var step in chain) steps.Enqueue(step);
        RunNext();
    }

    void RunNext()
    {
        if (steps.TryDequeue(out var step)) step(WhileInMenu(RunNext));
    }

    /// <summary>The action, for as long as the player stays in the menu; afterwards it does nothing.</summary>
    Action WhileInMenu(Action action)
    {
        var present = stay;
        return () =>
        {
            if (!present.IsTerminated) action();
        };
    }

    UIHistoryItem? Insert(IUIInfo view) => Keep(historyItem == null ? view.Open() : view.InsertInHistoryAfter(historyItem));

    UIHistoryItem? Insert<TData>(IUIInfo<UIView, TData> view, TData data) where TData : UIData =>
        Keep(historyItem == null ? view.Open(data) : view.InsertInHistoryAfter(historyItem, data));

    UIHistoryItem? Keep(UIHistoryItem? item)
    {
        if (item == null) return null;

        insertedItems.Add(item);
        item.Lifetime.AddAction(() => insertedItems.Remove(item));
        return historyItem = item;
    }

    void ClearQueue()
    {
        historyItem = null;
        steps.Clear();

        // From the bottom, so that none is uncovered on the way.
        foreach (var item in Enumerable.Reverse(insertedItems).ToList()) item.Close();
    }

    /// <summary>Runs the action once, when the menu shows without the loading screen, unless the wait is ended before.</summary>
    void RunOnceInMenu(Lifetime.Definition wait, Action action)
    {
        stateManager.SubscribeOnChanged(wait.Lifetime, _ => Check());
        preloader.OnPreloaderChanged.Subscribe(wait.Lifetime, _ => Check());
        Check();

        void Check()
        {
            if (wait.IsTerminated || stateManager.State != GameState.Menu || preloader.IsOpen) return;

            wait.Terminate();
            action();
        }
    }
}
