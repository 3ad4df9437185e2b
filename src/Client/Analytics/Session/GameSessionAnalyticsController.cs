/*
 * Turns the signals of the session, the health, the abilities and the battle into figures, which
 * one AnalyticsStatisticsItem keeps, and decides when the events of a run are sent.
 * OnChapterLoaded prepares the figures for a room and, in a new run, sends its start.
 * ProcessOutput then counts what happens and sends the room's events at its FinishOutput, and
 * OnSessionEnded sends the end of the run. The sums of damage come from the world handed over
 * through SetWorldAnalytics.
 */
using Game.Descriptions;
using Game.Sessions;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Talents;
using Kalvo.Engine.Outputs;

namespace Game.Analytics;

/// <summary>
/// Reports what the player does: runs, buttons, videos and offers. This file follows a run and keeps its figures; the others hold the events.
/// Their keys are read by the back end, so spelling and type stay as they are, even where two events disagree.
/// </summary>
public sealed partial class GameSessionAnalyticsController : Controller
{
    [Inject] readonly AnalyticsContext analytics = null!;
    [Inject] readonly OutputAnalyticsProxy relay = null!;
    [Inject] readonly ProductMovementAnalyticsController movements = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserTalentController talents = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly HeroStatsCalculator hero = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly SessionHealthController health = null!;
    [Inject] readonly WorldPassiveAbilityController abilities = null!;
    [Inject] readonly IUiControl battleUi = null!;

    readonly AnalyticsStatisticsItem statistics = new();
    WorldAnalyticController? world;
    /// <summary>
    /// Empty until the first room is loaded, which OnSessionEnded uses to tell whether a name has
    /// still to be made.
    /// </summary>
    string roomName = "";

    /// <summary>The room was loaded to resume a session. It has been reported before.</summary>
    bool isResumedRoom;

    int WorldId => session.ChapterMission.Chapter.ToInt();
    int MissionId => session.ChapterMission.Mission.ToInt();
    /// <summary>
    /// Read from the preferences at each use, so it changes as soon as a run is saved.
    /// </summary>
    int RunNumber => AnalyticsPrefs.GetRunCountInWorld(session.ChapterMission.Chapter, session.ChapterMission.Mission);
    int AccountLevel => user.AccountLevel.Current;
    int UserPower => user.Power.Current;
    string TalentLevels => AnalyticsHelper.GetTalentsStr(talents);
    MissionDescription? Mission => descriptions.GetMissionDescription(session.ChapterMission);

    /// <summary>Each world hands over its sums of damage; they are let go with it.</summary>
    public void SetWorldAnalytics(WorldAnalyticController controller)
    {
        world = controller;
        controller.Lifetime.AddAction(() =>
        {
            // The next world may be handed over before the lifetime of the last one ends. Without
            // this check the old world would then clear the new one.
            if (world == controller)
                world = null;
        });
    }

    protected override void OnInitialize()
    {
        session.OnChapterLoaded.Report(Lifetime, OnChapterLoaded);
        session.OnSessionEnded.Report(Lifetime, _ => OnSessionEnded());
        session.OnGetWheelSummary.Report(Lifetime, OnWheelReward);
        health.HealthChanged.Report(Lifetime, statistics.SetHealth);
        health.TotalHealthChanged.Report(Lifetime, statistics.SetMaxHealth);
        relay.OnOutput.Report(Lifetime, ProcessOutput);
        abilities.AbilityAdded.Report(Lifetime, OnAbilityAdded);
        abilities.RealAbilityRecoveryHealth.Report(Lifetime, statistics.IncreaseAngelHealing);
        battleUi.OnLevelUp.Report(Lifetime, _ => OnLevelUp());
        WatchInterface();
        WatchShop();
    }

