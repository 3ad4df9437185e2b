using Game.Controllers.States;
using Game.Descriptions;
using Game.Net;
using Game.Social;
using Game.Tutorials;
using Game.UI;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Settings.Game;
using Shared.Protocol;
using Shared.Protocol.Lobby;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Sessions;

/// <summary>Starts missions: asks the server, which takes the energy and gives the battle its id, and then has the first stage loaded.</summary>
public sealed class SessionStartController : Controller
{
    /// <summary>Time for the lobby to answer the button before the loading screen covers it.</summary>
    const float LeaveLobbySeconds = 0.8f;

    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly SessionOptionsController sessionOptions = null!;
    [Inject] readonly SessionBuddyController buddies = null!;
    [Inject] readonly ClanMemberDtoToBuddyConverter buddyConverter = null!;
    [Inject] readonly UserEnergyController energy = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly TimerController timerController = null!;
    [Inject] readonly AudioController audio = null!;
    [Inject] readonly UIErrorMessageController errors = null!;
    [Inject] readonly BattleTutorialOrchestrator battleTutorials = null!;

    Signal onEnergyPropose = null!, onLeftBehind = null!;

    /// <summary>What <see cref="FinishStarting"/> waits for. Each answer takes the energy off the top bar, so the question is asked only once.</summary>
    IAsyncResponse<BattleBeginResponse>? lateAnswer;

    /// <summary>A start is under way; another one is ignored meanwhile.</summary>
    public bool IsSessionStarted { get; private set; }

    /// <summary>The player wants to play and lacks the energy: the lobby shows where to get more.</summary>
    public ISignalSubsribe OnEnergyPropose => onEnergyPropose;

    /// <summary>The server has begun the next mission when the player was on the way home from the last one's room. The lobby asks about it.</summary>
    public ISignalSubsribe OnLeftBehind => onLeftBehind;

    /// <summary>A tutorial battle that is still to be played takes the mission's place, and costs nothing.</summary>
    /// <param name="onStarted">Runs when the loading screen has been asked for; not after a refusal.</param>
    public void Start(SessionStartOptions options, Action? onStarted = null)
    {
        if (battleTutorials.HasPendingBattles)
        {
            battleTutorials.StartNextTutorialLevelIfNeeded();
            return;
        }

        if (!IsSessionStarted)
            Begin(options, onStarted);
        audio.PlayOneShot(AudioId.Button_play, 0.5f);
    }

    public void Start(Buddy buddy, SessionStartOptions options, Action? onStarted = null) => Start(options with { Buddies = [buddy] }, onStarted);

    public void Start(BuddyInfo buddy, SessionStartOptions options, Action? onStarted = null) =>
        Start(buddy.Buddy, options with { BuddyIds = [buddy.Id] }, onStarted);

    public void Start(ClanMemberDto member, SessionStartOptions options, Action? onStarted = null) =>
        Start(buddyConverter.Convert(member), options with { BuddyIds = [member.Profile.CharacterId] }, onStarted);

    /// <summary>A battle was left behind, mostly by ending the game, perhaps while it asked for one. The player has not yet chosen whether to go on.</summary>
    public bool HasInterruptedBattle => !IsSessionStarted && (!session.IsNewGame || sessionOptions.OpenCall != null);

    /// <summary>
    /// Asks again for the battle whose answer had not come when the last run ended. The server knows the call by its id, and takes the energy once.
    /// </summary>
    public void FinishStarting(Action onReady)
    {
        if (IsSessionStarted || sessionOptions.OpenCall is not { } callId)
        {
            onReady();
            return;
        }

        var options = sessionOptions.StartOptions;
        if (lateAnswer is not { Resolved: false })
            lateAnswer = rpcController.RequestUntilAnswered(RequestFor(options), callId);
        lateAnswer.Subscribe(answer =>
        {
            // The player may have started another battle before this answer came.
            if (sessionOptions.OpenCall == callId)
            {
                if (answer.Result is { } begun)
                    StoreSession(options with { BattleId = begun.BattleId });
                else
                    sessionOptions.Reset();
            }

            onReady();
        });
    }

    protected override void OnPreinitialize()
    {
        onEnergyPropose = new(Lifetime);
        onLeftBehind = new(Lifetime);
    }

