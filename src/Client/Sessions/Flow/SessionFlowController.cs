using Game.Descriptions;
using Game.Extensions;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.Sessions;

/// <summary>
/// Chooses the level of each stage and says what its end means. It works on a copy of the session's record, taken at the start of
/// each stage; it loads no world and stores no record.
/// </summary>
public sealed class SessionFlowController(GDDescriptions descriptions, CompletedLevelsModel completedLevels)
{
    /// <summary>The levels still to come of each step, in the order in which they will.</summary>
    readonly Dictionary<int, List<int>> pools = [];

    bool isRestorePrepared;

    /// <summary>None before the first stage.</summary>
    public GameSession? Session { get; private set; }

    public StageResult LastStageResult { get; private set; }

    ref MissionLevel Level => ref Session!.CurrentMissionLevel;
    ChapterStepDescription[] Steps => descriptions.GetMissionDescription(Level.ChapterMission)!.Steps;
    ChapterStepDescription Step => Steps[Level.Step.Index];

    /// <summary>The next stage resumes an interrupted session.</summary>
    public void PrepareForRestore() => isRestorePrepared = true;

    /// <summary>Begins a stage: the record's current level becomes the one to load.</summary>
    public void InitializeLevelPass(GameSession session)
    {
        Session = session;
        LastStageResult = StageResult.Undefined;
        if (isRestorePrepared)
            Resume(session);
        else
            PickLevel(session);
        isRestorePrepared = false;
    }

    /// <summary>Ends a stage and moves the record on. Every exit but a death counts as won.</summary>
    public StageResult SubmitResult(ExitReason reason)
    {
        LastStageResult = reason == ExitReason.Fail ? StageResult.Lost
            : Level.Step.LevelsCompleted + 1 < Step.LevelsToComplete ? StageResult.NextLevel
            : Level.Step.Index < Steps.Length - 1 ? StageResult.NextStep
            : StageResult.NextChapter;
        SaveRestorePoint();
        if (LastStageResult is StageResult.Lost or StageResult.NextChapter)
            return LastStageResult;

        Session!.BossWasKilled = false;
        if (Pool().Remove(Level.LevelId))
            completedLevels.Add(Step.Category, Level.LevelId);
        if (LastStageResult == StageResult.NextLevel)
            Level.Step.LevelsCompleted++;
        else
            Level.Step = new() { Index = Level.Step.Index + 1 };
        return LastStageResult;
    }

    public int GetNextLevelId() => Pool().FirstOrDefault();

    /// <summary>A resumed session will find the hero in this level, with the room won.</summary>
    public void SaveRestorePoint()
    {
        Level.ResetNpc();
        Session!.RestoreMissionLevel = Level;
    }

    public void ClearNextLevelId() => Session!.NextLevelId = -1;

    public void Reset()
    {
        isRestorePrepared = false;
        pools.Clear();
        completedLevels.Reset();
    }

    /// <summary>After the won room of a resumed session comes the level that was interrupted: ending the game draws no easier one.</summary>
    void PickLevel(GameSession session)
    {
        if (session.IsRestoring && session.NextLevelId >= 0)
        {
            Log.Write(LogType.Log, $"RestorationFlag, reload level {session.NextLevelId}");
            var pool = Pool();
            pool.Remove(session.NextLevelId);
            pool.Insert(0, session.NextLevelId);
        }

        Level.LevelId = session.NextLevelId = GetNextLevelId();
        session.IsRestoring = false;
    }

    /// <summary>
    /// A room in which someone was met counts as won. Without an encounter the hero goes back to the last won room, if there is one;
    /// any other room begins anew.
    /// </summary>
    void Resume(GameSession session)
    {
        session.IsRestoring = true;
        session.IsRestoredLevelCompleted = Level.NpcInteracted;
        if (Level.NpcInteracted)
            return;
        if (Level.NpcIsActive || session.RestoreMissionLevel.Chapter.Id < ChapterId.Chapter1)
        {
            ClearNextLevelId();
            return;
        }

        Level = session.RestoreMissionLevel;
        session.IsRestoredLevelCompleted = true;
    }

    List<int> Pool()
    {
        var step = Step;
        if (pools.GetValueOrDefault(step.Index) is { Count: > 0 } waiting)
            return waiting;

        List<int> all = [.. step.LevelsDescription.SelectMany(range => range.GetRange())];
        all.Shuffle();
        List<int> fresh = [.. all.Except(completedLevels.Of(step.Category))];
        return pools[step.Index] = fresh.Count > 0 ? fresh : all;
    }
}
