using Game.UI;
using Platform;

namespace Journeys.Tests;

/// <summary>Other journeys prove something only if the player notices what is wrong.</summary>
public class ScriptedPlayerTests
{
    public static TheoryData<string, Action<UiRect>> Faults => new()
    {
        { "still holds a placeholder", screen => screen.AddText("{0} gold", Theme.Label).Place(0, 0, 400, 60) },
        { "is shrunk", screen => screen.AddText("Rather too long", Theme.Small).Place(0, 0, 120, 20) },
        { "is cut", screen => screen.AddText("Unbreakable", Theme.Giant).Place(0, 0, 100, 60) },
        { "is only 200 x 50", screen => screen.AddButton("gold", "Go").Place(0, 0, 200, 50) },
        { "is off the screen", screen => screen.AddButton("gold", "Go").Place(1100, 0, 200, 100) },
        { "is covered by", screen => Array.ForEach(["Under", "Over"], name => screen.AddButton("gold", name).Place(0, 0, 300, 100)) },
        { "Error: unheard of", _ => Log.Write(LogType.Error, "unheard of") },
    };

    [Theory]
    [MemberData(nameof(Faults))]
    public void What_goes_wrong_in_silence_fails_the_journey(string finding, Action<UiRect> build)
    {
        var player = new ScriptedPlayer(new Setup());
        player.Boot();
        build(UiTemplate.Screen("Screen", "Default"));
        player.Picture("Faulty");
        Assert.Contains(finding, Assert.Throws<JourneyException>(player.Dispose).Message);
    }

    [Fact]
    public void A_killed_client_writes_nothing_more_and_keeps_what_it_had_stored()
    {
        using var player = new ScriptedPlayer(new Setup());
        player.Start(Account.Ready.Gold(5000));
        Preferences.Plain.Set("before", 1);
        FrameLoop.Quitting += () => Preferences.Plain.Set("after", 1);
        player.Kill();

        player.Start();
        Assert.Equal((true, false, 5000), (Preferences.Plain.Has("before"), Preferences.Plain.Has("after"), player.OnServer.Inventory.Gold));
    }
}
