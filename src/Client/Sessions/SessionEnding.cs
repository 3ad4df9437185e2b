using Game.Analytics;
using Game.Controllers.States;
using Game.Descriptions;
using Game.Net;
using Game.UI;
using Game.Utils.InstanceManagement;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Roulette;
using AnalyticsEvent = Shared.Types.Enums.AnalyticsEvent;
using WeaponType = Shared.Types.Enums.WeaponType;

namespace Game.Sessions;

/// <summary>Ends a session: says where the player goes, makes the result of what was earned, has it delivered and clears the record.</summary>
sealed class SessionEnding : Controller
{
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly GameSessionModel record = null!;
    [Inject] readonly StageSummaryModel summary = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly IPrefabInstanceFactory instanceFactory = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly SessionOptionsController options = null!;
    [Inject] readonly SessionLevelController levels = null!;
    [Inject] readonly SessionLootDepositController deposit = null!;
    [Inject] readonly StageSummaryToSessionLootConverter resultConverter = null!;
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly MarketingAnalyticsController marketing = null!;
    [Inject] readonly WorldLootLimitationController lootLimitations = null!;

    public Signal OnSessionCanceled { get; private set; } = null!;
    public Signal<SessionResult> OnSessionEnded { get; private set; } = null!;
    public Signal<SessionResult> OnChapterCompleted { get; private set; } = null!;

    public SessionResult? LastResult { get; private set; }
    public GameTerminatingType GameTerminatingType { get; private set; }

    /// <summary>After a won dungeon, or a mission that has a next one, the room stays for the result window to offer more.</summary>
    public bool StaysInRoom => session.IsChapterCompleted && !session.HaveBuddy && (session.IsDungeon || !GetIsLastMission(session.ChapterMission));

    /// <summary>The player goes home. The lobby comes with the end of the session, and must not flash up before the loading screen is there.</summary>
    public void Leave() => preloader.RunBehind(Lifetime, () => KillSession(GameTerminatingType.FromMenu));

    /// <summary>Ends the session and delivers its result.</summary>
    public void KillSession(GameTerminatingType type)
    {
        // In a won room the session has ended already, and the next one may be on its way.
        if (session.IsNewGame)
        {
            GoToLobby();
            return;
        }

        // The lobby may open before this battle has a result, and must not take an earlier one for it.
        LastResult = null;
        var isCanceled = type != GameTerminatingType.Undefined;
        session.IsTerminating = true;
        GameTerminatingType = type;
        session.UserAbortedSession |= isCanceled || session.HaveBuddy;
        if (isCanceled || !StaysInRoom)
            GoToLobby();

        // This comes before the listeners: they submit what they have counted, which moves the record on.
        if (record.Session.BossWasKilled)
            CompleteMission();
        if (isCanceled || session.LastStageResult == StageResult.Lost)
            OnSessionCanceled.Fire();
        EndSession();
        options.Reset();
    }

    public void GoToLobby()
    {
        instanceFactory.QueueDestroy();
        stateManager.SetState(GameState.Menu);
    }

    protected override void OnPreinitialize()
    {
        OnSessionCanceled = new(Lifetime);
        OnSessionEnded = new(Lifetime);
        OnChapterCompleted = new(Lifetime);
    }

    bool GetIsLastMission(ChapterMission mission) =>
        descriptions.GetMissions(mission.Chapter)?.Exists(other => other.Type == MissionType.Mission && other.MissionId > mission.Mission.Id) != true;

    /// <summary>A player who has killed the boss has won the mission and the rewards of that room, even without waiting for the gate.</summary>
    void CompleteMission()
    {
        var uncounted = (session.Mission?.GetLevelCount() ?? 0) - summary.Summary.BattlesCompleted;
        if (uncounted <= 0)
            return;

        // In a new version of the game, the last step may stand elsewhere than the record says.
        var step = session.Mission!.Steps[^1];
        summary.Add(new StageSummary
        {
            BattlesCompleted = uncounted,
            Gold = step.Coins,
            Experience = step.Experience,
            BattleStatistics = session.HasWorld ? default : record.Session.LastRoomStatistics,
        });
        if (!record.Session.CurrentMissionLevel.NpcInteracted && descriptions.GetRoulette(step.RouletteId) is { } wheel)
            summary.Add(SpinUnseen(wheel));
    }

    /// <summary>The spin that waited behind the boss; such a wheel holds no abilities.</summary>
    StageSummary SpinUnseen(RouletteDescription wheel)
    {
        var prize = WheelSectors.Fill(wheel, offer: [], descriptions).Draw(WorldHelper.GetLimits(lootLimitations.GetLimitations()));
        return new RouletteRewardItemData(prize.Description, wheel.Type).ToSummary();
    }

    void EndSession()
    {
        var result = GenerateSessionResult();
        LastResult = result;
        session.IsGameSessionStarted = false;
        OnSessionEnded.Fire(result);
        deposit.Deposit(result);
        if (result.DidCompleteChapter)
            marketing.SendAppsFlyerEvent(AnalyticsEvent.Level_pass);
        if (result.DidCompleteChapter && !session.HaveBuddy)
            OnChapterCompleted.Fire(result);
        session.Reset();
    }

    SessionResult GenerateSessionResult()
    {
        var result = resultConverter.Convert(summary.Summary);
        result.BattleId = options.StartOptions.BattleId;
        result.AccountId = options.UtilityData.AccountId;
        result.DidPlayWithBuddy = session.HaveBuddy;
        if (session.HaveBuddy && options.StartOptions.BuddyIds is [var buddyId, ..])
            result.BuddyId = buddyId;
        result.ChapterMission = session.ChapterMission;
        result.CharacterLevel = levels.AppliedLevel;
        result.UsedWeapon = UsedWeapon();

        // The server counts won rooms: a hero who has won the last one needn't go through its gate.
        result.DidCompleteChapter = result.LevelsCompleted >= session.Mission?.GetLevelCount();
        return result;
    }

    WeaponType UsedWeapon()
    {
        var worn = equipment.GetWornItems().FirstOrDefault(item => item.Type == EquipmentType.Weapon);
        return worn != null && Enum.TryParse($"{descriptions.GetWeapon(worn.Id)?.Type}", out WeaponType type) ? type : default;
    }
}
