using Game.Controllers.States;
using Game.Descriptions;
using Game.Worlds;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Roulette;
using Platform;

namespace Game.Sessions;

/// <summary>
/// The running play session: it loads stage after stage, adds up what they yield and ends with a result. Every change is stored at
/// once, so that a session outlasts the end of the program.
/// </summary>
/// <remarks>
/// There are two copies of the record. The flow works on one, which is stored at a stage's start, finish and exit. What happens
/// between those (an encounter, a boss's death) is written to both by <see cref="ChangeRecord"/>.
/// </remarks>
public sealed partial class GameSessionController : Controller
{
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly WorldController worldController = null!;
    [Inject] readonly GameSessionModel model = null!;
    [Inject] readonly StageSummaryModel summaryModel = null!;
    [Inject] readonly CompletedLevelsModel completedLevels = null!;
    [Inject] readonly SessionIsNewGameModel isNewGameModel = null!;
    [Inject] readonly SessionOptionsController options = null!;
    [Inject] readonly SessionBuddyController buddies = null!;
    [Inject] readonly SessionCoinController coins = null!;
    [Inject] readonly SessionCrystalController crystals = null!;
    [Inject] readonly WorldPassiveAbilityController abilities = null!;

    SessionFlowController flow = null!;
    Signal<IWorldHandler> onStageFinished = null!;
    Signal<SessionStartController.SessionStartOptions> onSessionStarted = null!;
    Signal<ChapterStepCategory> onChapterChanged = null!, onChapterLoaded = null!;
    Signal<StageSummary, RouletteRewardItemData> onGetWheelSummary = null!;
    Signal<RouletteItemDescription, RouletteType> onGetWheelDescription = null!;

    /// <summary>At the start of every stage, not only the first.</summary>
    public ISignalSubsribe<SessionStartController.SessionStartOptions> OnSessionStarted => onSessionStarted;

    /// <summary>A stage has been chosen.</summary>
    public ISignalSubsribe<ChapterStepCategory> OnChapterChanged => onChapterChanged;

    /// <summary>Fires when the world of a stage has been asked for.</summary>
    public ISignalSubsribe<ChapterStepCategory> OnChapterLoaded => onChapterLoaded;

    /// <summary>Fires when the world of a stage has been exited; the record still names it.</summary>
    public ISignalSubsribe<IWorldHandler> OnStageFinished => onStageFinished;

    public ISignalSubsribe<StageSummary, RouletteRewardItemData> OnGetWheelSummary => onGetWheelSummary;
    public ISignalSubsribe<RouletteItemDescription, RouletteType> OnGetWheelDescription => onGetWheelDescription;

    public IWorldHandler? Handler { get; private set; }
    public bool HasWorld => Handler != null;

    /// <summary>The recorded battle that <see cref="GameState.PlaySnapshot"/> shows.</summary>
    public EngineSnapshot? Snapshot { get; set; }

    /// <summary>A recorded battle runs: nothing in it is earned or stored.</summary>
    public bool IsReplay => stateManager.State.Is(GameState.PlaySnapshot);

    /// <summary>No stage has been loaded since the last session ended.</summary>
    public bool IsNewGame => isNewGameModel.IsNewGame;

    public bool IsGameSessionStarted { get; private set; }

    /// <summary>The stage is over; the next one, or the session's end, is on its way.</summary>
    public bool IsTerminating { get; private set; }

    public StageSummary AccumulativeSummary => summaryModel.Summary;
    public ChapterStepCategory ChapterCategory { get; private set; }
    public bool CurrentLevelIsBattleLevel => ChapterCategory != ChapterStepCategory.Roulette;
    public ChapterId ChapterId => Level.Chapter.Id;
    public ChapterMission ChapterMission => Level.ChapterMission;
    public bool IsDungeon => Mission?.Type == MissionType.Dungeon;
    public int GetCurrentSessionStepIndex => Level.Step.Index;

    /// <summary>The number of the present level in its mission, from 0.</summary>
    public int LevelNumber => Mission?.GetLevelsCompleted(Level.Step) ?? 0;

