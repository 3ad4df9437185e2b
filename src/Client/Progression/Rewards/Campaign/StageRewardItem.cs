using Game.Net;
using Game.UI.Map;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Types.Dtos;

namespace Game.UI.Views;

public enum MissionItemState { Claimed = 0, CanClaim = 1, CanPlay = 2, NeedCompleteMission = 3, NeedCompleteChapter = 4 }

/// <summary>The reward of one mission, with the button that claims it or plays for it.</summary>
public sealed class StageRewardItem : APropertyBindableBehaviour
{
    public const float Height = 274;

    [Inject] readonly UIErrorMessageController errors = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly GameSettingsCache settingsCache = null!;
    [Inject] readonly MissionLauncher launcher = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    ChapterRewardInfo chapter = null!;
    MissionRewardInfo info = null!;
    Action onClaimed = null!;

    /// <summary>The reward that the last click has claimed; null again if the claim fails.</summary>
    CampaignRewardDescriptor? claimedReward;

    public MissionItemState ItemState =>
        !chapter.IsReached ? MissionItemState.NeedCompleteChapter
        : info.ProgressState.State == MissionState.Locked ? MissionItemState.NeedCompleteMission
        : !info.ProgressState.Done ? MissionItemState.CanPlay
        : PendingReward(campaign, info) != null ? MissionItemState.CanClaim
        : MissionItemState.Claimed;

    public bool CanClaim => ItemState == MissionItemState.CanClaim;
    public bool PlayButtonIsActive => ItemState is MissionItemState.CanPlay or MissionItemState.Claimed;
    public bool IsLocked => !CanClaim && !PlayButtonIsActive;

    /// <summary>A tick stands in the button's place until the window opens again: a player who goes on clicking must not start a battle.</summary>
    public bool IsJustClaimed => ItemState == MissionItemState.Claimed && claimedReward == info.Descriptor;

    public string Title => IsDungeon ? ScriptLocalization.Dungeon_Title : $"{ScriptLocalization.Mission_Title} {info.Descriptor.Mission}";

    public string MessageText => ItemState switch
    {
        MissionItemState.CanClaim => ScriptLocalization.take_your_reward,
        MissionItemState.Claimed => ScriptLocalization.daily_RewardClaimed,
        MissionItemState.NeedCompleteChapter when !IsDungeon => string.Format(ScriptLocalization.complete_chapter, info.Descriptor.Chapter - 1),
        MissionItemState.CanPlay when IsDungeon => ScriptLocalization.complete_dungeon,
        _ => string.Format(ScriptLocalization.complete_mission, IsDungeon ? OpensAfterMission : info.Descriptor.Mission, info.Descriptor.Chapter),
    };

    bool IsDungeon => info.ProgressState.MissionType == MissionType.Dungeon;
    int OpensAfterMission => settings.GetCampaignDescriptor(info.Descriptor.Chapter, info.Descriptor.Mission).OpensAfterMission;

    RowState Look => CanClaim ? RowState.Ready : ItemState == MissionItemState.Claimed ? RowState.Done : RowState.Plain;

    public static CampaignRewardDto? PendingReward(UserCampaignController campaign, MissionRewardInfo row) =>
        row.ProgressState.Done ? campaign.UnclaimedRewards.Find(reward => IsFor(reward, row.Descriptor)) : null;

    public void Init(ChapterRewardInfo block, MissionRewardInfo mission, Action claimed)
    {
        chapter = block;
        info = mission;
        onClaimed = claimed;
        MakeBindReadyAndRebindAll();
    }

    public void OnClameClick()
    {
        if (!rpc.Connected)
        {
            errors.ShowNotificationNoNetwork();
            return;
        }

        if (claimedReward == info.Descriptor || PendingReward(campaign, info) is not { } reward)
            return;

        claimedReward = info.Descriptor;
        campaign.ClaimCampaignReward(reward).Subscribe(result =>
        {
            if (!result.IsSuccess)
                claimedReward = null;
            RebindAll();
            onClaimed();
        });
    }

    public void OnPlayClick()
    {
        if (uiConfig.ComicsPopup.View != null)
            return;

        // The way to more energy lies under this window.
        if (!launcher.Price.CanPay)
            launcher.CloseWindows();
        launcher.Start(chapter.ChapterId, (MissionId)info.Descriptor.Mission);
    }

    protected override void Build(UiRect root)
    {
        root.PreferredSize(height: Height);
        var card = root.AddPicture("row/plain").Fill(bottom: 16);
        card.Bind(() => Sprite.Of($"row/{Look.ToString().ToLowerInvariant()}"));
        card.Rect.AddText(() => Title, Theme.Heading with { Size = 40 }, Alignment.Left).Place(26, 12, 290, 56);
        card.Rect.AddText(() => MessageText, Theme.Note, Alignment.Right).Anchor(Alignment.TopRight, -28, 16, 560, 48);
        card.Rect.AddGrid(3, 164, 164, 14).Place(24, 74, 520, 164).BindList(
            () => settingsCache.GetLootByBundle(info.Descriptor.BundleGroup)?.Take(3),
            (LootItem cell, LootDescriptor loot) =>
            {
                cell.Init(loot);
                cell.Marks = MarksOf(loot);
            });

        var action = card.Rect.AddPart("Action").Anchor(Alignment.Right, -26, 26, 270, 150);
        action.AddButton(EButtonColor.Green, () => ScriptLocalization.Button_Claim, OnClameClick).Fill(0, 14, 0, 14).Pulses().ShowIf(() => CanClaim);
        action.AddPriceButton(() => launcher.Price, OnPlayClick, () => ScriptLocalization.Button_Play, EButtonColor.Blue)
            .Fill().ShowIf(() => PlayButtonIsActive && !IsJustClaimed);
        action.AddPicture("mark/done").Anchor(Alignment.Centre, 0, 0, 96, 96).ShowIf(() => IsJustClaimed);
        action.AddPicture("mark/lock").Anchor(Alignment.Centre, 0, 0, 96, 96).ShowIf(() => IsLocked);
    }

    CardMarks MarksOf(LootDescriptor loot) =>
        CanClaim ? CardMarks.CanClaim
        : Look == RowState.Done ? CardMarks.Claimed
        : loot.Type == LootItemType.Crystal && !info.ProgressState.Done ? CardMarks.Shining
        : CardMarks.None;

    static bool IsFor(CampaignRewardDto reward, CampaignRewardDescriptor descriptor) =>
        (reward.Chapter, reward.Mission, reward.Level) == (descriptor.Chapter, descriptor.Mission, descriptor.Level);
}
