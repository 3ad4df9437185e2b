using Game.Controllers.States;
using Game.Net;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;

namespace Game;

/// <summary>
/// Rewards for the time spent online in one day. The device counts the time; the server knows what was claimed and when the day ends. During
/// a battle the server is not asked: that is made up for when the battle is left.
/// </summary>
public sealed class UserOnlineTimeRewardController : Controller
{
    const float CheckPeriod = 1, LongestFrame = 1;

    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly Events events = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly PersistenceController persistence = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly GameSettingsCache settingsCache = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly EquipmentRewardController equipmentRewards = null!;
    [Inject] readonly TimerController timers = null!;

    Signal onRewardStateChanged = null!;
    PersistenceValueSubscriber<float> savedTime = null!;
    PersistenceValueSubscriber<long> resetTime = null!;

    /// <summary>The <see cref="resetTime"/> whose day has been ended: it stays in the past until the server names the next one.</summary>
    PersistenceValueSubscriber<long> endedDay = null!;

    // Seconds. A float would stop adding a frame exactly after some hours.
    double onlineTime;

    /// <summary>The online time of the ended day. The server may answer that the day has not ended: then the device's clock had jumped.</summary>
    double endedOnlineTime;

    float sinceCheck;
    bool isPaused, needsUpdate;

    /// <summary>The numbers of the rewards that were claimed today.</summary>
    public List<int> ClamedRewards { get; private set; } = [];

    /// <summary>The bundle of the reward that an advert doubles.</summary>
    public int DoubleRewardItemId { get; private set; }

    /// <summary>In the order of their numbers.</summary>
    public List<RewardInfo> RewardInfoList { get; } = [];

    public List<OnlineTimeRewardDescriptor> RewardList => settings.OnlineTimeRewards;

    /// <summary>The first reward that is neither claimed nor claimable.</summary>
    public RewardInfo? TargetReward { get; private set; }

    public bool HaveTargetReward => TargetReward != null;

    /// <summary>Those that take an advert don't count.</summary>
    public bool HaveUnclaimedRewards => RewardInfoList.Exists(reward => reward.CanClaim && !reward.AllowIncreaseByAd);

    /// <summary>Fires when the rewards have been worked out anew, by an answer of the server or by the time that has passed.</summary>
    public ISignalSubsribe OnRewardStateChanged => onRewardStateChanged;

    /// <summary>Seconds; 0 without a target.</summary>
    public int TimeToNextReward => TargetReward == null ? 0 : TargetReward.Time * 60 - (int)onlineTime;

    public string TimeToNextRewardStr => TimeSpan.FromSeconds(Math.Max(TimeToNextReward, 1)).ToTimeStringShort(TypeFormatTime.Minute, 2);

    /// <summary>Seconds until the day ends.</summary>
    public int TimeToReset => (int)(ResetDateTime - Game.ServerTime).TotalSeconds;

    public string TimeToResetStr => TimeSpan.FromSeconds(TimeToReset).ToString();

    /// <summary>When the day ends, in the server's time.</summary>
    public DateTime ResetDateTime
    {
        get => Game.ToDate(resetTime.Current);
        set => resetTime.Current = Game.ToTime(value);
    }

    bool IsInBattle => stateManager.State.Is(GameState.PlayBase);

    /// <summary>Asks the server what was claimed; in a battle the list is only made anew from what the device knows.</summary>
    public void UpdateInGameRewardsState()
    {
        needsUpdate = IsInBattle;
        if (IsInBattle)
        {
            UpdateRewardInfoList();
            return;
        }

        rpc.RequestState(new OnlineTimeRewardGetClaimedRequest(), UpdateInGameRewardsState).OnSuccess(TakeServerState);
    }

    public IAsyncResponse<OnlineTimeRewardClaimResponse> ClaimReward(int number) =>
        rpc.Rpc.Request(new OnlineTimeRewardClaimRequest { RewardNumber = number }).OnSuccess(answer =>
        {
            equipmentRewards.ShowCreated(answer.InventoryDelta);

            // The server's list may be long in coming.
            ClamedRewards.Add(number);
            UpdateRewardInfoList();
            UpdateInGameRewardsState();
        });

    protected override void OnPreinitialize()
    {
        onRewardStateChanged = new(Lifetime);
        var node = persistence[nameof(UserOnlineTimeRewardController)];
        savedTime = new(Lifetime, node["_savedTime"], 0);
        resetTime = new(Lifetime, node["_resetTime"], 0);
        endedDay = new(Lifetime, node["_endedDay"], -1);
        onlineTime = savedTime.Current;
    }