    void Begin(SessionStartOptions options, Action? onStarted)
    {
        if (!energy.CanSpendEnergy(options.Buddies == null ? settings.Constants.EnergyForBattle : settings.Constants.EnergyForBattleWithSnapshot))
        {
            if (stateManager.State.Is(GameState.Menu))
                onEnergyPropose.Fire();
            else
                LeaveWonRoom(ErrorCode.NotEnoughEnergy);
            return;
        }

        IsSessionStarted = true;
        var isInWonRoom = stateManager.State.Is(GameState.PlayBase);
        var callId = RemoteRequest.NewCallId();
        sessionOptions.SaveStartOptions(options, didStartOffline: false, callId);
        rpcController.Rpc.Request(RequestFor(options), callId).Subscribe(answer =>
        {
            if (answer is { IsSuccess: true, Result: { } begun })
            {
                var begunOptions = options with { BattleId = begun.BattleId };
                if (isInWonRoom && (preloader.IsOpen || !stateManager.State.Is(GameState.PlayBase)))
                    LeaveBehind(begunOptions);
                else
                    StartSession(begunOptions, onStarted);
                return;
            }

            IsSessionStarted = false;
            sessionOptions.Reset();
            if (stateManager.State.Is(GameState.PlayBase))
                LeaveWonRoom(answer.Error);
            else
                errors.ShowError(answer.Error);
        });
    }

    /// <summary>The last result has closed, and nothing else in its room leads on. The lobby tells why the player is there.</summary>
    void LeaveWonRoom(ErrorCode reason)
    {
        // Entering the lobby closes every view, a message too.
        WhenInLobby(() => errors.ShowError(reason));
        stateManager.SetState(GameState.Menu, usePreloader: true);
    }

    void LeaveBehind(SessionStartOptions options) => WhenInLobby(() =>
    {
        StoreSession(options);
        IsSessionStarted = false;
        onLeftBehind.Fire();
    });

    /// <summary>Runs the action at once, or when the player gets there.</summary>
    void WhenInLobby(Action action)
    {
        if (stateManager.State.Is(GameState.Menu))
        {
            action();
            return;
        }

        var onTheWay = Lifetime.DefineNested();
        stateManager.SubscribeOnEnter(onTheWay.Lifetime, GameState.Menu, () =>
        {
            onTheWay.Terminate();
            action();
        });
    }

    static IRequest<BattleBeginResponse> RequestFor(SessionStartOptions options)
    {
        var (chapter, mission) = (options.ChapterMission.Chapter.ToInt(), options.ChapterMission.Mission.ToInt());
        return options.Buddies == null
            ? new BattleBeginRequest { Chapter = chapter, Mission = mission }
            : new BattleWithSnapshotBeginRequest { Chapter = chapter, Mission = mission, MemberId = options.BuddyIds![0] };
    }

    /// <summary>From here on the session outlasts the end of the program.</summary>
    void StoreSession(SessionStartOptions options)
    {
        sessionOptions.SaveStartOptions(options, didStartOffline: false);
        campaign.SetSelectedMission(options.ChapterMission.Chapter, options.ChapterMission.Mission.Id);
        session.Reset();
        buddies.SetBuddies(options.Buddies);
        if (options.UseCheat)
            session.CheatStart(options);
        session.MarkPaid();
    }

    void StartSession(SessionStartOptions options, Action? onStarted)
    {
        StoreSession(options);
        if (stateManager.State.Is(GameState.Play))
            Enter(() => session.Start(SessionBeginning.FirstLevelOf(options.ChapterMission)));
        else
            timerController.Delay(Lifetime, LeaveLobbySeconds, () => Enter(() => preloader.RunBehind(Lifetime, EnterPlay)));

        // A player who has gone home from the last room meanwhile has ended the session.
        void EnterPlay()
        {
            if (!session.IsNewGame)
                stateManager.SetState(GameState.Play);
        }

        void Enter(Action loadFirstStage)
        {
            loadFirstStage();
            onStarted?.Invoke();
            IsSessionStarted = false;
        }
    }

    /// <summary>What a session is started with. It is stored while the session runs.</summary>
    public struct SessionStartOptions
    {
        public ChapterMission ChapterMission;

        /// <summary>For developers: begin with the level <see cref="LevelId"/> of a step of <see cref="StepCategory"/>.</summary>
        public bool UseCheat;

        public ChapterStepCategory StepCategory;
        public int LevelId;
        public Buddy[]? Buddies;

        /// <summary>The clan members behind the buddies.</summary>
        public ObjectId[]? BuddyIds;

        public ObjectId BattleId;
        public StartInterfaceType StartInterface;
    }
}
