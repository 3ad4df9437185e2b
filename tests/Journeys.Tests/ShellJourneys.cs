using Game.UI.Views;
using Platform;

namespace Journeys.Tests;

public class ShellJourneys : Journey
{
    [Fact]
    public void The_back_key_in_the_menu_asks_before_it_quits()
    {
        Player.Start();
        Player.Back();
        Player.See<InfoPopup>();
        Player.Picture("Leaving");
        Player.Back();
        Player.SeeNo<InfoPopup>();

        Player.Back();
        Player.Tap(ScriptLocalization.OK);
        Assert.False(FrameLoop.IsRunning);
    }
}
