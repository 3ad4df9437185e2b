using Game.Net;
using Game.UI;
using Game.UI.Base.Other;
using Game.UI.Presets;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol;
using Shared.Protocol.Lobby.Base;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>
/// The tournament that the server reports for one competition, with its rewards. The server sends no stages: they are worked out here from the settings and
/// the server's time, so just after a boundary the stage is new while the tournament is still the old one. A subclass brings the records and calls of its kind.
/// </summary>
/// <param name="shownKey">Where the id of the last announced tournament is stored, below the name of the subclass.</param>
/// <param name="refreshFlags">The changes on the server that concern it.</param>
public abstract class CompetitionController(string shownKey, NotifyFlags refreshFlags) : Controller
{
    const int Podium = 3;

    /// <summary>The timer runs this much longer than the stage, so that the stage is surely over on the server too.</summary>
    static readonly TimeSpan TimerDelay = TimeSpan.FromSeconds(5);

    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly GameSettings gameSettings = null!;
    [Inject] readonly ServerChangesController changes = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly ClanLeagueIconsPreset leagueIcons = null!;
    [Inject] readonly PersistenceController persistence = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    PersistenceValueSubscriber<string> tournamentsId = null!;
    Signal<TournamentInfo?> onChanged = null!;
    Signal onMilestonesChanged = null!, onTournamentRewardChanged = null!;
    DateTime stageEnd;
    IAsyncResponse? lastRefresh;
    TimerController.TimeMark sinceRefresh;

    /// <summary>Comes last after every refresh, also when no tournament is left.</summary>
    public ISignalSubsribe<TournamentInfo?> OnChanged => onChanged;

    public ISignalSubsribe OnMilestonesChanged => onMilestonesChanged;
    public ISignalSubsribe OnTournamentRewardChanged => onTournamentRewardChanged;

    public TournamentInfo? Tournament { get; private set; }

    /// <summary>None without a tournament, and for one that the settings don't know.</summary>
    public CompetitionRules? Rules { get; private set; }

    public List<MilestoneStatus> MilestoneRewardsDtos { get; private set; } = [];
    public RewardStatus TournamentReward { get; private set; }

    public bool HaveActiveTournament => Tournament != null;
    public bool IsQualified => Tournament is { IsQualified: true };
    public LeagueType League => Tournament?.League ?? LeagueType.Copper;
    public Sprite? LeagueIcon => Tournament?.GridLeague is { } league ? leagueIcons.GetSprite(league) : null;

    /// <summary>The number of the kind's own stage.</summary>
    public int Stage => Rules?.StageAt(Tournament!.BeginTime, Game.ServerTime) ?? FinishedStage;

    public bool IsUpcoming => Stage == CompetitionRules.Upcoming;
    public bool HasBegun => Rules == null || Stage >= Rules.FirstRound;
    public bool IsFinished => Stage == FinishedStage;

    /// <summary>Whether the tournament's window is the right one, and not that of an upcoming one.</summary>
    public bool IsPlaying => IsQualified && HasBegun;

    public string CurrentTimer => GetActiveTimer().ToTimeStringShort(TypeFormatTime.Days, 2);

    /// <summary>The player's side in pairs and places: the character, or its clan.</summary>
    public abstract ObjectId MyId { get; }

    /// <summary>From 1; 0 without a place.</summary>
    public int MyPlace => Tournament?.Places?.GetValueOrDefault(MyId) ?? 0;

    public virtual bool IHavePrizePlace => MyPlace is >= 1 and <= Podium;

    /// <summary>Whether the player's side is out of a knockout.</summary>
    public virtual bool IsMyClanLose => false;

    /// <summary>A player who joined the clan after the announcement only watches.</summary>
    public virtual bool IsNewClanMember => false;

    public bool HaveUnclaimedMileStonesReward => !IsFinished && MilestoneRewardsDtos.Exists(status => status.Stage == Stage && status.Reward.IsWaiting);
    public bool HaveUnclaimedTournamentReward => TournamentReward.IsWaiting && IsFinished && IHavePrizePlace;
    public bool HaveUnclaimedReward => HaveUnclaimedMileStonesReward || HaveUnclaimedTournamentReward;

    protected Rpc Rpc => rpcController.Rpc;
    protected GameSettings Settings => gameSettings;
    protected UIConfig Views => uiConfig;
    protected abstract int FinishedStage { get; }

    /// <summary>The time from the tournament's beginning to the end of the present stage.</summary>
    protected abstract TimeSpan CurrentDuration { get; }

    /// <summary>The points that the player's side has earned in the present stage.</summary>
    public abstract long GetEarnedPoints();

    /// <summary>The window that fits the stage and the player's status.</summary>
    public abstract UIInfo GetWindowView();

    public void OpenTournamentWindow()
    {
        if (HaveActiveTournament)
            GetWindowView().OpenOnce();
    }

    /// <summary>False once for each tournament, also over restarts: asking counts as having announced it.</summary>
    public bool TournamentIsShowed()
    {
        var id = $"{Tournament?.Id}";
        if (tournamentsId.Current == id)
            return true;

        tournamentsId.Current = id;
        return false;
    }

    /// <summary>What is left of the stage that the last refresh found. After its end a reading asks the server again, at most once a second.</summary>
    public TimeSpan GetActiveTimer()
    {
        var left = stageEnd - Game.ServerTime;
        if (left >= TimeSpan.Zero)
            return left;

        if (lastRefresh is { Resolved: true } && sinceRefresh.Time.TotalSeconds >= 1)
            GetTournaments();
        return TimeSpan.Zero;
    }

    public IReadOnlyList<CompetitionMilestone> GetMilestones() => [.. Rules?.Milestones[League] ?? []];

