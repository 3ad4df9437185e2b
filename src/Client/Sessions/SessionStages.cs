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
/// Plays a session: loads stage after stage and adds up what they yield. Each change is stored at once, so
/// that it outlasts the end of the program.
/// </summary>
sealed class SessionStages : Controller
{
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly GameSessionModel record = null!;
    [Inject] readonly StageSummaryModel summary = null!;
    [Inject] readonly SessionFlowController flow = null!;
    [Inject] readonly SessionEnding ending = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly WorldController worldController = null!;
    [Inject] readonly SessionOptionsController options = null!;
    [Inject] readonly SessionCoinController coins = null!;
    [Inject] readonly SessionCrystalController crystals = null!;
    [Inject] readonly WorldPassiveAbilityController abilities = null!;

    public Signal<SessionStartController.SessionStartOptions> OnSessionStarted { get; private set; } = null!;
    public Signal<ChapterStepCategory> OnChapterChanged { get; private set; } = null!;
    public Signal<ChapterStepCategory> OnChapterLoaded { get; private set; } = null!;
    public Signal<IWorldHandler> OnStageFinished { get; private set; } = null!;
    public Signal<StageSummary, RouletteRewardItemData> OnGetWheelSummary { get; private set; } = null!;
    public Signal<RouletteItemDescription, RouletteType> OnGetWheelDescription { get; private set; } = null!;

    /// <summary>The world of the present stage; it stays until the loading screen covers it.</summary>
    public IWorldHandler? Handler { get; private set; }

    public ChapterStepCategory ChapterCategory { get; private set; }

    MissionLevel Level => record.Session.CurrentMissionLevel;

    /// <summary>Starts a session with this level, in place of the world that the last one has left. That shows until the loading screen covers it.</summary>
    public void Start(MissionLevel level) => preloader.RunBehind(Lifetime, () =>
    {
        if (Handler != null && !session.IsNewGame)
            StartNext(level);
    });

    public void Announce(SessionStartController.SessionStartOptions start)
    {
        session.IsGameSessionStarted = true;
        OnSessionStarted.Fire(start);
    }

    /// <summary>A room is won: its yield is the session's, and a resumed session will begin here.</summary>
    public void SubmitStageResult(StageSummary stage)
    {
        BugsnagHelper.LeaveBreadcrumb(session.IsGameSessionStarted ? "[StageResult] Not null" : "[StageResult] Session is null");
        summary.Add(stage);
        record.Change(stored =>
        {
            stored.SaveRestorePoint();
            if (!stored.IsRestoring)
                stored.ClearNextLevelId();
        });
    }

    public void SubmitAndDepositWheel(RouletteRewardItemData reward)
    {
        if (reward.RouletteType != RouletteType.Advertising)
            MarkEncounterUsed();
        var prize = reward.ToSummary();
        reward.StageSummary = prize;
        summary.Add(prize);
        coins.Coins += prize.Gold;
        crystals.Crystal += prize.Crystal;
        OnGetWheelSummary.Fire(prize, reward);
        OnGetWheelDescription.Fire(reward.Description, reward.RouletteType);
    }

    protected override void OnPreinitialize()
    {
        OnSessionStarted = new(Lifetime);
        OnChapterChanged = new(Lifetime);
        OnChapterLoaded = new(Lifetime);
        OnStageFinished = new(Lifetime);
        OnGetWheelSummary = new(Lifetime);
        OnGetWheelDescription = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        stateManager.SubscribeOnEnter(Lifetime, GameState.Play, () => StartNext());
        stateManager.SubscribeOnExit(Lifetime, GameState.PlayBase, Stop);
        stateManager.SubscribeOnEnter(Lifetime, GameState.PlaySnapshot, StartSnapshot);
        stateManager.SubscribeOnExit(Lifetime, GameState.PlaySnapshot, Stop);
        abilities.OnNpcAbilityAdded.Subscribe(Lifetime, _ => MarkEncounterUsed());

        // If a level can't be built, the rewards earned before it are still paid.
        worldController.OnLoadFailed.Subscribe(Lifetime, failed =>
        {
            if (failed == Handler)
                ending.KillSession(GameTerminatingType.Undefined);
        });
    }

    /// <param name="level">None for the one that the flow chooses.</param>
    void StartNext(MissionLevel? level = null)
    {
        session.UserAbortedSession = false;
        Log.Write(LogType.Log, $"Start: {Level}");
        record.Change(stored =>
        {
            flow.InitializeLevelPass(stored);
            if (level is { } given)
                (stored.CurrentMissionLevel, stored.NextLevelId) = (given, given.LevelId);
        });
        session.MarkPaid();
        var stage = Load(snapshot: null, TypeOf(record.Session));
        stage.SubscribeOnExit(stage.Lifetime, OnExit);
        Announce(options.StartOptions);
    }

    /// <summary>Shows a recorded battle. It belongs to no session: nothing is earned or stored, and its end leads back to the lobby.</summary>
    void StartSnapshot()
    {
        var replay = Load(session.Snapshot, WorldType.Default);
        replay.SubscribeOnExit(replay.Lifetime, _ => ending.GoToLobby());
    }

    /// <summary>The first stage of a resumed session is one that was won.</summary>
    static WorldType TypeOf(GameSession stored) =>
        !(stored.IsRestoring && stored.IsRestoredLevelCompleted) ? WorldType.Default
        : stored.CurrentMissionLevel is { NpcType: 0, NpcInteracted: false } ? WorldType.Restoring
        : WorldType.Continue;

    IWorldHandler Load(EngineSnapshot? snapshot, WorldType type)
    {
        session.IsTerminating = false;
        Log.Write(LogType.Log, $"stageNumber = {session.LevelNumber}");
        ChapterCategory = session.Mission!.Steps[Level.Step.Index].Category;
        OnChapterChanged.Fire(ChapterCategory);
        var stage = Handler = worldController.Load(Level, snapshot, type, session.HaveBuddy ? PlayType.Buddy : PlayType.Default);
        OnChapterLoaded.Fire(ChapterCategory);
        return stage;
    }

    void OnExit(IWorldHandler stage)
    {
        // The player has left already, and the world only waits for the loading screen.
        if (session.IsNewGame)
            return;

        OnStageFinished.Fire(stage);
        record.Change(stored => flow.SubmitResult(stored, stage.ExitReason));
        var isLast = flow.LastStageResult is StageResult.Lost or StageResult.NextChapter;
        if (isLast && ending.StaysInRoom)
        {
            ending.KillSession(GameTerminatingType.Undefined);
            return;
        }

        session.IsTerminating = true;
        preloader.RunBehind(Lifetime, () =>
        {
            if (session.IsNewGame)
                return;
            if (isLast)
                ending.KillSession(GameTerminatingType.Undefined);
            else
                StartNext();
        });
    }

    /// <summary>
    /// Takes the world away, behind the loading screen. Where that is up already it takes a frame, since the
    /// session still ends with its world.
    /// </summary>
    void Stop()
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

    void MarkEncounterUsed() => record.Change(stored =>
    {
        stored.CurrentMissionLevel.NpcInteracted = true;
        stored.ClearNextLevelId();
    });
}