    public int LevelNumberAnalytics => IsChapterCompleted ? -1 : (Mission?.GetLevelsCompleted(Level.Step with { Index = Level.Step.Index + 1 }) ?? 0) - 1;

    /// <summary>Of the hero in the present mission.</summary>
    public int HighestLevel => Mission?.GetHighestLevel() ?? int.MaxValue;

    public SessionLevelUp SessionLevelUp => Mission?.GetSessionLevelUp(Level.Step.Index) ?? default;
    public SessionLevelUp SessionNextLevelUp => Mission?.GetSessionLevelUp(Level.Step.Index + 1) ?? default;

    public StageResult LastStageResult => flow.LastStageResult;
    public bool IsChapterCompleted => LastStageResult == StageResult.NextChapter;

    public bool HaveBuddy => buddies.HasBuddy;
    public Buddy[] Buddies => buddies.Buddies;
    public bool CanOpenNextChapter => !HaveBuddy;

    MissionLevel Level => model.Session.CurrentMissionLevel;
    MissionDescription? Mission => descriptions.GetMissionDescription(ChapterMission);

    /// <summary>The stored record, to look at.</summary>
    public GameSession GetGameSession() => model.Session;

    /// <summary>Changes the record from outside of the flow, and stores it.</summary>
    public void ChangeRecord(Action<GameSession> change)
    {
        if (flow.Session is { } working)
            change(working);
        var stored = model.Session.Clone();
        change(stored);
        model.Session = stored;
    }

    /// <summary>The session is paid for: from now on it outlasts the end of the program, though its first room is still to be loaded.</summary>
    public void MarkPaid() => isNewGameModel.MarkNotNew();

    /// <summary>Starts the next stage.</summary>
    public void Start() => StartPlaying(level: null);

    /// <summary>Starts a session with this level, in place of the world that the last one has left. That shows until the loading screen covers it.</summary>
    public void Start(MissionLevel level) => BehindLoadingScreen(() =>
    {
        if (HasWorld && !IsNewGame)
            StartPlaying(level);
    });

    /// <summary>Shows a recorded battle. It belongs to no session: nothing is earned, and its end leads back to the lobby.</summary>
    public void StartSnapshot() => StartStage(Snapshot);

    /// <summary>Takes the world away, behind the loading screen. Where that is up already it takes a frame, since the session still ends with its world.</summary>
    public void Stop()
    {
        var showing = Lifetime.DefineNested();
        preloader.Open(showing.Lifetime, () => FrameLoop.Post(() =>
        {
            if (showing.IsTerminated)
                return;

            Handler = null;
            worldController.Unload();
            worldController.UnloadUnusedEnvironment();
            showing.Terminate();
        }));
    }

    /// <summary>A room is won: its yield is the session's, and a resumed session will begin here.</summary>
    public void SubmitStageResult(StageSummary summary)
    {
        BugsnagHelper.LeaveBreadcrumb(flow.Session == null ? "[StageResult] Session is null" : "[StageResult] Not null");
        SubmitReward(summary);
        if (flow.Session is not { } session)
            return;

        flow.SaveRestorePoint();
        if (!session.IsRestoring)
            flow.ClearNextLevelId();
        SaveSession(session);
    }

    public void SubmitAndDepositWheel(RouletteRewardItemData reward)
    {
        if (reward.RouletteType != RouletteType.Advertising)
            MarkEncounterUsed();
        var summary = reward.ToSummary();
        reward.StageSummary = summary;
        SubmitReward(summary);
        coins.Coins += summary.Gold;
        crystals.Crystal += summary.Crystal;
        onGetWheelSummary.Fire(summary, reward);
        onGetWheelDescription.Fire(reward.Description, reward.RouletteType);
    }

