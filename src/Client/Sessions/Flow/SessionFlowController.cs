using Game.Descriptions;
using Game.Extensions;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.Sessions;

/// <summary>
/// Chooses the level of each stage and says what its end means. It changes the record that it is given, and notes which levels were won;
/// it loads no world.
/// </summary>
public sealed class SessionFlowController : Controller
{
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly CompletedLevelsModel completedLevels = null!;

    /// <summary>The levels still to come of each step, in the order in which they will.</summary>
    readonly Dictionary<int, List<int>> pools = [];

    bool isRestorePrepared;

    public StageResult LastStageResult { get; private set; }

    /// <summary>The next stage resumes an interrupted session.</summary>
    public void PrepareForRestore() => isRestorePrepared = true;

    /// <summary>Begins a stage: the record's current level becomes the one to load.</summary>
    public void InitializeLevelPass(GameSession session)
    {
        LastStageResult = StageResult.Undefined;
        if (isRestorePrepared)
            Resume(session);
        else
            PickLevel(session);
        isRestorePrepared = false;
    }

    /// <summary>Ends a stage and moves the record on. Every exit but a death counts as won.</summary>
    public StageResult SubmitResult(GameSession session, ExitReason reason)
    {
        ref var level = ref session.CurrentMissionLevel;
        var steps = StepsOf(session);
        var step = steps[level.Step.Index];
        LastStageResult = reason == ExitReason.Fail ? StageResult.Lost
            : level.Step.LevelsCompleted + 1 < step.LevelsToComplete ? StageResult.NextLevel
            : level.Step.Index < steps.Length - 1 ? StageResult.NextStep
            : StageResult.NextChapter;
        session.SaveRestorePoint();
        if (LastStageResult is StageResult.Lost or StageResult.NextChapter)
            return LastStageResult;

        session.BossWasKilled = false;
        if (PoolOf(step).Remove(level.LevelId))
            completedLevels.Add(step.Category, level.LevelId);
        if (LastStageResult == StageResult.NextLevel)
            level.Step.LevelsCompleted++;
        else
            level.Step = new() { Index = level.Step.Index + 1 };
        return LastStageResult;
    }

    public void Reset()
    {
        isRestorePrepared = false;
        pools.Clear();
        completedLevels.Reset();
    }

    /// <summary>After the won room of a resumed session comes the level that was interrupted: ending the game draws no easier one.</summary>
    void PickLevel(GameSession session)
    {
        var step = StepsOf(session)[session.CurrentMissionLevel.Step.Index];
        var pool = PoolOf(step);

        // A new version of the game may lack that level.
        if (session.IsRestoring && step.LevelsDescription.Any(range => range.InRange(session.NextLevelId)))
        {
            Log.Write(LogType.Log, $"RestorationFlag, reload level {session.NextLevelId}");
            pool.Remove(session.NextLevelId);
            pool.Insert(0, session.NextLevelId);
        }

        session.CurrentMissionLevel.LevelId = session.NextLevelId = pool.FirstOrDefault();
        session.IsRestoring = false;
    }

    /// <summary>
    /// A room in which someone was met counts as won. Without an encounter the hero goes back to the last won room, if there is one;
    /// any other room begins anew.
    /// </summary>
    static void Resume(GameSession session)
    {
        var level = session.CurrentMissionLevel;
        session.IsRestoring = true;
        session.IsRestoredLevelCompleted = level.NpcInteracted;
        if (level.NpcInteracted)
            return;
        if (level.NpcIsActive || session.RestoreMissionLevel.Chapter.Id < ChapterId.Chapter1)
        {
            session.ClearNextLevelId();
            return;
        }

        session.CurrentMissionLevel = session.RestoreMissionLevel;
        session.IsRestoredLevelCompleted = true;
    }

    ChapterStepDescription[] StepsOf(GameSession session) => descriptions.GetMissionDescription(session.CurrentMissionLevel.ChapterMission)!.Steps;

    List<int> PoolOf(ChapterStepDescription step)
    {
        if (pools.GetValueOrDefault(step.Index) is { Count: > 0 } waiting)
            return waiting;

        List<int> all = [.. step.LevelsDescription.SelectMany(range => range.GetRange())];
        all.Shuffle();
        List<int> fresh = [.. all.Except(completedLevels.Of(step.Category))];
        return pools[step.Index] = fresh.Count > 0 ? fresh : all;
    }
}
