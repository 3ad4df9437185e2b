using Game.Analytics;
using Game.Controllers.States;
using Game.Descriptions;
using Game.Worlds;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Roulette;

namespace Game.Sessions;

/// <summary>
/// The running play session, as all others see it: where it stands, and what can be done with it. How it begins, is played and ends is the
/// business of <see cref="SessionBeginning"/>, <see cref="SessionStages"/> and <see cref="SessionEnding"/>.
/// </summary>
public sealed class GameSessionController : Controller, IControllersCollection
{
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly GameSessionModel record = null!;
    [Inject] readonly StageSummaryModel summary = null!;
    [Inject] readonly SessionIsNewGameModel isNewGameModel = null!;
    [Inject] readonly SessionOptionsController options = null!;
    [Inject] readonly SessionBuddyController buddies = null!;
    [Inject] readonly SessionHealthController health = null!;
    [Inject] readonly UserCampaignController campaign = null!;

    readonly SessionFlowController flow = new();
    readonly SessionBeginning beginning = new();
    readonly SessionStages stages = new();
    readonly SessionEnding ending = new();

    /// <summary>No stage has been loaded since the last session ended.</summary>
    public bool IsNewGame => isNewGameModel.IsNewGame;

    public bool IsGameSessionStarted { get; internal set; }

    /// <summary>The stage is over; the next one, or the session's end, is on its way.</summary>
    public bool IsTerminating { get; internal set; }

    public bool UserAbortedSession { get; internal set; }

    /// <summary>Set and read by the lobby and the result window only.</summary>
    public bool SessionKilled { get; set; }

    /// <summary>The recorded battle that <see cref="GameState.PlaySnapshot"/> shows.</summary>
    public EngineSnapshot? Snapshot { get; set; }

    /// <summary>A recorded battle runs: nothing in it is earned or stored.</summary>
    public bool IsReplay => stateManager.State.Is(GameState.PlaySnapshot);

    public StageSummary AccumulativeSummary => summary.Summary;
    public bool HaveBuddy => buddies.HasBuddy;
    public Buddy[] Buddies => buddies.Buddies;
    public bool CanOpenNextChapter => !HaveBuddy;

    // Its place in the mission.

    public ChapterId ChapterId => Level.Chapter.Id;
    public ChapterMission ChapterMission => Level.ChapterMission;
    public bool IsDungeon => Mission?.Type == MissionType.Dungeon;
    public int GetCurrentSessionStepIndex => Level.Step.Index;

    /// <summary>The number of the present level in its mission, from 0.</summary>
    public int LevelNumber => Mission?.GetLevelsCompleted(Level.Step) ?? 0;

    /// <summary>The number of the mission's last level.</summary>
    public int LastLevelNumber => Mission?.Steps.Sum(step => step.LevelsToComplete) - 1 ?? 0;

    public int LevelNumberAnalytics => IsChapterCompleted ? -1 : (Mission?.GetLevelsCompleted(Level.Step with { Index = Level.Step.Index + 1 }) ?? 0) - 1;

    public string GetSessionDataForAnalytic =>
        $"W{campaign.CurrentChapterId.ToInt()}_M{campaign.CurrentMissionId.ToInt()}_R{LevelNumber}"
            + $"_N{AnalyticsPrefs.GetRunCountInWorld(Level.Chapter, Level.Mission)}";

    /// <summary>Of the hero in the present mission.</summary>
    public int HighestLevel => Mission?.GetHighestLevel() ?? int.MaxValue;

    public SessionLevelUp SessionLevelUp => Mission?.GetSessionLevelUp(Level.Step.Index) ?? default;
    public SessionLevelUp SessionNextLevelUp => Mission?.GetSessionLevelUp(Level.Step.Index + 1) ?? default;

    internal MissionDescription? Mission => descriptions.GetMissionDescription(ChapterMission);

    MissionLevel Level => record.Session.CurrentMissionLevel;

    // Its beginning.

    public bool IsRestoring => record.Session.IsRestoring;
    public bool IsRestoredLevelCompleted => record.Session.IsRestoredLevelCompleted;

    /// <summary>False after another game was restored on this device.</summary>
    public bool IsOfThisAccount => options.IsOfThisAccount;