    protected override void OnPreinitialize()
    {
        flow = new(descriptions, completedLevels);
        onSessionStarted = new(Lifetime);
        onChapterChanged = new(Lifetime);
        onChapterLoaded = new(Lifetime);
        onStageFinished = new(Lifetime);
        onGetWheelSummary = new(Lifetime);
        onGetWheelDescription = new(Lifetime);
        onSessionCanceled = new(Lifetime);
        onSessionEnded = new(Lifetime);
        onChapterCompleted = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        stateManager.SubscribeOnEnter(Lifetime, GameState.Play, Start);
        stateManager.SubscribeOnExit(Lifetime, GameState.PlayBase, Stop);
        stateManager.SubscribeOnEnter(Lifetime, GameState.PlaySnapshot, StartSnapshot);
        stateManager.SubscribeOnExit(Lifetime, GameState.PlaySnapshot, Stop);
        abilities.OnNpcAbilityAdded.Subscribe(Lifetime, _ => MarkEncounterUsed());

        // What was earned before a level that can't be built is still paid.
        worldController.OnLoadFailed.Subscribe(Lifetime, failed =>
        {
            if (failed == Handler)
                KillSession(GameTerminatingType.Undefined);
        });
    }

    /// <param name="level">None for the one that the flow chooses.</param>
    void StartPlaying(MissionLevel? level)
    {
        UserAbortedSession = false;
        StartStage(snapshot: null, level);
        IsGameSessionStarted = true;
        onSessionStarted.Fire(options.StartOptions);
    }

    void StartStage(EngineSnapshot? snapshot, MissionLevel? level = null)
    {
        IsTerminating = false;
        Log.Write(LogType.Log, $"Start: {Level}");
        var session = model.Session;
        flow.InitializeLevelPass(session);
        if (level is { } given)
            (session.CurrentMissionLevel, session.NextLevelId) = (given, given.LevelId);
        SaveSession(session);
        Log.Write(LogType.Log, $"stageNumber = {LevelNumber}");

        ChapterCategory = Mission!.Steps[Level.Step.Index].Category;
        onChapterChanged.Fire(ChapterCategory);
        Load(Level, snapshot);
        onChapterLoaded.Fire(ChapterCategory);
    }

    void Load(MissionLevel level, EngineSnapshot? snapshot)
    {
        var worldType = !(IsRestoring && IsRestoredLevelCompleted) ? WorldType.Default
            : level.NpcIsActive || level.NpcInteracted ? WorldType.Continue
            : WorldType.Restoring;
        Handler = worldController.Load(level, snapshot, worldType, HaveBuddy ? PlayType.Buddy : PlayType.Default);
        if (snapshot != null)
        {
            Handler.SubscribeOnExit(Handler.Lifetime, _ => GoToLobby());
            return;
        }

        MarkPaid();
        Handler.SubscribeOnExit(Handler.Lifetime, OnExit);
    }

    void OnExit(IWorldHandler world)
    {
        // The player has left already, and the world only waits for the loading screen.
        if (IsNewGame)
            return;

        onStageFinished.Fire(world);
        var result = flow.SubmitResult(world.ExitReason);
        SaveSession(flow.Session!);
        if (result == StageResult.NextChapter && StaysInRoom)
        {
            KillSession(GameTerminatingType.Undefined);
            return;
        }

        IsTerminating = true;
        BehindLoadingScreen(() =>
        {
            if (IsNewGame)
                return;
            if (result is StageResult.Lost or StageResult.NextChapter)
                KillSession(GameTerminatingType.Undefined);
            else
                Start();
        });
    }

    void BehindLoadingScreen(Action change)
    {
        var showing = Lifetime.DefineNested();
        preloader.Open(showing.Lifetime, () =>
        {
            change();
            showing.Terminate();
        });
    }

    void SubmitReward(StageSummary summary)
    {
        summaryModel.Summary += summary;
        if (AccumulativeSummary.BattlesCompleted < 0)
            Log.Write(LogType.Error, "Some Error");
    }

    void SaveSession(GameSession session) => model.Session = session.Clone();

    void MarkEncounterUsed() => ChangeRecord(session =>
    {
        session.CurrentMissionLevel.NpcInteracted = true;
        session.NextLevelId = -1;
    });
}
