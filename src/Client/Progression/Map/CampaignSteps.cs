using Game.UI.Map;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Views;

// What a session has opened in the campaign, in the order in which the player hears of it.

public sealed class ShowDungeonOpen : LobbyStep
{
    /// <summary>The dungeons of the first chapter are announced when these missions open.</summary>
    static readonly Dictionary<MissionId, MissionId> dungeons =
        new() { [MissionId.Mission5] = MissionId.Mission51, [MissionId.Mission9] = MissionId.Mission52 };

    [Inject] readonly UserCampaignController campaign = null!;

    bool isDue;

    protected override void OnInitialize() => campaign.OnMissionOpened.Subscribe(Lifetime, () => isDue = true);

    protected override void Show()
    {
        var hasOpened = isDue;
        isDue = false;
        var progress = campaign.CampaignProgress;
        if (!hasOpened || progress.ChapterId != ChapterId.Chapter1 || !dungeons.TryGetValue(progress.MissionId, out var dungeon))
            return;

        // The campaign may have it elsewhere by now, or not at all.
        if (progress.GetChapterProgress(ChapterId.Chapter1).Find(state => state.MissionId == dungeon) is not { State: MissionState.Opened })
            return;

        campaign.SetSelectedMission(ChapterId.Chapter1, dungeon);
        Queue.Insert(Views.DungeonPopup, new DungeonPopupData(ChapterId.Chapter1, dungeon));
    }
}

public sealed class ShowNewChapter : LobbyStep
{
    [Inject] readonly UserCampaignController campaign = null!;

    /// <summary>A chapter has opened, and <see cref="ShowNewMission"/> hasn't told of its missions yet.</summary>
    public bool IsDue { get; set; }

    protected override void OnInitialize() => campaign.OnLocationOpened.Subscribe(Lifetime, () => IsDue = true);

    protected override void Show()
    {
        if (IsDue)
            Queue.Insert(Views.OpenNextStageWindow, new OpenNextStageWindowData(campaign.CampaignProgress.ChapterId));
    }
}

public sealed class ShowComics : LobbyStep
{
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly ShowNewChapter newChapter = null!;
    [Inject] readonly ComicsPrefabPreset comics = null!;

    protected override void Show()
    {
        var chapter = campaign.CampaignProgress.ChapterId;
        var hasComics = chapter != ChapterId.Chapter1 && comics.Contains(chapter);
        Log.Write(LogType.Log, $"UiViewQueueController.ShowComics {newChapter.IsDue} or {newChapter.IsDue}, chapter {chapter}, has comics {hasComics}");
        if (newChapter.IsDue && hasComics)
            Queue.Insert(Views.ComicsPopup, new ComicsPopupData { Chapter = chapter });
    }
}

public sealed class ShowNewMission : LobbyStep
{
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly ShowNewChapter newChapter = null!;

    bool isDue;

    protected override void OnInitialize() => campaign.OnMissionOpened.Subscribe(Lifetime, () => isDue = true);

    protected override void Show()
    {
        var progress = campaign.CampaignProgress;
        if (isDue)
            Queue.Insert(Views.OpenNextMissionPopup);
        if (newChapter.IsDue)
            Queue.Insert(Views.MissionRewardsPopup, new MissionRewardsPopupData { chapterId = progress.ChapterId, missionId = progress.MissionId });

        // Cleared here, and not when the chapter's window closes: the player may close that before the awaited offer has come.
        isDue = newChapter.IsDue = false;
    }
}

/// <summary>The end of the campaign opens no new place, so only a letter tells of it.</summary>
public sealed class ShowCampaignEnd : LobbyStep
{
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly ShowInfoMails letters = null!;

    bool isDue;

    public override void Run(Action onReady)
    {
        var isOver = isDue;
        isDue = false;
        if (isOver)
            letters.Run(onReady);
        else
            onReady();
    }

    protected override void OnInitialize() => campaign.OnCampaignChanged.Subscribe(Lifetime, () => isDue |= campaign.CampaignProgress.CampaignFinished);
}