    /// <summary>The hero is not dead, and belongs to the account that plays now.</summary>
    public bool CanRestore => (health.IsAlive || !health.Initialized) && IsOfThisAccount;

    /// <inheritdoc cref="SessionBeginning.Reset"/>
    public void Reset() => beginning.Reset();

    /// <summary>The session is paid for: from now on it outlasts the end of the program, though its first room is still to be loaded.</summary>
    public void MarkPaid() => isNewGameModel.MarkNotNew();

    /// <inheritdoc cref="SessionBeginning.PrepareRestore"/>
    public void PrepareRestore() => beginning.PrepareRestore();

    /// <inheritdoc cref="SessionBeginning.ValidateAndFix"/>
    public bool ValidateAndFix() => beginning.ValidateAndFix();

    /// <inheritdoc cref="SessionBeginning.CheatStart"/>
    public void CheatStart(SessionStartController.SessionStartOptions start) => beginning.CheatStart(start);

    // Its stages.

    /// <summary>At the start of every stage, not only the first.</summary>
    public ISignalSubsribe<SessionStartController.SessionStartOptions> OnSessionStarted => stages.OnSessionStarted;

    /// <summary>A stage has been chosen.</summary>
    public ISignalSubsribe<ChapterStepCategory> OnChapterChanged => stages.OnChapterChanged;

    /// <summary>Fires when the world of a stage has been asked for.</summary>
    public ISignalSubsribe<ChapterStepCategory> OnChapterLoaded => stages.OnChapterLoaded;

    /// <summary>Fires when the world of a stage has been exited; the record still names it.</summary>
    public ISignalSubsribe<IWorldHandler> OnStageFinished => stages.OnStageFinished;

    public ISignalSubsribe<StageSummary, RouletteRewardItemData> OnGetWheelSummary => stages.OnGetWheelSummary;
    public ISignalSubsribe<RouletteItemDescription, RouletteType> OnGetWheelDescription => stages.OnGetWheelDescription;

    public IWorldHandler? Handler => stages.Handler;
    public bool HasWorld => Handler != null;
    public ChapterStepCategory ChapterCategory => stages.ChapterCategory;
    public bool CurrentLevelIsBattleLevel => ChapterCategory != ChapterStepCategory.Roulette;
    public StageResult LastStageResult => flow.LastStageResult;
    public bool IsChapterCompleted => LastStageResult == StageResult.NextChapter;

    /// <inheritdoc cref="SessionStages.Start(MissionLevel)"/>
    public void Start(MissionLevel level) => stages.Start(level);

    /// <inheritdoc cref="SessionStages.SubmitStageResult"/>
    public void SubmitStageResult(StageSummary stage) => stages.SubmitStageResult(stage);

    /// <inheritdoc cref="SessionStages.SubmitAndDepositWheel"/>
    public void SubmitAndDepositWheel(RouletteRewardItemData reward) => stages.SubmitAndDepositWheel(reward);

    /// <summary>The stored record, to look at.</summary>
    public GameSession GetGameSession() => record.Session;

    // Its end.

    public ISignalSubsribe<SessionResult> OnSessionEnded => ending.OnSessionEnded;

    /// <summary>The session has ended with its mission won, and without a buddy.</summary>
    public ISignalSubsribe<SessionResult> OnChapterCompleted => ending.OnChapterCompleted;

    public SessionResult? LastResult => ending.LastResult;
    public GameTerminatingType GameTerminatingType => ending.GameTerminatingType;

    /// <summary>The session ends in the middle of a room; what the listener submits is still part of the result.</summary>
    public void SubscribeOnSessionEnded(Lifetime lifetime, Action listener) => ending.OnSessionCanceled.Subscribe(lifetime, listener);

    public void SetUserAborted() => UserAbortedSession = true;

    /// <inheritdoc cref="SessionEnding.Leave"/>
    public void Leave() => ending.Leave();

    /// <inheritdoc cref="SessionEnding.KillSession"/>
    public void KillSession(GameTerminatingType type) => ending.KillSession(type);

    public IEnumerable<Binding> Bindings() => [new Binding(flow), new Binding(beginning), new Binding(stages), new Binding(ending)];
}
