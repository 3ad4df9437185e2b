using Game.Analytics;
using Game.Net;
using Game.Shop;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Protocol.Lobby;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>The day's gifts for time spent in the game. One step can be claimed a second time for an advert, in the same place of the list.</summary>
public sealed class TimeProgressPupup : UIView
{
    [Inject] readonly UserOnlineTimeRewardController rewards = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly RewardedVideoController videos = null!;

    bool availableDoubleReward;

    public bool ShowNextTimer => rewards.HaveTargetReward && rewards.TimeToNextReward > 0;
    public string TimerText => $"{ScriptLocalization.OnlineTime_Next} {rewards.TimeToNextRewardStr}";

    bool ShowsDoubleReward => availableDoubleReward && rewards.RewardInfoList.Find(IsDoubledStep) is { Claimed: true };

    List<RewardInfo> Steps => rewards.RewardInfoList.FindAll(step => !IsDoubledStep(step) || step.AllowIncreaseByAd == ShowsDoubleReward);

    protected override void Build(UiRect root)
    {
        var frame = root.AddPopup(() => ScriptLocalization.OnlineTime_Title, "gifts/hourglass", EButtonColor.Gold);
        frame.Body.AddText(() => ScriptLocalization.OnlineTime_Text, Theme.Note with { Size = 34 }).PreferredSize(height: 48);
        frame.Body.AddColumn(12).BindList(() => Steps, (TimeProgressPupupItem row, RewardInfo step) => row.Init(step, Steps.IndexOf(step), Lifetime));
        var footer = frame.Body.AddRow(0, Alignment.Centre).PreferredSize(height: 64).ShowIf(() => rewards.HaveTargetReward);
        var timer = footer.AddTimerPill(() => TimerText).PreferredSize(560);

        // The time is up a moment before the list is made anew.
        footer.Bind(() => ShowNextTimer, isRunning => timer.Object.Active = isRunning).EverySecond();
    }

    protected override void OnOpen()
    {
        videos.CacheVideo(nameof(RewardedVideoPlacement.DoubleTimeReward));
        videos.OnAdsTimeChange.Subscribe(Lifetime, CheckVideo);
        rewards.OnRewardStateChanged.Subscribe(Lifetime, RebindAll);
        rpc.OnNetworkStateChanged.Subscribe(Lifetime, _ => RebindAll());
        CheckVideo();
    }

    /// <summary>Once offered, the step stays as it is until the popup closes.</summary>
    void CheckVideo()
    {
        availableDoubleReward |= videos.TemporaryAdIsAvailable(AdAction.OnlineReward);
        RebindAll();
    }

    /// <summary>The step has two rows with the same reward: a plain one, then one that takes an advert.</summary>
    bool IsDoubledStep(RewardInfo step) => step.RewardBundleId == rewards.DoubleRewardItemId;
}

/// <summary>One step: a bead on the thread of the day, its minutes, its reward and its button.</summary>
public sealed class TimeProgressPupupItem : APropertyBindableBehaviour
{
    [Inject] readonly UserOnlineTimeRewardController rewards = null!;
    [Inject] readonly UIErrorMessageController errors = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly RewardedVideoController videos = null!;
    [Inject] readonly VideoClaimController videoClaims = null!;
    [Inject] readonly ProductMovementAnalyticsController analytics = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    RewardInfo info = null!;
    Lifetime lifetime = null!;
    UIHistoryItem? noAdsPopup;
    bool isFirst, claimInProcess;

    public string TimeText => string.Format(ScriptLocalization.spentTimereward_minutesForReward, info.Time);
    public bool CanClaim => info.CanClaim && !claimInProcess;
    public bool ShowIndication => info.Claimed || info.CanClaim;
    public bool ItemForAds => info is { AllowIncreaseByAd: true, Claimed: false };
    public bool ShowsCrystals => !info.Claimed && info.Loot.Exists(loot => loot.Type == LootItemType.Crystal);

    RowState State => info.Claimed ? RowState.Done : CanClaim ? RowState.Ready : RowState.Plain;

