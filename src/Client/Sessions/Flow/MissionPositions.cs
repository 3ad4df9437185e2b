using Game.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;

namespace Game.Sessions;

/// <summary>Counting along the steps of a mission.</summary>
public static class MissionPositions
{
    /// <summary>The number of the level in its mission, from 0.</summary>
    public static int GetLevelsCompleted(this MissionDescription mission, ChapterStep position) =>
        position.LevelsCompleted + mission.Steps.Where(step => step.Index < position.Index).Sum(step => step.LevelsToComplete);

    /// <summary>Where the hero stands after that many levels were won, a wheel's not counted; none beyond the mission's end.</summary>
    public static ChapterStep? FindStep(this MissionDescription mission, int levelsCompleted)
    {
        foreach (var (index, step) in mission.Steps.Index())
        {
            if (step.LevelsToComplete > levelsCompleted)
                return new() { Index = index, LevelsCompleted = levelsCompleted };
            if (step.Category != ChapterStepCategory.Roulette)
                levelsCompleted -= step.LevelsToComplete;
        }

        return null;
    }

    /// <summary>The highest level that the hero can reach: each session begins with one choice, and a level-up that ends the mission comes too late.</summary>
    public static int GetHighestLevel(this MissionDescription mission) => 1 + mission.Steps.SkipLast(1).Sum(step => step.LevelUp);

    /// <summary>The way from the last level-up to the next as seen from a step. One that ends the mission doesn't count.</summary>
    public static SessionLevelUp GetSessionLevelUp(this MissionDescription mission, int stepIndex)
    {
        var steps = mission.Steps;
        if (stepIndex >= steps.Length)
            return default;
        if (stepIndex >= 1 && steps[stepIndex - 1].LevelUp > 0 && steps[stepIndex].LevelUp > 0)
            return new(0, 1);

        var behind = steps.Take(stepIndex).Reverse().TakeWhile(step => step.LevelUp <= 0).Count();
        var next = Array.FindIndex(steps, stepIndex, steps.Length - 1 - stepIndex, step => step.LevelUp > 0);
        return next < 0 ? default : new(behind, behind + 1 + next - stepIndex);
    }
}