    void OnChapterLoaded(ChapterStepCategory category)
    {
        // A replay leaves the statistics and the room's name as they were.
        if (session.IsReplay)
            return;

        var levelCount = Mission?.GetLevelCount() ?? 0;
        // Kept for the whole room, because ProcessOutput needs it when the room ends. The next
        // load sets it anew.
        isResumedRoom = session.IsRestoring;
        var isNewRun = session.LevelNumber == 0 && WorldId >= 0 && !isResumedRoom;
        if (isNewRun || isResumedRoom)
        {
            // A resumed run also counts from zero, with the gold at hand as its start;
            // InitAbilities brings back its stored perks. HardReset sets the first maximum of
            // health to -1, so that SetMaxHealth below can fill it.
            statistics.HardReset();
            statistics.SetGoldOnStart(user.Gold.Current);
            statistics.InitAbilities(abilities.GetPlayerSessionPassiveAbility());
        }

        // A category below zero puts its own name before the level id, any other the word room.
        roomName = NameOfRoom(category);
        // This must come before SetHealth: it forgets the last health, so that the next value is
        // taken as the start of the room and not as damage or healing.
        statistics.Reset();
        statistics.RoomCategory = category;
        statistics.RoomNumber = session.LevelNumber;
        // With 20 levels, room 7 is in stage 2, since 6 / 5 + 1 is 2; with 40 levels it is in
        // stage 1. An unknown mission has 0 levels and so stages of five rooms.
        statistics.CalculateStageId(session.LevelNumber, levelCount);
        statistics.SetHealth(isNewRun ? hero.MaxHealth : health.Health);
        statistics.SetMaxHealth(health.TotalHealth);
        if (!isNewRun)
            return;

        // The run is saved first, since both calls below read RunNumber from these preferences.
        AnalyticsPrefs.SaveRunInWorld(session.ChapterMission.Chapter, session.ChapterMission.Mission);
        movements.OnBattleBegin(WorldId, MissionId, levelCount, RunNumber);
        SendStartRun();
    }

    void ProcessOutput(Output output)
    {
        // Counted before the check, so that the events below include the gold and experience of
        // this finish. Outputs of a resumed room are counted as well, though its events aren't
        // sent.
        statistics.ProcessOutput(output);
        if (output is not FinishOutput || session.IsRestoring || isResumedRoom)
            return;

        // Taken while the world is still held, because its sums are gone once it ends and
        // FinishRun needs them in the totals.
        AddRoomDamage();
        SendRunRoomInfo();
        SendRunMobDamage();
        if (statistics.RoomCategory != ChapterStepCategory.Roulette)
            SendRunHeal();
    }

    void OnSessionEnded()
    {
        // A stored session can be given up without having been loaded.
        if (roomName == "")
            roomName = NameOfRoom(Mission?.Steps.ElementAtOrDefault(session.GetCurrentSessionStepIndex)?.Category ?? default);
        // Adds the damage of a room that was left halfway: 300 from won rooms and 120 from this
        // one give 420. If the room was already counted, nothing is added.
        AddRoomDamage();
        SendFinishRun();
    }

    void OnWheelReward(StageSummary summary, RouletteRewardItemData reward)
    {
        statistics.SetStageSummary(summary);
        movements.OnWheelReward(summary, reward);
    }

    void OnAbilityAdded(PlayerPassiveAbility ability, TypePassiveAbility source)
    {
        statistics.AddAbility(ability, source);
        // The boost is booked as healing, a share of the base health with the fraction cut off:
        // 0.15 of 1010 gives 151.
        if (ability == PlayerPassiveAbility.HpBoost)
            statistics.AddHealing("MaxHP", (int)(descriptions.Constants.PercentHpBoost * health.BaseHealth));
    }

    void OnLevelUp()
    {
        var recovery = talents.GetTalentValue(TalentType.UpRecovery);
        // No more than the missing health is booked: a recovery of 200 at 900 of 1000 counts 100.
        // At full health 0 is booked, and the kind is listed all the same.
        if (recovery != 0)
            statistics.AddHealing("LvlUp", Math.Min(recovery, health.TotalHealth - health.Health));
    }

    void AddRoomDamage()
    {
        // Without a world 0 is added, and the room still counts as done until the next Reset. Call
        // this only when the room's sums are complete.
        statistics.IncreaseUserDamageTotal(Sum(world?.PlayerDamages));
        statistics.IncreasePetDamageTotal(Sum(world?.PetDamages));
    }

    /// <summary>Adds how far the player has come, which most events tell.</summary>
    Dictionary<string, object?> WithPlayer(Dictionary<string, object?> data) =>
        new(data) { ["AccountLevel"] = AccountLevel, ["UserPower"] = UserPower, ["TalentsLevelid"] = TalentLevels };

    /// <summary>room1207, Boss1210.</summary>
    string NameOfRoom(ChapterStepCategory category) => $"{(category < 0 ? category : "room")}{session.GetGameSession().CurrentMissionLevel.LevelId}";
}
