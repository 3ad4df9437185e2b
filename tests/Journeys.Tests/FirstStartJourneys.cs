using Game;
using Game.UI.Comics;
using Platform;

namespace Journeys.Tests;

public class FirstStartJourneys : Journey
{
    [Fact]
    public void A_new_player_agrees_and_watches_the_comic_while_the_bundles_download()
    {
        Player.IsNewToTheGame = true;
        Player.Launch();
        Player.See(ScriptLocalization.Privacy_Title);
        Player.Picture("Privacy");
        Assert.Empty(Directory.GetFiles(AsyncBundles.AsyncAssetsCaching.CacheDir));

        Server.SetFaults(new { Path = "*/music.zip", Kind = "Delay", Delay = "00:00:03" });
        Player.Tap(ScriptLocalization.Privacy_Agree);
        var overlay = Player.See<ComicsComponent>();
        var timeline = Player.See<Timeline>();
        HashSet<string> figures = [];
        Player.Until(() => figures.Add(overlay.LoadingText) && figures.Count(text => text.Contains('/')) == 2);
        Assert.False(Player.Sees(ScriptLocalization.Comics_Skip));
        Assert.Contains(Sounds.Voices, voice => voice.Clip.Name.EndsWith("Story"));

        for (var panel = 0; panel < 6; panel++)
        {
            Player.Until(() => timeline.Time > (panel + 0.7f) * Comic.PanelSeconds);
            Player.Picture($"Panel{panel + 1}", after: 0);
        }

        Player.SeeNo<ComicsComponent>();
        Player.WaitUntilLoaded();
        Assert.DoesNotContain(Sounds.Voices, voice => voice.Clip.Name.EndsWith("Story"));
        Assert.Equal(Player.OnServer.Id, Player.Service<ServerAuthorizationController>().CharacterId);
    }
}
