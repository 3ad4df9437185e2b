using Game.Controllers.States;
using Game.Net;
using Game.Shop;
using Game.Tutorials;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

/// <summary>
/// Decides which popups greet the player in the lobby: once after the start, and after every session. Each popup goes into the history directly
/// below the one before, so that closing one uncovers the next, and only a step that needs an answer from elsewhere waits.
/// </summary>
public sealed class UIViewQueueController : Controller, IControllersCollection
{
    /// <summary>Longer than a slow server takes for the calls of the start, and short enough for a player who leaves because none is answered.</summary>
    const float LongestDecision = 30;

    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly TutorialController tutorial = null!;
    [Inject] readonly TutorialProgressController tutorialProgress = null!;
    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly IAPController store = null!;

    readonly ShowSessionResult sessionResult = new();
    readonly LobbyStep[] startSteps, returnSteps;
    readonly Queue<LobbyStep> steps = [];
    readonly List<UIHistoryItem> insertedItems = [];

    Lifetime.Definition stay = null!;
    Lifetime.Definition? afterSession;
    float decidesUntil;

    public UIViewQueueController()
    {
        var newLevels = new ShowNewLevels();
        LobbyStep[] tournaments = [new ShowTournamentsPopup(), new ShowPvpTournamentsPopup(), new ShowLadderTournamentsPopup()];
        startSteps =
        [
            new ShowRefusedResult(),
            newLevels,
            new ShowRolledTalent(),
            new ShowWelcomeBackPopup(),
            new ProcessNotificationClick(),
            new ShowInfoMails(),
            new ShowCalendar(),
            new ShowRewards(),
            new ShowTriggerOffersOnStart(),
            new ShowOffers(),
            new TellOfOtherGame(),
            new ShowBanPopup(),
            .. tournaments,
            new ShowGameSessionRestore(),
        ];

        // They follow the result of the session, which is placed as soon as the server has it.
        returnSteps =
        [
            newLevels,
            new ShowDungeonOpen(),
            new ShowNewChapter(),
            new ShowComics(),
            new ShowTriggerOffers(),
            new ShowNewMission(),
            new ShowCampaignEnd(),
            .. tournaments,
        ];
    }

    /// <summary>The popup that was placed last.</summary>
    public UIHistoryItem? Last { get; set; }

    /// <summary>One stay in the menu. All that waits in it ends with it: a popup that came later would open over the battle.</summary>
    public Lifetime Stay => stay.Lifetime;

    /// <summary>
    /// Whether popups may open at any moment, because the queue waits for an answer that decides on them. It turns false as well when the answer takes
    /// too long, though popups may still follow.
    /// </summary>
    public bool IsDeciding => Clock.RealNow < decidesUntil;

    public IEnumerable<Binding> Bindings() => startSteps.Union(returnSteps).Append(sessionResult).Select(step => new Binding(step));

    public UIHistoryItem? Insert(IUIInfo view) => Keep(Last == null ? view.Open() : view.InsertInHistoryAfter(Last));

    public UIHistoryItem? Insert<TData>(IUIInfo<UIView, TData> view, TData data) where TData : UIData =>
        Keep(Last == null ? view.Open(data) : view.InsertInHistoryAfter(Last, data));

    /// <summary>The action, for as long as the player stays in the menu; afterwards it does nothing.</summary>
    public Action WhileInMenu(Action action)
    {
        var present = stay;
        return () =>
        {
            if (!present.IsTerminated)
                action();
        };
    }

    /// <summary>For a step that waits for the player, and not for an answer.</summary>
    public void LeaveToPlayer() => SetDeciding(false);

    /// <summary>Runs the action once, when the menu shows without the loading screen.</summary>
    public void RunOnceInMenu(Action action) => RunOnceInMenu(Lifetime.DefineNested(), action);

    /// <summary>Lets this step, which shows the result of a session, take the place of all popups.</summary>
    /// <param name="isUrgent">It is shown at once, and not only in the menu.</param>
    public void BeginAnew(LobbyStep result, bool isUrgent)
    {
        Last = null;
        steps.Clear();

        // From the bottom, so that none is uncovered on the way.
        foreach (var item in Enumerable.Reverse(insertedItems).ToList())
            item.Close();

        steps.Enqueue(result);
        if (isUrgent)
            RunNext();
    }

    /// <summary>Runs the steps that follow a session, once the player is back.</summary>
    public void AwaitReturn()
    {
        afterSession?.Terminate();
        RunOnceInMenu(afterSession = Lifetime.DefineNested(), () => Run(returnSteps));
    }

    protected override void OnInitialize()
    {
        stay = Lifetime.DefineNested();
        stateManager.SubscribeOnEnter(Lifetime, GameState.Menu, () => stay = Lifetime.DefineNested());
        stateManager.SubscribeOnExit(Lifetime, GameState.Menu, () =>
        {
            stay.Terminate();
            steps.Clear();
            SetDeciding(false);
        });

        // Until the menu shows, loading takes what time it needs.
        decidesUntil = float.PositiveInfinity;
        RunOnceInMenu(() =>
        {
            SetDeciding(true);
            WhenStartIsReady(() => RunOnceInMenu(() => Run(startSteps)));
        });
    }

    /// <summary>Calls back when all is there that the steps of the start look at, or has failed to come.</summary>
    void WhenStartIsReady(Action onReady) => tutorialProgress.ExecuteOnReady(Lifetime, () => WhenOffersAreReady(onReady));

    /// <summary>A store that fails to start ends the wait too: the offers then show their prices in dollars.</summary>
    void WhenOffersAreReady(Action onReady)
    {
        var wait = Lifetime.DefineNested();
        bank.OnSpecialOffersInited.Subscribe(wait.Lifetime, Check);
        store.OnIAPInitialized.Subscribe(wait.Lifetime, Check);
        store.OnIAPInitializeFailed.Subscribe(wait.Lifetime, _ => Check());
        Check();

        void Check()
        {
            if (!bank.SpecialOffersInited || !(store.IsIAPInitialized || store.HasFailedToStart))
                return;

            wait.Terminate();
            onReady();
        }
    }

    void Run(LobbyStep[] chain)
    {
        if (tutorial.TutorialIsActive)
        {
            SetDeciding(false);
            return;
        }

        foreach (var step in chain)
            steps.Enqueue(step);
        RunNext();
    }

    void RunNext()
    {
        SetDeciding(steps.TryDequeue(out var step));
        if (step != null)
            step.Run(WhileInMenu(RunNext));
    }

    void SetDeciding(bool isDeciding) => decidesUntil = isDeciding ? Clock.RealNow + LongestDecision : 0;

    UIHistoryItem? Keep(UIHistoryItem? item)
    {
        if (item == null)
            return null;

        insertedItems.Add(item);
        item.Lifetime.AddAction(() => insertedItems.Remove(item));
        return Last = item;
    }

    /// <summary>The action does not run when the wait is ended before.</summary>
    void RunOnceInMenu(Lifetime.Definition wait, Action action)
    {
        stateManager.SubscribeOnChanged(wait.Lifetime, _ => Check());
        preloader.OnPreloaderChanged.Subscribe(wait.Lifetime, _ => Check());
        Check();

        void Check()
        {
            if (wait.IsTerminated || stateManager.State != GameState.Menu || preloader.IsOpen)
                return;

            wait.Terminate();
            action();
        }
    }
}