    public void Init(RewardInfo step, int index, Lifetime popupLifetime)
    {
        if (step.Claimed || step.Descriptor != info?.Descriptor)
            claimInProcess = false;
        info = step;
        isFirst = index == 0;
        lifetime = popupLifetime;
        MakeBindReadyAndRebindAll();
    }

    public void OnClaimClick()
    {
        if (!rpc.Connected)
            errors.ShowNotificationNoNetwork();
        else if (CanClaim)
            Follow(rewards.ClaimReward(info.Descriptor.Number));
    }

    public void GetDoubleRewardForAds()
    {
        if (!videos.HaveCachedRewardedVideo)
        {
            ShowNoAdsPopup();
            return;
        }

        if (!videos.AdIsAvailable(AdAction.OnlineReward))
            return;

        var number = info.Descriptor.Number;
        SetBusy(true);
        videos.ShowRewardedVideo(
            RewardedVideoPlacement.DoubleTimeReward, lifetime, _ => ClaimDoubled(number), ShowNoAdsPopup, () => SetBusy(false), ShowNoAdsPopup);
    }

    protected override void Build(UiRect root)
    {
        root.DefaultSize(PopupFrame.BodyWidth, 152);
        root.AddPicture(() => Sprite.Of(ShowIndication ? "gifts/thread-gold" : "gifts/thread-stone")).Place(24, -56, 24, 104).ShowIf(() => !isFirst);
        root.AddPicture(() => Sprite.Of(ShowIndication ? "gifts/bead-gold" : "gifts/bead-stone")).CentreAt(36, 76, 64);

        var card = root.AddPart("Card").AsListRow(() => info.IsTarget ? RowState.Own : State).Fill(left: 84);
        card.AddRowTitle(() => TimeText);
        var rewards = card.AddPart("Rewards").PreferredSize(120, 120);
        var light = rewards.AddPart("Light").Fill(-90, -12, -90, -12).ShowIf(() => ShowsCrystals);
        light.Object.Add<Mask>();
        light.AddRays(Theme.Cream, count: 10).Anchor(Alignment.Centre, 0, 0, 300, 300);
        rewards.AddGrid(1, 120, 120).Fill().BindList(() => info.Loot, (LootItem cell, LootDescriptor loot) =>
        {
            cell.Init(loot);
            cell.Marks = info.Claimed ? CardMarks.Muted : CardMarks.None;
        });
        card.AddClaimButton(() => State, OnClaimClick).ShowIf(() => !ItemForAds);
        card.AddButton(EButtonColor.Violet, () => ScriptLocalization.OnlineTime_Double, GetDoubleRewardForAds, "currency/advert", style: Theme.Number)
            .PreferredSize(300, 104).EnableIf(() => CanClaim).ShowIf(() => ItemForAds);
    }

    void ClaimDoubled(int number)
    {
        // Some providers report the video as closed just before they pay.
        noAdsPopup?.Close();
        Follow(videoClaims.Request(new OnlineTimeRewardClaimRequest { RewardNumber = number }).OnSuccess(answer =>
        {
            analytics.OnAdApply(answer.InventoryDelta!, ReceiveTriggerSourceId.ads_time_reward, $"{number}");
            rpc.Rpc.Request(new AdApplyRequest { AdAction = AdAction.OnlineReward }).Subscribe(_ => rewards.UpdateInGameRewardsState());
        }));
    }

    /// <summary>After a success the row stays busy until the new list shows it as claimed.</summary>
    void Follow(IAsyncResponse<OnlineTimeRewardClaimResponse> claim)
    {
        SetBusy(true);
        claim.Subscribe(answer =>
        {
            if (answer.IsSuccess)
                UiSound.Play(AudioId.RewardItem);
            else
                SetBusy(false);
        });
    }

    void ShowNoAdsPopup()
    {
        SetBusy(false);
        if (noAdsPopup is not { Lifetime.IsTerminated: false })
            noAdsPopup = uiConfig.OpenNoAdsPopup();
    }

    void SetBusy(bool isBusy)
    {
        claimInProcess = isBusy;
        RebindAll();
    }
}
