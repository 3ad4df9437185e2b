using Game.Descriptions;
using Game.Worlds;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.Sessions;

/// <summary>
/// Where a session begins: in the first room of its mission, where the last run was interrupted, or where a developer wants to. It writes the
/// record from which <see cref="SessionStages"/> starts.
/// </summary>
sealed class SessionBeginning : Controller
{
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly GameSessionModel record = null!;
    [Inject] readonly StageSummaryModel summary = null!;
    [Inject] readonly SessionFlowController flow = null!;
    [Inject] readonly SessionStages stages = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly UserPassiveAbilityModel userAbilities = null!;
    [Inject] readonly WorldPassiveAbilityController abilities = null!;
    [Inject] readonly SessionIsNewGameModel isNewGameModel = null!;
    [Inject] readonly SessionHealthController health = null!;
    [Inject] readonly SessionLevelController levels = null!;
    [Inject] readonly SessionCoinController coins = null!;
    [Inject] readonly SessionCrystalController crystals = null!;
    [Inject] readonly SessionBuddyController buddies = null!;
    [Inject] readonly SessionReviveController revives = null!;

    public static MissionLevel FirstLevelOf(ChapterMission mission) => new() { Chapter = mission.Chapter, Mission = mission.Mission };

    /// <summary>Forgets the session; the next one will be of the mission that the campaign has selected.</summary>
    public void Reset()
    {
        record.Session = new() { CurrentMissionLevel = FirstLevelOf(new(campaign.CurrentChapterId, ChapterType.Default, campaign.CurrentMissionId)) };
        userAbilities.ClearData();
        abilities.ClearSessionPlayerAbilities();
        health.Reset();
        coins.Reset();
        crystals.Reset();
        revives.Reset();
        isNewGameModel.Reset();
        summary.Reset();
        levels.Reset();
        buddies.Reset();
        flow.Reset();
    }

    /// <summary>The next stage resumes the stored session.</summary>
    public void PrepareRestore()
    {
        coins.Coins = summary.Summary.Gold;
        crystals.Crystal = summary.Summary.Crystal;
        flow.PrepareForRestore();
    }

    /// <summary>
    /// Whether the stored position exists in the game's data, which may have changed since. One that doesn't is found anew from the
    /// number of battles won, if the mission is that long.
    /// </summary>
    public bool ValidateAndFix()
    {
        var (level, lastWon) = (record.Session.CurrentMissionLevel, record.Session.RestoreMissionLevel);

        // Without an encounter, the last won room is the one that will be loaded.
        var goesBack = level is { NpcType: 0, NpcInteracted: false } && lastWon.ChapterMission == level.ChapterMission;
        if (CanLoadLevel(goesBack ? lastWon : level))
            return true;
        if (session.Mission is not { } mission || mission.FindStep(summary.Summary.BattlesCompleted) is not { } step)
            return false;

        // This room is still to be played, so it is no restore point: it would count as won, and the mission would end with one too few.
        record.Change(stored =>
        {
            stored.CurrentMissionLevel = level with { Step = step, LevelId = mission.Steps[step.Index].LevelsDescription[0].Begin };
            stored.RestoreMissionLevel = default;
            stored.ClearNextLevelId();
        });
        return true;
    }

    /// <summary>
    /// For developers: makes the session look as if it had been interrupted in the chosen level. It begins in the won room before that one,
    /// or in the level itself when that is of the first step. A level that the mission lacks gives an ordinary start.
    /// </summary>
    public void CheatStart(SessionStartController.SessionStartOptions start)
    {
        Log.Write(LogType.Warning, $"request cheat chapter = {start.ChapterMission}, type = {start.StepCategory}, lvl = {start.LevelId}");
        Reset();
        buddies.SetBuddies(start.Buddies);
        var mission = descriptions.GetMissionDescription(start.ChapterMission)!;
        var index = Array.FindIndex(
            mission.Steps, step => step.Category == start.StepCategory && step.LevelsDescription.Any(range => range.InRange(start.LevelId)));
        if (index < 0)
            return;

        var first = FirstLevelOf(start.ChapterMission);
        var chosen = new GameSession { CurrentMissionLevel = first with { LevelId = start.LevelId }, NextLevelId = start.LevelId };
        if (index > 0)
        {
            var before = mission.Steps[index - 1];
            var position = new ChapterStep { Index = index - 1, LevelsCompleted = before.LevelsToComplete - 1 };
            chosen.RestoreMissionLevel = first with { Step = position, LevelId = before.LevelsDescription[0].Begin };
            summary.Add(new StageSummary { BattlesCompleted = mission.GetLevelsCompleted(position), Experience = mission.Steps[index].Experience });
        }

        record.Session = chosen;
        levels.ApplyLevelUp();
        PrepareRestore();
        stages.Announce(start);
    }

    bool CanLoadLevel(MissionLevel level)
    {
        var mission = descriptions.GetMissionDescription(level.ChapterMission);
        if (mission == null)
            Log.Write(LogType.Error, $"Chapter {level.Chapter}");
        return mission?.Steps.ElementAtOrDefault(level.Step.Index)?.LevelsDescription.Any(range => range.InRange(level.LevelId)) == true;
    }
}
