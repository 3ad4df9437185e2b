using Game.Controllers.States;
using Game.Sessions;
using Game.Tutorials;
using Game.UI.Base.Other;
using Game.UI.Map;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Views;

// What the lobby shows, in its order. A feature with more than a short step keeps it in a file of its own beside this one.
public sealed partial class UIViewQueueController
{
    /// <summary>The dungeons of the first chapter are announced when these missions open.</summary>
    static readonly Dictionary<MissionId, MissionId> dungeons = new() { [MissionId.Mission5] = MissionId.Mission51, [MissionId.Mission9] = MissionId.Mission52 };

    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly TutorialProgressController tutorialProgress = null!;
    [Inject] readonly GameSessionRestoreController restore = null!;
    [Inject] readonly SessionStartController starts = null!;
    [Inject] readonly SessionReviveController revives = null!;
    [Inject] readonly CalendarRewardController calendar = null!;

    bool showNewLocation, showNewMission, showCampaignEnd;
    UIHistoryItem? resumeQuestion;

    CampaignProgress Progress => campaign.CampaignProgress;

    Step[] StartSteps() =>
    [
        Now(ShowRefusedResult),
        Now(ShowNewLevels),
        Now(ShowRolledTalent),
        Now(ShowWelcomeBackPopup),
        ProcessNotificationClick,
        ShowInfoMails,
        Now(ShowCalendar),
        Now(ShowRewards),
        Now(ShowTriggerOffersOnStart),
        Now(ShowOffers),

        Now(purchases.TellOfOtherGame),
        Now(ShowBanPopup),
        Now(ShowTournamentsPopup),
        Now(ShowPvpTournamentsPopup),
        Now(ShowLadderTournamentsPopup),
        AskAboutBattle,
    ];

    /// <summary>They follow the result of the session.</summary>
    Step[] ReturnSteps() =>
    [
        Now(ShowNewLevels),
        Now(ShowDungeonOpen),
        Now(ShowNewChapter),
        Now(ShowComics),
        ShowTriggerOffers,

        Now(ShowNewMission),
        ShowCampaignEnd,
        Now(ShowTournamentsPopup),
        Now(ShowPvpTournamentsPopup),
        Now(ShowLadderTournamentsPopup),
    ];

    /// <summary>Calls back when all is there that the steps of the start look at, or has failed to come.</summary>
    void WhenStartIsReady(Action onReady) => tutorialProgress.ExecuteOnReady(Lifetime, () => WhenOffersAreReady(onReady));

    void WatchFeatures()
    {
        campaign.OnLocationOpened.Subscribe(Lifetime, () => showNewLocation = true);
        campaign.OnMissionOpened.Subscribe(Lifetime, () => showNewMission = true);
        campaign.OnCampaignChanged.Subscribe(Lifetime, () => showCampaignEnd |= Progress.CampaignFinished);
        WatchOffers();
        WatchResults();
        WatchLateGoods();
    }

    void ShowCalendar()
    {
        if (!calendar.HaveUnclaimedReward || !calendar.ShouldShowToday) return;

        Insert(uiConfig.CalendarRewardWindow);
        calendar.SetCalendarShownToday();
    }

    /// <summary>Asks about a battle that the last run left behind, once the server has told how far it had come; one that can't go on is paid.</summary>
    public void AskAboutBattle() => AskAboutBattle(() => { });

    void AskAboutBattle(Action onReady) =>
        starts.FinishStarting(WhileInMenu(() => revives.FinishAsking(WhileInMenu(() => Now(ShowGameSessionRestore)(onReady)))));

    void ShowGameSessionRestore()
    {
        if (starts.IsSessionStarted || resumeQuestion is { Lifetime.IsTerminated: false } || !restore.CanRestoreProgress()) return;

        var isAccepted = false;
        resumeQuestion = Insert(uiConfig.InfoPopup, new InfoPopupData
        {
            Title = ScriptLocalization.SessionRestorePopup_Title,
            Content = ScriptLocalization.SessionRestorePopup_Text,
            AcceptEvent = () =>
            {
                isAccepted = true;
                restore.RestoreSession();
            },
            CancelEvent = restore.KillSession,
            DisableBackButtonClick = true,
        });

        // The way to the bank closes all popups. Unanswered, the session would keep the energy from coming back, and its loot would be lost.
        resumeQuestion?.Lifetime.AddAction(WhileInMenu(() => timers.NextUpdate(stay.Lifetime, () =>
        {
            if (!isAccepted) ShowGameSessionRestore();
        })));
    }

    void ShowDungeonOpen()
    {
        if (!Progress.MissionOpened || Progress.ChapterId != ChapterId.Chapter1 || !dungeons.TryGetValue(Progress.MissionId, out var dungeon)) return;

        campaign.SetSelectedMission(ChapterId.Chapter1, dungeon);
        Insert(uiConfig.DungeonPopup, new DungeonPopupData(ChapterId.Chapter1, dungeon));
    }

    void ShowNewChapter()
    {
        if (showNewLocation) Insert(uiConfig.OpenNextStageWindow, new OpenNextStageWindowData(Progress.ChapterId));
    }

    void ShowComics()
    {
        var hasComics = Progress.ChapterId != ChapterId.Chapter1 && ComicsPrefabPreset.Contains(Progress.ChapterId);
        Log.Write(LogType.Log, $"UiViewQueueController.ShowComics {showNewLocation} or {showNewLocation}, chapter {Progress.ChapterId}, has comics {hasComics}");
        if (showNewLocation && hasComics) Insert(uiConfig.ComicsPopup, new ComicsPopupData { Chapter = Progress.ChapterId });
    }

    void ShowNewMission()
    {
        if (showNewMission) Insert(uiConfig.OpenNextMissionPopup);
        if (showNewLocation) Insert(uiConfig.MissionRewardsPopup, new MissionRewardsPopupData { chapterId = Progress.ChapterId, missionId = Progress.MissionId });

        // Not when the chapter's window closes: the player may be quicker than the offer that was waited for.
        showNewMission = showNewLocation = false;
    }

    /// <summary>No new place tells of it, only a letter.</summary>
    void ShowCampaignEnd(Action onReady)
    {
        var isOver = showCampaignEnd;
        showCampaignEnd = false;
        if (isOver) ShowInfoMails(onReady);
        else onReady();
    }
}