    protected override void OnInitialize()
    {
        events.OnUpdate.Subscribe(Lifetime, Count);
        events.OnPause.Subscribe(Lifetime, paused =>
        {
            isPaused = paused;
            savedTime.Current = (float)onlineTime;
        });
        rpc.OnNetworkStateChanged.Subscribe(Lifetime, state =>
        {
            if (state == NetworkState.Ok)
                UpdateInGameRewardsState();
        });
        timers.OnTimerIsOver.Subscribe(Lifetime, (_, timer) =>
        {
            // The quests' day ends at another time. But if a corrected clock has ended it, this day's end has moved too.
            if (timer.TimerKind == TimerKind.DailyQuest)
                UpdateInGameRewardsState();
        });
        stateManager.SubscribeOnChanged(Lifetime, _ =>
        {
            if (needsUpdate && !IsInBattle)
                UpdateInGameRewardsState();
        });

        // Their gold grows with the player's chapter, which may also be known later than the first list.
        campaign.OnCampaignChanged.Subscribe(Lifetime, () =>
        {
            RewardInfoList.ForEach(reward => reward.Loot = LootOf(reward.Descriptor));
            onRewardStateChanged.Fire();
        });

        TryEndDay();
        UpdateInGameRewardsState();
    }

    void Count()
    {
        if (!rpc.Connected || isPaused)
            return;

        var seconds = Math.Clamp(Clock.RealFrameTime, 0, LongestFrame);
        onlineTime += seconds;
        sinceCheck += seconds;
        if (sinceCheck <= CheckPeriod)
            return;

        sinceCheck = 0;
        if (TryEndDay() || TimeToNextReward < 0)
        {
            // The target moves on now, not with the answer: else a slow or failing server would be asked again every second.
            UpdateRewardInfoList();
            UpdateInGameRewardsState();
        }

        savedTime.Current = (float)onlineTime;
    }

    bool TryEndDay()
    {
        if (Game.ServerTime <= ResetDateTime || endedDay.Current == resetTime.Current)
            return false;

        Log.Write(LogType.Warning, "############ RESET DAY");
        endedDay.Current = resetTime.Current;
        ClamedRewards = [];
        endedOnlineTime = onlineTime;
        onlineTime = savedTime.Current = 0;
        return true;
    }

    void TakeServerState(OnlineTimeRewardGetClaimedResponse answer)
    {
        // The answer may be the first to tell of the new day.
        TryEndDay();
        ClamedRewards = answer.RewardNumbers ?? [];
        ResetDateTime = answer.NextResetTimestamp;
        if (endedDay.Current == resetTime.Current)
        {
            endedDay.Current = -1;
            onlineTime += endedOnlineTime;
        }

        UpdateRewardInfoList();
    }

    void UpdateRewardInfoList()
    {
        // The count is never behind what was claimed, on another device for instance.
        if (ClamedRewards.Count > 0 && RewardList.Find(row => row.Number == ClamedRewards.Max()) is { } last)
            onlineTime = Math.Max(onlineTime, last.TimeThresholdMin * 60);

        RewardInfoList.Clear();
        RewardInfoList.AddRange(RewardList.OrderBy(row => row.Number).Select(NewInfo));
        DoubleRewardItemId = RewardList.FindLast(row => row.AllowIncreaseByAd)?.Reward ?? 0;
        TargetReward = RewardInfoList.Find(reward => !reward.Claimed && !reward.CanClaim);
        TargetReward?.IsTarget = true;
        onRewardStateChanged.Fire();
    }

    RewardInfo NewInfo(OnlineTimeRewardDescriptor row)
    {
        var isClaimed = ClamedRewards.Contains(row.Number);
        return new RewardInfo
        {
            Descriptor = row,
            Loot = LootOf(row),
            Time = row.TimeThresholdMin,
            Claimed = isClaimed,
            CanClaim = !isClaimed && onlineTime >= row.TimeThresholdMin * 60,
            AllowIncreaseByAd = row.AllowIncreaseByAd,
            RewardBundleId = row.Reward,
        };
    }

    List<LootDescriptor> LootOf(OnlineTimeRewardDescriptor row) => settingsCache.GetLootWithCoefficientByBundle(row.Reward) ?? [];
}
