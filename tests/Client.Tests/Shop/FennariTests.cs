using FennariSDK;
using Platform;

namespace Client.Tests.Shop;

/// <summary>The messages of the native library are outside input: a bad one is dropped or reported, and never thrown.</summary>
public class FennariTests : Trial
{
    [Theory]
    [InlineData("videoDidFailToLoadEvent", "OpenChest\n1", "OpenChest ErrorNoAds")]
    [InlineData("videoDidFailToLoadEvent", "OpenChest", "")]
    [InlineData("videoDidFailToLoadEvent", "OpenChest\n1\n2", "")]
    [InlineData("videoDidFailToLoadEvent", "OpenChest\nmany", "")]
    [InlineData("receiveMotivatedRewardsEvent", "a&arg=Game&arg=5\nb&arg=Game&arg=7", "a:5 b:7")]
    [InlineData("receiveMotivatedRewardsEvent", "a&arg=Game&arg=5\nb&arg=Game", "InternalError")]
    [InlineData("receiveMotivatedRewardsEvent", "a&arg=Game&arg=five", "InternalError")]
    public void A_message_is_understood_only_in_its_exact_form(string message, string text, string expected)
    {
        List<string> heard = [];
        Fennari.InstallStandIn();
        Fennari.Initialize("game");
        Fennari.VideoDidFailToLoad += (placement, error) => heard.Add($"{placement} {error}");
        Fennari.FailedRequestMotivatedRewards += error => heard.Add($"{error}");
        Fennari.ReceiveMotivatedRewards += rewards =>
        {
            heard.AddRange(rewards.Select(reward => $"{reward.RewardId}:{reward.AmountOfReward}"));
            return true;
        };

        NativeClass.Report(nameof(Fennari), message, text);
        FrameLoop.Step(1 / 60.0);
        Assert.Equal(expected, string.Join(' ', heard));
    }
}
