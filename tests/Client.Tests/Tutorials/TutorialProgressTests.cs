using Game.Tutorials;
using static Game.Tutorials.TutorialProgressSection;

namespace Client.Tests.Tutorials;

public class TutorialProgressTests
{
    [Theory]
    [InlineData(0, Battle1, 0, false, 0)]
    [InlineData(2, Battle1, 2, false, 2)]
    [InlineData(105, WearWeapon, 5, false, 105)]
    [InlineData(300, Battle2, 0, false, 300)]
    [InlineData(612, Bank, 0, false, 800)]
    [InlineData(10000, Finish, 0, false, 10000)]
    [InlineData(10001, Finish, 1, true, 10001)]
    [InlineData(10100, Finish, 1, true, 10001)]
    public void A_stage_number_is_read_and_written(int stage, TutorialProgressSection section, int step, bool isFinished, int written)
    {
        var model = new TutorialProgressModel();
        model.RestoreProgress(stage);

        Assert.Equal(new TutorialStepData(step, isFinished), model[section]);
        Assert.All(TutorialProgressModel.SectionArray.Where(other => other != section), other => Assert.Equal(other < section, model[other].IsFinished));
        Assert.Equal(written, model.MaxStep);
    }

    [Fact]
    public void A_finished_section_is_written_as_the_next_one()
    {
        var model = new TutorialProgressModel();
        model.RestoreProgress(-1);
        Assert.Equal(0, model.MaxStep);

        model[WearArmorAndUpgradeWeapon] = new(50, IsFinished: true);
        Assert.Equal(800, model.MaxStep);
    }
}