    /// <summary>The best place first.</summary>
    public List<PlaceReward> GetRewards() => [.. Rules?.Rewards[League] ?? []];

    public IReadOnlyList<CompetitionTaskDescriptor> GetTasks() => Rules?.Tasks ?? [];

    /// <summary>Every loot row of the bundle's tiers.</summary>
    public List<LootDescriptor> GetLoot(int bundleId) =>
        gameSettings.Loots.FindAll(loot => gameSettings.Bundles.Exists(row => row.Group == bundleId && row.LootTier == loot.Tier));

    public IAsyncResponse<TournamentInfo?> GetTournaments()
    {
        var answer = RequestTournament();
        lastRefresh = answer;
        sinceRefresh = timers.Mark();
        answer.Subscribe(result =>
        {
            if (result.IsSuccess)
                Take(result.Result);
        });
        return answer;
    }

    /// <summary>Offered to authors: forgets the tournament until the next refresh, and tells nobody.</summary>
    public void ResetTournaments()
    {
        Tournament = null;
        Rules = null;
    }

    /// <returns>None for an upcoming tournament, about which nothing is asked.</returns>
    public IAsyncResponse<List<MilestoneStatus>>? GetMilestoneRewards(ObjectId tournamentId)
    {
        if (IsUpcoming)
        {
            onMilestonesChanged.Fire();
            return null;
        }

        return RequestMilestones(tournamentId).OnSuccess(milestones =>
        {
            MilestoneRewardsDtos = milestones;
            onMilestonesChanged.Fire();
        });
    }

    public IAsyncResponse<RewardStatus> GetTournamentRewardStatus(ObjectId tournamentId) => RequestFinalReward(tournamentId).OnSuccess(status =>
    {
        TournamentReward = status;
        onTournamentRewardChanged.Fire();
    });

    /// <summary>The status is fetched anew after any answer.</summary>
    public IAsyncResponse<InventoryUpdatedResponse> ClaimMilestoneReward(int milestone, int stage, ObjectId tournamentId)
    {
        var answer = SendMilestoneClaim(tournamentId, stage, milestone);
        answer.Subscribe(_ => GetMilestoneRewards(tournamentId));
        return answer;
    }

    /// <inheritdoc cref="ClaimMilestoneReward"/>
    public IAsyncResponse<InventoryUpdatedResponse> ClaimTournamentReward(ObjectId tournamentId)
    {
        var answer = SendFinalClaim(tournamentId);
        answer.Subscribe(_ => GetTournamentRewardStatus(tournamentId));
        return answer;
    }

    protected static RewardStatus Read(TakenRewardDto? reward) => reward == null ? default : new(reward.Available, reward.Taken);

    protected static List<MilestoneStatus> Read<TStage, TMilestone>(IEnumerable<TakenMilestoneRewardDto<TStage, TMilestone>>? rewards)
        where TStage : struct, Enum where TMilestone : struct, Enum =>
        [.. rewards?.Select(it => new MilestoneStatus(Convert.ToInt32(it.Stage), Convert.ToInt32(it.Milestone), Read(it))) ?? []];

    /// <summary>After a failure the tournament is asked for again, which brings all the rest along.</summary>
    protected IAsyncResponse<T> RequestState<T>(IRequest<T> request) => rpcController.RequestState(request, () => GetTournaments());

    protected IAsyncResponse<InventoryUpdatedResponse> Claim<T>(IRequest<T> request) where T : InventoryUpdatedResponse =>
        Rpc.Request(request).Select(InventoryUpdatedResponse (answer) => answer);

    /// <summary>For the tournament that has just been taken.</summary>
    protected abstract CompetitionRules? FindRules();

    protected abstract IAsyncResponse<TournamentInfo?> RequestTournament();
    protected abstract IAsyncResponse<List<MilestoneStatus>> RequestMilestones(ObjectId tournamentId);
    protected abstract IAsyncResponse<RewardStatus> RequestFinalReward(ObjectId tournamentId);
    protected abstract IAsyncResponse<InventoryUpdatedResponse> SendMilestoneClaim(ObjectId tournamentId, int stage, int milestone);
    protected abstract IAsyncResponse<InventoryUpdatedResponse> SendFinalClaim(ObjectId tournamentId);

    protected override void OnPreinitialize()
    {
        onChanged = new(Lifetime);
        onMilestonesChanged = new(Lifetime);
        onTournamentRewardChanged = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        tournamentsId = new(Lifetime, persistence[GetType().Name][shownKey], "");
        changes.OnServerChanges.Subscribe(Lifetime, flags =>
        {
            if ((flags & refreshFlags) != 0)
                GetTournaments();
        });

        // The three competitions share one timer: when it is over all refresh, and the first answer sets the next.
        timers.OnTimerIsOver.Subscribe(Lifetime, (action, timer) =>
        {
            if (action == TimerAction.Finished && timer.TimerKind == TimerKind.Tournament)
                GetTournaments();
        });
        GetTournaments();
    }

    void Take(TournamentInfo? tournament)
    {
        Tournament = tournament;
        Rules = FindRules();
        if (tournament != null && Rules != null)
        {
            // First, since those who hear of the rewards read the time that is left.
            stageEnd = tournament.BeginTime + CurrentDuration;
            timers.AddTimer(new TimerInfo(TimerKind.Tournament, stageEnd + TimerDelay));

            MilestoneRewardsDtos = tournament.Milestones;
            TournamentReward = tournament.FinalReward;
            onMilestonesChanged.Fire();
            onTournamentRewardChanged.Fire();
        }

        onChanged.Fire(tournament);
    }
}
