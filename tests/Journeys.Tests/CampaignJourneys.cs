using Game.UI;
using Game.UI.Base.Other;
using Game.UI.Map;
using Game.UI.Views;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Journeys.Tests;

public class CampaignJourneys : Journey
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void A_chapters_comic_plays_to_its_end_and_counts_as_seen(int chapter)
    {
        Player.Start(Account.Ready);
        var closings = 0;
        Player.Service<UIConfig>().ComicsPopup.Open(new ComicsPopupData { Chapter = (ChapterId)chapter, OnClose = () => closings++ });
        Player.See(ScriptLocalization.Button_Skip);
        for (var panel = 1; panel <= 4; panel++) Player.Picture($"Comic{chapter}-{panel}", after: panel == 1 ? 4.2 : 6);
        Player.Until(() => closings == 1, seconds: 40);
        Assert.True(ComicsPopup.WasOpened((ChapterId)chapter));
        Assert.Equal(2, Services.Calls.Count(call => call.ToString()!.Contains("Comix")));
    }
}
