using Game.Descriptions;
using Platform;

namespace Game.Sessions;

// Going on from a stored position: after the program was ended, or where a developer wants to begin.
public sealed partial class GameSessionController
{
    public bool IsRestoring => flow.Session is { IsRestoring: true };
    public bool IsRestoredLevelCompleted => flow.Session is { IsRestoredLevelCompleted: true };

    /// <summary>False after another game was restored on this device.</summary>
    public bool IsOfThisAccount => options.IsOfThisAccount;

    /// <summary>The hero is not dead, and belongs to the account that plays now.</summary>
    public bool CanRestore => (health.IsAlive || !health.Initialized) && IsOfThisAccount;

    public bool CanRestoreLastLevel => CanLoadLevel(model.Session.RestoreMissionLevel);

    /// <summary>The next stage resumes the stored session.</summary>
    public void PrepareRestore()
    {
        coins.Coins = AccumulativeSummary.Gold;
        crystals.Crystal = AccumulativeSummary.Crystal;
        flow.PrepareForRestore();
    }

    /// <summary>
    /// Whether the stored position exists in the game's data, which may have changed since. One that doesn't is found anew from the
    /// number of battles won, if the mission is that long.
    /// </summary>
    public bool ValidateAndFix()
    {
        if (CanLoadLevel(Level))
            return true;

        // Between two rooms the step has moved on while the level's id has not; the room behind is the one that will be loaded.
        if (Level is { NpcType: 0, NpcInteracted: false } && model.Session.RestoreMissionLevel.ChapterMission == ChapterMission && CanRestoreLastLevel)
            return true;
        if (Mission?.FindStep(AccumulativeSummary.BattlesCompleted) is not { } step)
            return false;

        // This room is still to be played, so it is no restore point: it would count as won, and the mission would end with one too few.
        ChangeRecord(session =>
        {
            session.CurrentMissionLevel = Level with { Step = step, LevelId = Mission.Steps[step.Index].LevelsDescription[0].Begin };
            session.RestoreMissionLevel = default;
            session.NextLevelId = -1;
        });
        return true;
    }

    public bool CanLoadLevel(MissionLevel level)
    {
        var mission = descriptions.GetMissionDescription(level.ChapterMission);
        if (mission == null)
            Log.Write(LogType.Error, $"Chapter {level.Chapter}");
        return mission?.Steps.ElementAtOrDefault(level.Step.Index)?.LevelsDescription.Any(range => range.InRange(level.LevelId)) == true;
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
        var index = Array.FindIndex(mission.Steps, step => step.Category == start.StepCategory && step.LevelsDescription.Any(range => range.InRange(start.LevelId)));
        if (index < 0)
            return;

        var first = FirstLevelOf(start.ChapterMission);
        var session = new GameSession { CurrentMissionLevel = first with { LevelId = start.LevelId }, NextLevelId = start.LevelId };
        if (index > 0)
        {
            var before = mission.Steps[index - 1];
            var position = new ChapterStep { Index = index - 1, LevelsCompleted = before.LevelsToComplete - 1 };
            session.RestoreMissionLevel = first with { Step = position, LevelId = before.LevelsDescription[0].Begin };
            SubmitReward(new StageSummary { BattlesCompleted = mission.GetLevelsCompleted(position), Experience = mission.Steps[index].Experience });
        }

        model.Session = session;
        levels.ApplyLevelUp();
        PrepareRestore();
        IsGameSessionStarted = true;
        onSessionStarted.Fire(start);
    }
}
