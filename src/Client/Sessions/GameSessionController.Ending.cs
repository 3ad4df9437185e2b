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

// The end of a session: its result, and the reset of what it has stored.
public sealed partial class GameSessionController
{
    [Inject] readonly IPrefabInstanceFactory instanceFactory = null!;
    [Inject] readonly SessionLevelController levels = null!;
    [Inject] readonly SessionHealthController health = null!;
    [Inject] readonly SessionReviveController revives = null!;
    [Inject] readonly SessionLootDepositController deposit = null!;
    [Inject] readonly StageSummaryToSessionLootConverter resultConverter = null!;
    [Inject] readonly UserPassiveAbilityModel userAbilities = null!;
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly MarketingAnalyticsController marketing = null!;
    [Inject] readonly WorldLootLimitationController lootLimitations = null!;

    Signal onSessionCanceled = null!;
    Signal<SessionResult> onSessionEnded = null!, onChapterCompleted = null!;

    public ISignalSubsribe<SessionResult> OnSessionEnded => onSessionEnded;

    /// <summary>The session has ended with its mission won, and without a buddy.</summary>
    public ISignalSubsribe<SessionResult> OnChapterCompleted => onChapterCompleted;

    public SessionResult? LastResult { get; private set; }
    public GameTerminatingType GameTerminatingType { get; private set; }
    public bool UserAbortedSession { get; private set; }

    /// <summary>Set and read by the lobby and the result window only.</summary>
    public bool SessionKilled { get; set; }

    public string GetSessionDataForAnalytic =>
        $"W{campaign.CurrentChapterId.ToInt()}_M{campaign.CurrentMissionId.ToInt()}_R{LevelNumber}_N{AnalyticsPrefs.GetRunCountInWorld(Level.Chapter, Level.Mission)}";

    /// <summary>The session ends in the middle of a room; what the listener submits is still part of the result.</summary>
    public void SubscribeOnSessionEnded(Lifetime lifetime, Action listener) => onSessionCanceled.Subscribe(lifetime, listener);

    public void SetUserAborted() => UserAbortedSession = true;

    /// <summary>The player goes home. The lobby comes with the end of the session, and must not flash up before the loading screen is there.</summary>
    public void Leave() => BehindLoadingScreen(() => KillSession(GameTerminatingType.FromMenu));

    public bool GetIsLastMission(ChapterMission mission) =>
        descriptions.GetMissions(mission.Chapter)?.Exists(other => other.Type == MissionType.Mission && other.MissionId > mission.Mission.Id) != true;

    /// <summary>After a won dungeon, or a mission that has a next one, the room stays for the result window to offer more.</summary>
    bool StaysInRoom => IsChapterCompleted && !HaveBuddy && (IsDungeon || !GetIsLastMission(ChapterMission));

    /// <summary>Ends the session and delivers its result.</summary>
    public void KillSession(GameTerminatingType type)
    {
        var isCanceled = type != GameTerminatingType.Undefined;
        // What the listeners submit changes the record.
        var (bossWasKilled, hasSpun) = (model.Session.BossWasKilled, Level.NpcInteracted);
        IsTerminating = true;
        GameTerminatingType = type;
        UserAbortedSession |= isCanceled || HaveBuddy;
        if (isCanceled || !StaysInRoom)
            GoToLobby();
        if ((isCanceled || LastStageResult == StageResult.Lost) && !IsNewGame)
            onSessionCanceled.Fire();

        // Whoever has killed the boss has won the mission and what lay in his room, also without waiting for the gate.
        var uncounted = (Mission?.GetLevelCount() ?? 0) - AccumulativeSummary.BattlesCompleted;
        if (bossWasKilled && uncounted > 0)
        {
            var step = Mission!.Steps[Level.Step.Index];
            SubmitReward(new StageSummary { BattlesCompleted = uncounted, Gold = step.Coins, Experience = step.Experience });
            if (!hasSpun && descriptions.GetRoulette(step.RouletteId) is { } wheel)
                SubmitReward(SpinUnseen(wheel));
        }

        if (!IsNewGame)
            EndSession();
        options.Reset();
    }

    /// <summary>Forgets the session; the next one will be of the mission that the campaign has selected.</summary>
    public void Reset()
    {
        model.Session = new() { CurrentMissionLevel = FirstLevelOf(new(campaign.CurrentChapterId, ChapterType.Default, campaign.CurrentMissionId)) };
        userAbilities.ClearData();
        abilities.ClearSessionPlayerAbilities();
        health.Reset();
        coins.Reset();
        crystals.Reset();
        revives.Reset();
        isNewGameModel.Reset();
        summaryModel.Reset();
        levels.Reset();
        buddies.Reset();
        flow.Reset();
    }

    internal static MissionLevel FirstLevelOf(ChapterMission mission) => new() { Chapter = mission.Chapter, Mission = mission.Mission };

    internal void GoToLobby()
    {
        instanceFactory.QueueDestroy();
        stateManager.SetState(GameState.Menu);
    }

    void EndSession()
    {
        var result = GenerateSessionResult();
        LastResult = result;
        IsGameSessionStarted = false;
        onSessionEnded.Fire(result);
        deposit.Deposit(result);
        if (result.DidCompleteChapter)
            marketing.SendAppsFlyerEvent(AnalyticsEvent.Level_pass);
        if (result.DidCompleteChapter && !HaveBuddy)
            onChapterCompleted.Fire(result);
        Reset();
    }

    /// <summary>The spin that waited behind the boss; such a wheel holds no abilities.</summary>
    StageSummary SpinUnseen(RouletteDescription wheel)
    {
        var prize = WheelSectors.Fill(wheel, offer: [], descriptions).Draw(WorldHelper.GetLimits(lootLimitations.GetLimitations()));
        return new RouletteRewardItemData(prize.Description, wheel.Type).ToSummary();
    }

    SessionResult GenerateSessionResult()
    {
        var result = resultConverter.Convert(AccumulativeSummary);
        result.BattleId = options.StartOptions.BattleId;
        result.AccountId = options.UtilityData.AccountId;
        result.DidPlayWithBuddy = HaveBuddy;
        if (HaveBuddy && options.StartOptions.BuddyIds is [var buddyId, ..])
            result.BuddyId = buddyId;
        result.ChapterMission = ChapterMission;
        result.CharacterLevel = levels.AppliedLevel;
        result.UsedWeapon = UsedWeapon();

        // The server counts rooms: who has won the last one needn't go through its gate.
        result.DidCompleteChapter = result.LevelsCompleted >= Mission?.GetLevelCount();
        return result;
    }

    WeaponType UsedWeapon()
    {
        var worn = equipment.GetWornItems().FirstOrDefault(item => item.Type == EquipmentType.Weapon);
        return worn != null && Enum.TryParse($"{descriptions.GetWeapon(worn.Id)?.Type}", out WeaponType type) ? type : default;
    }
}
