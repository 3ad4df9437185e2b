using Game.UI;
using Game.UI.Base.Controllers;
using Journeys;
using Platform;

namespace Client.Tests;

/// <summary>A journey that reaches into the client: it calls services directly and counts frames. The game is booted, but no scene is loaded yet.</summary>
public abstract class ClientTest : Journey
{
    protected ClientTest(Action<ScriptedPlayer>? beforeBoot = null)
    {
        beforeBoot?.Invoke(Player);
        Player.Boot();
    }

    protected static global::Game.Game Program => global::Game.Game.Context;
    protected static UIContext Ui => Program.UserContext!.Resolve<UIContext>()!;
    protected static UIConfig Views => Program.UserContext!.Resolve<UIConfig>()!;
    protected static UIController Windows => Ui.Resolve<UIController>()!;

    protected Host Host => Player.Host;
    protected IReadOnlyList<(LogType Type, string Text)> Logged => Player.Logged;

    protected static T Service<T>() => Program.Resolve<T>()!;

    protected static List<T> All<T>(Find where = Find.Children) where T : class => Sight.All<T>(where);

    protected void Frames(int count) => Player.Frames(count);

    protected void Pass(double seconds) => Player.Pass(seconds);

    /// <summary>Runs the program for four seconds, in which the menu comes and the loading screen goes.</summary>
    protected void Start()
    {
        Scene.Load("Game");
        Pass(4);
    }
}
