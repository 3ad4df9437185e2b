using Game;
using Platform;

namespace Client.Tests.App;

public class QualityTests : ClientTest
{
    [Theory]
    [InlineData(DeviceKind.Android, 3200, QualityLevel.Low)]
    [InlineData(DeviceKind.Android, 3201, QualityLevel.Medium)]
    [InlineData(DeviceKind.Android, 4000, QualityLevel.High)]
    [InlineData(DeviceKind.Apple, 1000, QualityLevel.High)]
    public void A_device_is_rated_by_its_memory(DeviceKind kind, int megabytes, QualityLevel level) =>
        Assert.Equal(level, QualityController.GetMemoryLevel(kind, megabytes));

    [Fact]
    public void What_the_player_chose_outlasts_a_start_but_waits_for_a_temporary_rate()
    {
        Start();
        var rates = Service<FrameRateController>();
        var (shop, detail) = (Program.Lifetime.DefineNested(), new SceneObject("Detail"));
        new SceneObject("Switch").Add(new QualityBehaviourComponent { Behaviours = [new(QualityMask.Medium | QualityMask.High, detail)] });
        rates.SetTempFrameRate(FrameRateLevel.Framerate120, shop.Lifetime);
        rates.DefaultFrameRateLevel = FrameRateLevel.Framerate30;
        Service<QualityController>().Level = QualityLevel.Low;
        Assert.Equal((120, false), (Screen.FrameRate, detail.Active));
        shop.Terminate();
        Assert.Equal(30, Screen.FrameRate);

        Player.Restart();
        Assert.Equal((30, 0), (Screen.FrameRate, Screen.Quality));
    }
}
