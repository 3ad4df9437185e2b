using Game.Descriptions;
using Game.Sessions;
using Kalvo.Engine.Descriptions.Chapters;

namespace Client.Tests.Sessions;

public class MissionPositionTests
{
    [Fact]
    public void Levels_are_counted_along_the_steps()
    {
        var mission = Mission([3, 3, 5], [0, 0, 0]);

        Assert.Equal(7, mission.GetLevelsCompleted(new() { Index = 2, LevelsCompleted = 1 }));
        Assert.Equal(new ChapterStep { Index = 2, LevelsCompleted = 1 }, mission.FindStep(7));
        Assert.Equal(new ChapterStep { Index = 1 }, mission.FindStep(3));
        Assert.Null(mission.FindStep(11));

        // A wheel on the way is no battle, and is not skipped.
        mission.Steps[1] = new() { Index = 1, LevelsToComplete = 1, Category = ChapterStepCategory.Roulette };
        Assert.Equal((1, 2), (mission.FindStep(3)!.Value.Index, mission.FindStep(4)!.Value.Index));
    }

    [Theory]
    [InlineData(0, 0, 2)]
    [InlineData(1, 1, 2)]
    [InlineData(2, 0, 1)]
    [InlineData(3, 0, 3)]
    [InlineData(5, 2, 3)]
    [InlineData(6, 0, 0)]
    [InlineData(7, 0, 0)]
    [InlineData(8, 0, 0)]
    public void The_way_to_the_next_level_up(int step, int current, int total) =>
        Assert.Equal(new SessionLevelUp(current, total), Mission([1, 1, 1, 1, 1, 1, 1, 1], [0, 1, 1, 0, 0, 1, 0, 1]).GetSessionLevelUp(step));

    static MissionDescription Mission(int[] levels, int[] levelUps) =>
        new()
        {
            Steps = [.. levels.Select((count, index) => new ChapterStepDescription { Index = index, LevelsToComplete = count, LevelUp = levelUps[index] })],
        };
}
