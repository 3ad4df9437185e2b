using Game.Sessions;
using Game.UI.Map;
using Game.UI.Presets;
using Platform;

namespace Game.UI.Views;

/// <summary>A chapter's picture with the way to its comic, and below it, while it is open, its rewards.</summary>
public sealed class ChapterRewardItem : APropertyBindableBehaviour
{
    const float HeaderHeight = 340;

    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly SessionStartController sessionStart = null!;
    [Inject] readonly StageRewardsBackPreset backgrounds = null!;

    ChapterRewardInfo info = null!;
    Action onClick = null!;
    bool isComicOpen;

    /// <summary>Its rewards show.</summary>
    public bool IsRestored { get; private set; }

    public bool IsActive => info.IsReached;
    public bool ShowComicsNotification => IsActive && !ComicsPopup.WasOpened(info.ChapterId);
    public int UnclaimedCount => campaign.UnclaimedRewards.Count(reward => reward.Chapter == (int)info.ChapterId);

    /// <summary>How far the block must be scrolled, so that the first row with a reward to claim is the second in the view.</summary>
    public float DistanceToFirstClaim =>
        Math.Max(0, info.Missions.FindIndex(row => StageRewardItem.PendingReward(campaign, row) != null)) * StageRewardItem.Height;

    public void Init(ChapterRewardInfo chapter, bool isExpanded, Action onHeaderClick)
    {
        info = chapter;
        IsRestored = isExpanded;
        onClick = onHeaderClick;
        MakeBindReadyAndRebindAll();
    }

    public void ShowComics()
    {
        if (isComicOpen || uiConfig.ComicsPopup.View != null || sessionStart.IsSessionStarted)
            return;

        isComicOpen = true;
        var comic = new ComicsPopupData { Chapter = info.ChapterId, OnClose = () => isComicOpen = false };
        uiConfig.ComicsPopup.Open(comic, _ => RaisePropertyChanged(nameof(ShowComicsNotification)));
    }

    protected override void Build(UiRect root)
    {
        root.Object.Add<VerticalGroup>();
        var header = root.AddPart("Header").PreferredSize(height: HeaderHeight);
        var picture = header.AddPicture("location/1").Fill(0, 10, 0, 22).Bind(() => backgrounds.GetSprite(info.ChapterId)).MuteIf(() => !IsActive);
        picture.OnTap(() => onClick());
        picture.Rect.AddText(() => Locations.NameOf(info.ChapterId), Theme.Title, Alignment.Left).Place(28, 14, 640, 84);
        picture.Rect.AddText(() => string.Format(ScriptLocalization.ChapterNumber, (int)info.ChapterId), Theme.Number, Alignment.Left).Place(30, 94, 400, 50);
        header.AddPicture("mark/lock").Anchor(Alignment.Centre, 0, 30, 130, 130).ShowIf(() => !IsActive);
        header.AddPart("Count").Anchor(Alignment.TopRight, -14, 22, 60, 60).WithBadge(() => UnclaimedCount);
        header.AddButton(EButtonColor.Blue, () => ScriptLocalization.StageReward_Comics, ShowComics, style: Theme.Number)
            .Anchor(Alignment.BottomLeft, 24, -44, 250, 96).ShowIf(() => IsActive).WithBadge(() => ShowComicsNotification);

        root.AddColumn(0).ShowIf(() => IsRestored)
            .BindList(() => IsRestored ? info.Missions : [], (StageRewardItem row, MissionRewardInfo mission) =>
                row.Init(info, mission, () => RaisePropertyChanged(nameof(UnclaimedCount))));
    }
}
